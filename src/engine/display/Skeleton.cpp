#include "engine/display/Skeleton.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <deque>
#include <nlohmann/json.hpp>
#include <set>
#include <span>
#include <sstream>

#include "engine/base/Loop.h"
#include "engine/base/log.h"
#include "engine/base/numbers.h"
#include "engine/display/Painter.h"

namespace engine {
namespace {

using Json = nlohmann::json;

constexpr double MIX_SECONDS = 0.15;
constexpr int CURVE_STEPS = 16;
constexpr size_t MOST_PARTS = 1000;  // bones or slots: what a figure never has

// Where a bone stands in its parent.
struct Place {
    float x = 0, y = 0, rotation = 0, scaleX = 1, scaleY = 1;
};

struct Affine {
    float a, b, c, d, x, y;
};

using Curve = std::array<float, CURVE_STEPS + 1>;  // progress at even steps of time

struct KeyFrame {
    float time;
    std::array<float, 2> value;
    int curve;  // -2 jump, -1 even, else one of the curves
};

struct BoneLine {
    enum Kind { rotate, move, scale } kind;
    int bone;
    std::vector<KeyFrame> keys;
};

template <class Value> using Steps = std::vector<std::pair<float, Value>>;  // by time

using Colour = std::array<float, 4>;

struct SlotLine {
    int slot;
    Steps<int> shows;       // an attachment, -1 none
    Steps<Colour> colours;  // go over into each other
};

struct Animation {
    float length = 0;
    std::vector<BoneLine> bones;
    std::vector<SlotLine> slots;
    Steps<std::vector<int>> orders;
    Steps<std::string> events;
};

struct Bone {
    int parent;
    Place place;
};

struct Slot {
    int bone, shows;
    Colour colour;
};

struct Attachment {
    std::vector<MeshPoint> points;
    std::vector<uint16_t> triangles;
};

// Empty when it is left out.
const Json& part(const Json& from, const char* name)
{
    static const Json none;
    auto found = from.find(name);
    return found == from.end() ? none : *found;
}

// The keys of a timeline, whose times must rise.
const Json& keysOf(const Json& from, const char* name)
{
    const Json& keys = part(from, name);
    float before = 0;
    for (const Json& key : keys) {
        const float time = key.at(0);
        if (time < before) throw std::invalid_argument("times that fall");
        before = time;
    }
    return keys;
}

float number(const Json& from, const char* name, float otherwise = 0) { return from.value(name, otherwise); }

Colour colourOf(const std::string& hex)
{
    uint32_t bits = uint32_t(std::stoul(hex, nullptr, 16));
    return {float(bits >> 24) / 255, float(bits >> 16 & 255) / 255, float(bits >> 8 & 255) / 255, float(bits & 255) / 255};
}

// The progress of a cubic curve from 0, 0 to 1, 1 at even steps of time.
Curve curveOf(const Json& handles)
{
    const float x1 = std::clamp(handles.at(0).get<float>(), 0.0f, 1.0f), y1 = handles.at(1);
    const float x2 = std::clamp(handles.at(2).get<float>(), 0.0f, 1.0f), y2 = handles.at(3);
    auto at = [](float a, float b, float t) { return 3 * a * t * (1 - t) * (1 - t) + 3 * b * t * t * (1 - t) + t * t * t; };
    Curve curve;
    for (int i = 0; i <= CURVE_STEPS; ++i) {
        float low = 0, high = 1;
        for (int halving = 0; halving < 20; ++halving) {
            float middle = (low + high) / 2;
            (at(x1, x2, middle) < float(i) / CURVE_STEPS ? low : high) = middle;
        }
        curve[size_t(i)] = at(y1, y2, low);
    }
    return curve;
}

// The last step at or before a time.
template <class Steps> auto stepAt(const Steps& steps, float time)
{
    auto next = std::upper_bound(steps.begin(), steps.end(), time, [](float t, const auto& step) { return t < step.first; });
    return next == steps.begin() ? steps.end() : next - 1;
}

}  // namespace

struct SkeletonData::Parts {
    Ref<Texture> texture;
    std::vector<Bone> bones;
    std::vector<Slot> slots;
    std::vector<Attachment> attachments;
    std::vector<Animation> animations;
    std::vector<Curve> curves;
    size_t points = 0, corners = 0;  // of all attachments
    struct {
        std::vector<Place> places;
        std::vector<int> shows, order;
        std::vector<Colour> colours;
    } rest;  // the figure without an animation, as every frame copies it

    std::map<std::string, int> boneNames, slotNames;
    std::map<std::pair<int, std::string>, int> attachmentNames;
    std::map<std::string, Rect> regions;

    void readAtlas(std::string_view atlas);
    void readBones(const Json& list);
    void readSlots(const Json& description);
    Attachment readAttachment(const Json& from) const;
    Animation readAnimation(const Json& from);
    BoneLine readLine(BoneLine::Kind kind, int bone, const Json& keys);
    int slot(const std::string& name) const { return slotNames.at(name); }
    int attachment(int slot, const Json& name) const
    {
        if (!name.is_string()) return -1;
        auto found = attachmentNames.find({slot, name.get<std::string>()});
        return found == attachmentNames.end() ? -1 : found->second;
    }
    const Animation* find(const std::vector<std::string>& names, std::string_view name) const
    {
        auto found = std::find(names.begin(), names.end(), name);
        return found == names.end() ? nullptr : &animations[size_t(found - names.begin())];
    }
};

void SkeletonData::Parts::readAtlas(std::string_view atlas)
{
    std::istringstream lines{std::string(atlas)};
    std::string name;
    for (Rect r; lines >> name >> r.x >> r.y >> r.width >> r.height;) regions[name] = r;
}

void SkeletonData::Parts::readBones(const Json& list)
{
    for (const Json& one : list) {
        int parent = one.contains("parent") ? boneNames.at(one["parent"]) : -1;
        boneNames[one.at("name")] = int(bones.size());
        bones.push_back(
            {parent,
             {number(one, "x"), number(one, "y"), number(one, "rotation"), number(one, "scaleX", 1), number(one, "scaleY", 1)}});
    }
}

void SkeletonData::Parts::readSlots(const Json& description)
{
    for (const Json& one : description.at("slots")) {
        slotNames[one.at("name")] = int(slots.size());
        slots.push_back({boneNames.at(one.at("bone")), -1, colourOf(one.value("colour", "ffffffff"))});
    }
    for (const Json& one : part(description, "attachments")) {
        if (!regions.contains(one.at("region"))) continue;  // not all who share a description have that part
        attachmentNames[{slot(one.at("slot")), one.at("name")}] = int(attachments.size());
        attachments.push_back(readAttachment(one));
        points += attachments.back().points.size();
        corners += attachments.back().triangles.size();
        if (points > UINT16_MAX) throw std::length_error("too many points");
    }
    for (const Json& one : description.at("slots")) {
        int index = slot(one["name"]);
        slots[size_t(index)].shows = attachment(index, part(one, "shows"));
    }
}

Attachment SkeletonData::Parts::readAttachment(const Json& from) const
{
    const Rect& region = regions.at(from.at("region"));
    const float x = float(region.x), y = float(region.y), w = float(region.width), h = float(region.height);
    if (!from.contains("points")) {
        const float left = number(from, "x"), top = number(from, "y");
        return {{{left, top, x, y}, {left + w, top, x + w, y}, {left, top + h, x, y + h}, {left + w, top + h, x + w, y + h}},
                {0, 1, 2, 2, 1, 3}};
    }
    Attachment mesh;
    for (const Json& p : from["points"])
        mesh.points.push_back({p.at(0), p.at(1), x + w * p.at(2).get<float>(), y + h * p.at(3).get<float>()});
    for (const Json& one : from.at("triangles")) {
        const double corner = one;
        if (!(corner >= 0 && corner < double(mesh.points.size()))) throw std::out_of_range("a mesh without that point");
        mesh.triangles.push_back(uint16_t(corner));
    }
    if (mesh.points.empty()) throw std::length_error("a mesh without points");
    return mesh;
}

BoneLine SkeletonData::Parts::readLine(BoneLine::Kind kind, int bone, const Json& keys)
{
    BoneLine line{kind, bone, {}};
    const size_t count = kind == BoneLine::rotate ? 1 : 2;
    for (const Json& from : keys) {
        KeyFrame key{from.at(0), {from.at(1), count == 2 ? from.at(2).get<float>() : 0}, -1};
        if (from.size() > 1 + count) {
            const Json& way = from[1 + count];
            if (way.is_array()) curves.push_back(curveOf(way));
            key.curve = way.is_array() ? int(curves.size()) - 1 : -2;
        }
        line.keys.push_back(key);
    }
    return line;
}

Animation SkeletonData::Parts::readAnimation(const Json& from)
{
    Animation animation;
    auto last = [&](float time) { animation.length = std::max(animation.length, time); };
    for (const auto& [name, lines] : part(from, "bones").items()) {
        for (auto [kind, key] : {std::pair{BoneLine::rotate, "rotate"}, {BoneLine::move, "move"}, {BoneLine::scale, "scale"}}) {
            const Json& keys = keysOf(lines, key);
            if (keys.empty()) continue;
            animation.bones.push_back(readLine(kind, boneNames.at(name), keys));
            last(animation.bones.back().keys.back().time);
        }
    }
    for (const auto& [name, lines] : part(from, "slots").items()) {
        SlotLine line{slot(name), {}, {}};
        for (const Json& key : keysOf(lines, "shows")) line.shows.emplace_back(key.at(0), attachment(line.slot, key.at(1)));
        for (const Json& key : keysOf(lines, "colour")) line.colours.emplace_back(key.at(0), colourOf(key.at(1)));
        if (!line.shows.empty()) last(line.shows.back().first);
        if (!line.colours.empty()) last(line.colours.back().first);
        animation.slots.push_back(std::move(line));
    }
    for (const Json& key : keysOf(from, "order")) {
        std::vector<int> order;
        for (const Json& name : key.at(1)) order.push_back(slot(name));
        if (order.size() != slots.size() || std::set(order.begin(), order.end()).size() != slots.size())
            throw std::invalid_argument("an order that does not name every slot once");
        animation.orders.emplace_back(key.at(0), std::move(order));
        last(key[0]);
    }
    for (const Json& key : keysOf(from, "events")) {
        animation.events.emplace_back(key.at(0), key.at(1));
        last(key[0]);
    }
    return animation;
}

SkeletonData::SkeletonData() : parts_(std::make_unique<Parts>()) {}
SkeletonData::~SkeletonData() = default;

Ref<SkeletonData> SkeletonData::read(std::string_view description, std::string_view atlas, const Ref<Texture>& texture)
{
    try {
        Ref<SkeletonData> data(new SkeletonData());
        Parts& parts = *data->parts_;
        parts.texture = texture;
        parts.readAtlas(atlas);
        const Json json = Json::parse(description);
        parts.readBones(json.at("bones"));
        parts.readSlots(json);
        if (std::max(parts.bones.size(), parts.slots.size()) > MOST_PARTS) throw std::length_error("too many bones or slots");
        for (const Bone& bone : parts.bones) parts.rest.places.push_back(bone.place);
        for (const Slot& slot : parts.slots) {
            parts.rest.shows.push_back(slot.shows);
            parts.rest.colours.push_back(slot.colour);
            parts.rest.order.push_back(int(parts.rest.order.size()));
        }
        for (const Json& one : part(json, "animations")) {
            data->names_.push_back(one.at("name"));
            parts.animations.push_back(parts.readAnimation(one));
        }
        return data;
    } catch (const std::exception& error) {
        log(std::string("a damaged skeleton: ") + error.what());
        return {};
    }
}

bool SkeletonData::has(std::string_view animation) const { return parts_->find(names_, animation) != nullptr; }
size_t SkeletonData::boneCount() const { return parts_->bones.size(); }

struct Skeleton::Track {
    struct Waiting {
        std::string animation;
        bool loop;
        double delay;
        double due = -1;  // on the time of the one before, once that has played through
    };
    const Animation* animation = nullptr;
    double time = 0;
    bool loop = false, ended = false;
    int loops = 0;
    unsigned change = 0;  // grows when another animation takes its place, so that a walk over handlers sees it
    const Animation* before = nullptr;
    double beforeTime = 0, mixed = 0;  // seconds since `before` was left
    std::deque<Waiting> queue;
};

// The figure as it stands now.
struct Skeleton::Shape {
    struct Run {
        std::span<const MeshPoint> points;
        std::span<const uint16_t> corners;
        Colour colour;
    };
    std::vector<Place> places, beforePlaces;
    std::vector<Affine> bones;
    std::vector<uint8_t> bearsPicture;  // of each bone, itself or through its children
    std::vector<int> shows, order;
    std::vector<Colour> colours;
    std::vector<MeshPoint> points;
    std::vector<uint16_t> corners;
    std::vector<Run> runs;
    bool stale = true;

    void setUp(const SkeletonData::Parts& parts);
    void play(const Track& track, const SkeletonData::Parts& parts);
    void placeBones(const SkeletonData::Parts& parts);
    void place(const SkeletonData::Parts& parts);
};

Skeleton::Skeleton(Ref<SkeletonData> data) : data_(std::move(data)), shape_(std::make_unique<Shape>()) {}
Skeleton::~Skeleton() = default;

Skeleton::Track& Skeleton::trackAt(int index)
{
    if (index < 0 || index > 15) throw std::out_of_range("no such track");
    if (size_t(index) >= tracks_.size()) tracks_.resize(size_t(index) + 1);
    return tracks_[size_t(index)];
}

void Skeleton::set(std::string_view animation, bool loop, int track)
{
    trackAt(track).queue.clear();
    begin(track, animation, loop);
}

void Skeleton::begin(int index, std::string_view name, bool loop)
{
    const Animation* next = data_->parts_->find(data_->names_, name);
    if (!next) return;
    Track& track = trackAt(index);
    bool replaces = track.animation && !track.ended;
    track.before = track.animation == next ? nullptr : track.animation;
    track.beforeTime = track.time;
    track.mixed = 0;
    track.animation = next;
    track.time = 0;
    track.loop = loop;
    track.ended = false;
    track.loops = 0;
    const unsigned change = ++track.change;
    shape_->stale = true;
    changed();
    Ref<Skeleton> self(this);
    Callback<void(int)> start = onStart, end = onEnd;
    start(index);
    if (replaces && !destroyed() && trackAt(index).change == change) end(index);
}

void Skeleton::add(std::string_view animation, bool loop, double delay, int index)
{
    Track& track = trackAt(index);
    if (!track.animation) return begin(index, animation, loop);
    const bool isOver = !track.loop && track.loops > 0;
    track.queue.push_back({std::string(animation), loop, delay, isOver ? track.time + delay : -1});
}

void Skeleton::clearTracks()
{
    for (Track& track : tracks_) track = Track{.change = track.change + 1};
    shape_->stale = true;
    changed();
}

void Skeleton::run(bool on)
{
    if (running_ == on) return;
    running_ = on;
    if (on)
        Loop::instance().animate.add({this, &Skeleton::advance});
    else
        Loop::instance().animate.remove({this, &Skeleton::advance});
}

void Skeleton::advance(double seconds)
{
    Ref<Skeleton> self(this);
    for (size_t i = 0; i < tracks_.size() && !destroyed(); ++i)
        if (tracks_[i].animation) step(int(i), seconds);
    shape_->stale = true;
    changed();
}

// Handlers may change the track at any point: then the rest of the step belongs to nobody.
void Skeleton::step(int index, double seconds)
{
    const unsigned change = trackAt(index).change;
    auto gone = [&] { return destroyed() || trackAt(index).change != change; };
    Track& track = trackAt(index);
    const double before = track.time, length = track.animation->length;
    track.time += seconds;
    track.mixed += seconds;
    if (track.mixed >= MIX_SECONDS) track.before = nullptr;

    const double passed = track.loop && length > 0 ? std::fmod(before, length) : before;
    const Steps<std::string>& events = track.animation->events;
    for (size_t i = 0; i < events.size(); ++i) {
        const double at = events[i].first;
        bool due = at >= passed && at < passed + seconds;
        if (track.loop && length > 0) due |= at + length >= passed && at + length < passed + seconds;
        if (!due) continue;
        Callback<void(const std::string&)> told = onEvent;
        told(std::string(events[i].second));
        if (gone()) return;
    }

    Track& now = trackAt(index);
    const int loops = length > 0 ? int(now.time / length) : 1;
    if (loops > now.loops && (now.loop || now.loops == 0)) {
        now.loops = now.loop ? loops : 1;
        if (!now.queue.empty() && now.queue.front().due < 0) now.queue.front().due = now.loops * length + now.queue.front().delay;
        Callback<void(int, int)> told = onComplete;
        told(index, now.loops);
        if (gone()) return;
    }

    Track& over = trackAt(index);
    if (!over.queue.empty()) {
        if (over.queue.front().due < 0 || over.time < over.queue.front().due) return;
        Track::Waiting next = std::move(over.queue.front());
        over.queue.pop_front();
        begin(index, next.animation, next.loop);
    } else if (!over.loop && over.loops > 0 && !over.ended) {
        over.ended = true;
        Callback<void(int)> told = onEnd;
        told(index);
    }
}

namespace {

std::array<float, 2> valueAt(const BoneLine& line, float time, const std::vector<Curve>& curves)
{
    const std::vector<KeyFrame>& keys = line.keys;
    if (time <= keys.front().time) return keys.front().value;
    size_t next = 1;
    while (next < keys.size() && keys[next].time <= time) ++next;
    const KeyFrame& from = keys[next - 1];
    if (next == keys.size() || from.curve == -2) return from.value;
    const KeyFrame& to = keys[next];
    float share = (time - from.time) / (to.time - from.time);
    if (from.curve >= 0) {
        const Curve& curve = curves[size_t(from.curve)];
        const float place = share * CURVE_STEPS;
        const size_t step = std::min(size_t(place), size_t(CURVE_STEPS - 1));
        share = curve[step] + (curve[step + 1] - curve[step]) * (place - float(step));
    }
    return {from.value[0] + (to.value[0] - from.value[0]) * share, from.value[1] + (to.value[1] - from.value[1]) * share};
}

void poseBones(std::vector<Place>& places, const Animation& animation, float time, const std::vector<Bone>& bones,
               const std::vector<Curve>& curves)
{
    for (const BoneLine& line : animation.bones) {
        const auto [first, second] = valueAt(line, time, curves);
        Place& place = places[size_t(line.bone)];
        const Place& own = bones[size_t(line.bone)].place;
        switch (line.kind) {
        case BoneLine::rotate: place.rotation = own.rotation + first; break;
        case BoneLine::move:
            place.x = own.x + first;
            place.y = own.y + second;
            break;
        case BoneLine::scale:
            place.scaleX = own.scaleX * first;
            place.scaleY = own.scaleY * second;
            break;
        }
    }
}

float mix(float a, float b, float share) { return a + (b - a) * share; }

Place mix(const Place& a, const Place& b, float share)
{
    return {mix(a.x, b.x, share), mix(a.y, b.y, share), mix(a.rotation, b.rotation, share), mix(a.scaleX, b.scaleX, share),
            mix(a.scaleY, b.scaleY, share)};
}

Colour mix(const std::pair<float, Colour>& from, const std::pair<float, Colour>& to, float time)
{
    Colour colour;
    for (size_t i = 0; i < colour.size(); ++i)
        colour[i] = mix(from.second[i], to.second[i], (time - from.first) / (to.first - from.first));
    return colour;
}

Affine affineOf(const Place& place, const Affine* parent)
{
    const float angle = place.rotation * float(M_PI / 180), cosine = std::cos(angle), sine = std::sin(angle);
    const Affine own{cosine * place.scaleX, sine * place.scaleX, -sine * place.scaleY, cosine * place.scaleY, place.x, place.y};
    if (!parent) return own;
    const Affine& p = *parent;
    return {p.a * own.a + p.c * own.b, p.b * own.a + p.d * own.b,       p.a * own.c + p.c * own.d,
            p.b * own.c + p.d * own.d, p.a * own.x + p.c * own.y + p.x, p.b * own.x + p.d * own.y + p.y};
}

double timeOf(const Animation& animation, double time, bool loop)
{
    if (loop && animation.length > 0) return std::fmod(time, animation.length);
    return std::min(time, double(animation.length));
}

}  // namespace

void Skeleton::pose() const
{
    Shape& shape = *shape_;
    if (!shape.stale) return;
    shape.stale = false;
    const SkeletonData::Parts& parts = *data_->parts_;
    shape.setUp(parts);
    for (const Track& track : tracks_)
        if (track.animation) shape.play(track, parts);
    shape.place(parts);
}

void Skeleton::Shape::setUp(const SkeletonData::Parts& parts)
{
    places = parts.rest.places;
    shows = parts.rest.shows;
    colours = parts.rest.colours;
    order = parts.rest.order;
}

void Skeleton::Shape::play(const Track& track, const SkeletonData::Parts& parts)
{
    const Animation& animation = *track.animation;
    const float time = float(timeOf(animation, track.time, track.loop));
    if (track.before) {
        beforePlaces = places;
        poseBones(beforePlaces, *track.before, float(timeOf(*track.before, track.beforeTime, false)), parts.bones, parts.curves);
    }
    poseBones(places, animation, time, parts.bones, parts.curves);
    if (track.before)
        for (size_t i = 0; i < places.size(); ++i) places[i] = mix(beforePlaces[i], places[i], float(track.mixed / MIX_SECONDS));

    for (const SlotLine& line : animation.slots) {
        if (auto step = stepAt(line.shows, time); step != line.shows.end()) shows[size_t(line.slot)] = step->second;
        if (auto step = stepAt(line.colours, time); step != line.colours.end())
            colours[size_t(line.slot)] = step + 1 == line.colours.end() ? step->second : mix(step[0], step[1], time);
    }
    if (auto step = stepAt(animation.orders, time); step != animation.orders.end()) order = step->second;
}

// Many effects share one skeleton, and each shows a small part of it.
void Skeleton::Shape::placeBones(const SkeletonData::Parts& parts)
{
    bearsPicture.assign(parts.bones.size(), false);
    for (int slot : order) {
        int bone = parts.slots[size_t(slot)].bone;
        for (; bone >= 0 && !bearsPicture[size_t(bone)]; bone = parts.bones[size_t(bone)].parent)
            bearsPicture[size_t(bone)] = true;
    }
    bones.resize(parts.bones.size());
    for (size_t i = 0; i < parts.bones.size(); ++i) {
        const int parent = parts.bones[i].parent;
        if (bearsPicture[i]) bones[i] = affineOf(places[i], parent < 0 ? nullptr : &bones[size_t(parent)]);
    }
}

// Runs of one colour, so that the painter is called as rarely as can be.
void Skeleton::Shape::place(const SkeletonData::Parts& parts)
{
    std::erase_if(order, [this](int slot) { return shows[size_t(slot)] < 0 || colours[size_t(slot)][3] <= 0; });
    placeBones(parts);
    runs.clear();
    points.resize(parts.points);
    corners.resize(parts.corners);
    MeshPoint* point = points.data();
    uint16_t* corner = corners.data();
    for (int slot : order) {
        const int shown = shows[size_t(slot)];
        const auto& colour = colours[size_t(slot)];
        const Attachment& attachment = parts.attachments[size_t(shown)];
        const Affine& m = bones[size_t(parts.slots[size_t(slot)].bone)];
        if (runs.empty() || runs.back().colour != colour) runs.push_back({{point, 0}, {corner, 0}, colour});
        Run& run = runs.back();
        const size_t first = run.points.size();
        for (uint16_t at : attachment.triangles) *corner++ = uint16_t(first + at);
        for (const MeshPoint& p : attachment.points)
            *point++ = {m.a * p.x + m.c * p.y + m.x, m.b * p.x + m.d * p.y + m.y, p.u, p.v};
        run.points = {run.points.data(), point};
        run.corners = {run.corners.data(), corner};
    }
}

Rect Skeleton::localBounds() const
{
    pose();
    if (shape_->runs.empty()) return {};
    const MeshPoint& first = shape_->runs.front().points.front();
    float left = first.x, right = first.x, top = first.y, bottom = first.y;
    for (const Shape::Run& run : shape_->runs) {
        for (const MeshPoint& p : run.points) {
            left = std::min(left, p.x);
            right = std::max(right, p.x);
            top = std::min(top, p.y);
            bottom = std::max(bottom, p.y);
        }
    }
    return {left, top, right - left, bottom - top};
}

void Skeleton::paint(Painter& painter)
{
    pose();
    for (const Shape::Run& run : shape_->runs) {
        const auto& [red, green, blue, alpha] = run.colour;
        const uint32_t rgb = uint32_t(red * 255 + 0.5f) << 16 | uint32_t(green * 255 + 0.5f) << 8 | uint32_t(blue * 255 + 0.5f);
        painter.mesh(*data_->parts_->texture, run.points, run.corners, rgb, alpha);
    }
}

void Skeleton::destroy()
{
    run(false);
    onStart = onEnd = nullptr;
    onComplete = nullptr;
    onEvent = nullptr;
    DisplayObject::destroy();
}

}  // namespace engine
