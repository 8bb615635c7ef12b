/*
 * Plays bone animations on numbered tracks and turns the result into meshes. SkeletonData::read()
 * turns a JSON description and a text atlas into tables linked by index, which several figures can
 * share. advance() moves each track on and tells the handlers; these may change the tracks, so
 * state is checked and fetched again after each call. For painting and bounds, Pose picks the
 * slots that show, gathers the bones they need, applies the tracks from the lowest up and gives
 * each mesh the matrix of its bone.
 */
#include "engine/display/Skeleton.h"

#include <algorithm>
#include <array>
#include <cmath>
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

constexpr int CURVE_STEPS = 16;
constexpr size_t MOST_PARTS = 1000;  // bones, slots or animations: what a figure never has

// Where a bone stands in its parent.
struct Place {
    float x = 0, y = 0, rotation = 0, scaleX = 1, scaleY = 1;
};

using Curve = std::array<float, CURVE_STEPS + 1>;  // progress at even steps of time

// The curve shapes the stretch from this key to the next. Rotations use only the first value.
struct KeyFrame {
    float time;
    std::array<float, 2> value;
    int curve;  // -2 jump, -1 even, else one of the curves
};

using Keys = std::vector<KeyFrame>;

// Relative to the bone's own place: rotate and move are added to it, scale multiplies it.
struct BoneLines {
    Keys rotate, move, scale;
};

template <class Value> using Steps = std::vector<std::pair<float, Value>>;  // by time

using Colour = Floats;  // red, green, blue, alpha

struct SlotLines {
    Steps<int> shows;       // an attachment, -1 none
    Steps<Colour> colours;  // go over into each other
};

// A slot that can show in an animation, and the times before and after which it does not.
struct Role {
    int slot;
    float enters, leaves;
};

// Bones and slots are indexed as in the skeleton, with empty lines for those the animation leaves
// alone. The cast is a shortcut for when this animation plays alone and no order of its own
// applies.
struct Animation {
    float length = 0;
    std::vector<BoneLines> bones;  // for each of the skeleton's
    std::vector<SlotLines> slots;
    std::vector<Role> cast;  // back to front
    Steps<std::vector<int>> orders;
    Steps<std::string> events;
};

// The parent is -1 at a root, else a lower index than the bone's own, as readBones() only finds
// parents already read.
struct Bone {
    int parent;
    Place place;
};

struct Slot {
    int bone, shows;
    Colour colour;
};

using Attachment = std::vector<Facet>;

// Empty when it is left out.
const Json& part(const Json& from, const char* name)
{
    // A null value has no elements, so callers can loop over a missing part or look into it
    // without asking first.
    static const Json none;
    auto found = from.find(name);
    return found == from.end() ? none : *found;
}

// The keys of a timeline, whose times must rise.
const Json& keysOf(const Json& from, const char* name)
{
    const Json& keys = part(from, name);
    // Equal times pass, and a negative first time is refused. stepAt() and valueAt() stop at the
    // first later key, so they need this order.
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
    // Red comes first and alpha last: "ff000080" gives red 1, green and blue 0, alpha 128 / 255,
    // about 0.5.
    uint32_t bits = uint32_t(std::stoul(hex, nullptr, 16));
    return Colour{float(bits >> 24), float(bits >> 16 & 255), float(bits >> 8 & 255), float(bits & 255)} / 255;
}

// The progress of a cubic curve from 0, 0 to 1, 1 at even steps of time.
Curve curveOf(const Json& handles)
{
    // With both x handles within 0 to 1, x never falls along the curve, which the halving below
    // relies on. The y handles are free, so progress may overshoot.
    const float x1 = std::clamp(handles.at(0).get<float>(), 0.0f, 1.0f), y1 = handles.at(1);
    const float x2 = std::clamp(handles.at(2).get<float>(), 0.0f, 1.0f), y2 = handles.at(3);
    auto at = [](float a, float b, float t) { return 3 * a * t * (1 - t) * (1 - t) + 3 * b * t * t * (1 - t) + t * t * t; };
    Curve curve;
    for (int i = 0; i <= CURVE_STEPS; ++i) {
        float low = 0, high = 1;
        // Looks for the curve's parameter where x reaches this step's time; 20 halvings narrow it
        // to about a millionth. The progress is then the y at that parameter.
        for (int halving = 0; halving < 20; ++halving) {
            float middle = (low + high) / 2;
            (at(x1, x2, middle) < float(i) / CURVE_STEPS ? low : high) = middle;
        }
        curve[size_t(i)] = at(y1, y2, low);
    }
    return curve;
}

// The last step at or before a time; null before the first.
template <class Value> const std::pair<float, Value>* stepAt(const Steps<Value>& steps, float time)
{
    const std::pair<float, Value>* last = nullptr;
    for (const auto& step : steps) {
        if (step.first > time) break;
        last = &step;
    }
    return last;
}

// Finds the outer limits of when a slot can show; show() still decides about gaps between them. A
// slot that is empty at first, shows at 1, hides at 3, shows at 5 and hides at 7 gets 1 to 7. One
// that never shows keeps enters above leaves, and readAnimation() leaves it out.
Role roleOf(int index, const Slot& slot, const SlotLines& lines)
{
    Role role{index, slot.shows >= 0 ? -INFINITY : INFINITY, slot.shows >= 0 ? INFINITY : -INFINITY};
    for (const auto& [time, shown] : lines.shows) {
        if (shown >= 0) role.enters = std::min(role.enters, time);
        // A later showing key opens the end again; of several hiding keys in a row the first
        // counts.
        role.leaves = shown >= 0 ? INFINITY : std::min(role.leaves, time);
    }
    // It may begin clear, and end so.
    const Steps<Colour>& colours = lines.colours;
    const auto isSeen = [](const auto& step) { return step.second[3] > 0; };
    const auto first = std::ranges::find_if(colours, isSeen),
               afterLast = std::find_if(colours.rbegin(), colours.rend(), isSeen).base();
    // Fading in starts at the last clear key before the first seen one: with clear keys at 0 and 1
    // and a seen one at 2, it enters at 1. The slot's own colour holds before the first key, so if
    // that can be seen, the start may not be moved.
    if (first != colours.begin() && (slot.colour[3] <= 0 || colours[0].first <= 0))
        role.enters = std::max(role.enters, first[-1].first);
    // The key after the last seen one is clear, and the fade ends there.
    if (afterLast != colours.end()) role.leaves = std::min(role.leaves, afterLast->first);
    return role;
}

}  // namespace

// Bones, slots, attachments and curves refer to each other by index into these vectors. The maps
// turn the names of the description into such indices while reading.
struct SkeletonData::Parts {
    Ref<Texture> texture;
    std::vector<Bone> bones;
    std::vector<Slot> slots;
    std::vector<Attachment> attachments;
    std::vector<Animation> animations;
    std::vector<Curve> curves;
    std::vector<int> order;  // all slots, back to front

    std::map<std::string, int> boneNames, slotNames;
    std::map<std::pair<int, std::string>, int> attachmentNames;
    std::map<std::string, Rect> regions;
    std::map<Json, int> curveHandles;

    void readAtlas(std::string_view atlas);
    void readBones(const Json& list);
    void readSlots(const Json& description);
    Attachment readAttachment(const Json& from) const;
    Animation readAnimation(const Json& from);
    Keys readKeys(const Json& list, size_t numbers);
    int curve(const Json& handles);
    // An unknown slot throws, which makes read() fail; an unknown attachment below only means that
    // nothing shows.
    int slot(const std::string& name) const { return slotNames.at(name); }
    int attachment(int slot, const Json& name) const
    {
        if (!name.is_string()) return -1;
        auto found = attachmentNames.find({slot, name.get<std::string>()});
        return found == attachmentNames.end() ? -1 : found->second;
    }
    // Relies on names and animations having the same order, as read() fills them side by side. Of
    // equal names the first is found.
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
    // Each entry is a name without spaces and four numbers. Reading ends at the first entry that
    // does not fit, and a repeated name takes the later values.
    for (Rect r; lines >> name >> r.x >> r.y >> r.width >> r.height;) regions[name] = r;
}

void SkeletonData::Parts::readBones(const Json& list)
{
    for (const Json& one : list) {
        // The parent must stand earlier in the list, else this throws. So no bone can be its own
        // ancestor, and the recursion in jointOf() ends.
        int parent = one.contains("parent") ? boneNames.at(one["parent"]) : -1;
        boneNames[one.at("name")] = int(bones.size());
        bones.push_back(
            {parent,
             {number(one, "x"), number(one, "y"), number(one, "rotation"), number(one, "scaleX", 1), number(one, "scaleY", 1)}});
    }
}

// Three passes, as each needs the one before: attachments name their slots, and what a slot shows
// at first names an attachment.
void SkeletonData::Parts::readSlots(const Json& description)
{
    for (const Json& one : description.at("slots")) {
        slotNames[one.at("name")] = int(slots.size());
        order.push_back(int(slots.size()));
        slots.push_back({boneNames.at(one.at("bone")), -1, colourOf(one.value("colour", "ffffffff"))});
    }
    for (const Json& one : part(description, "attachments")) {
        // Slots and keys that name it get -1 from attachment() and show nothing.
        if (!regions.contains(one.at("region"))) continue;  // not all who share a description have that part
        attachmentNames[{slot(one.at("slot")), one.at("name")}] = int(attachments.size());
        attachments.push_back(readAttachment(one));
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
        // A plain picture is one facet of the region's size, its corners going round from the top
        // right.
        return {{MeshPoint{left + w, top, x + w, y}, MeshPoint{left + w, top + h, x + w, y + h},
                 MeshPoint{left, top + h, x, y + h}, MeshPoint{left, top, x, y}}};
    }
    // The last two numbers of a point are shares of the region: with the region at x = 100 and 40
    // wide, 0.5 means 120 in the texture.
    std::vector<MeshPoint> points;
    for (const Json& p : from["points"])
        points.push_back(
            MeshPoint{p.at(0).get<float>(), p.at(1).get<float>(), x + w * p.at(2).get<float>(), y + h * p.at(3).get<float>()});
    if (points.empty()) throw std::length_error("a mesh without points");
    const auto point = [&](double number) {
        // Checked as a double, since a negative index cast to size_t first would be out of range
        // in its own way.
        if (!(number >= 0 && number < double(points.size()))) throw std::out_of_range("a mesh without that point");
        return points[size_t(number)];
    };
    const Json& corners = from.at("triangles");
    Attachment mesh;
    // One or two indices left over at the end are ignored.
    for (size_t i = 0; i + 2 < corners.size(); i += 3)
        mesh.push_back({point(corners.at(i)), point(corners.at(i + 1)), point(corners.at(i + 2)), point(corners.at(i + 2))});
    return mesh;
}

int SkeletonData::Parts::curve(const Json& handles)
{
    // The index is taken before the curve is added, so it is the place the new curve gets. Equal
    // handles share one table.
    const auto [known, isNew] = curveHandles.try_emplace(handles, int(curves.size()));
    if (isNew) curves.push_back(curveOf(handles));
    return known->second;
}

Keys SkeletonData::Parts::readKeys(const Json& list, size_t numbers)
{
    Keys keys;
    keys.reserve(list.size());
    for (const Json& from : list) {
        KeyFrame key{from.at(0), {from.at(1), numbers == 2 ? from.at(2).get<float>() : 0}, -1};
        // What follows the values decides the way to the next key: for a rotation [0.5, 30] goes
        // evenly, [0.5, 30, [...]] follows a curve, and anything else in that place means a jump.
        if (from.size() > 1 + numbers) key.curve = from[1 + numbers].is_array() ? curve(from[1 + numbers]) : -2;
        keys.push_back(key);
    }
    return keys;
}

Animation SkeletonData::Parts::readAnimation(const Json& from)
{
    Animation animation;
    animation.bones.resize(bones.size());
    animation.slots.resize(slots.size());
    // The length is the latest key of any timeline, events and orders included.
    auto last = [&](float time) { animation.length = std::max(animation.length, time); };
    for (const auto& [name, lines] : part(from, "bones").items()) {
        BoneLines& bone = animation.bones[size_t(boneNames.at(name))];
        bone = {readKeys(keysOf(lines, "rotate"), 1), readKeys(keysOf(lines, "move"), 2), readKeys(keysOf(lines, "scale"), 2)};
        for (const Keys* keys : {&bone.rotate, &bone.move, &bone.scale})
            if (!keys->empty()) last(keys->back().time);
    }
    for (const auto& [name, lines] : part(from, "slots").items()) {
        const int index = slot(name);
        auto& [shows, colours] = animation.slots[size_t(index)];
        for (const Json& key : keysOf(lines, "shows")) shows.emplace_back(key.at(0), attachment(index, key.at(1)));
        for (const Json& key : keysOf(lines, "colour")) colours.emplace_back(key.at(0), colourOf(key.at(1)));
        if (!shows.empty()) last(shows.back().first);
        if (!colours.empty()) last(colours.back().first);
    }
    // Comes after the slot lines, which roleOf() reads. Going by index gives the cast the
    // skeleton's usual order.
    for (size_t i = 0; i < slots.size(); ++i)
        if (const Role role = roleOf(int(i), slots[i], animation.slots[i]); role.enters <= role.leaves)
            animation.cast.push_back(role);
    for (const Json& key : keysOf(from, "order")) {
        std::vector<int> named;
        for (const Json& name : key.at(1)) named.push_back(slot(name));
        // As slot() only gives existing indices, the right count without repeats means that each
        // slot is there exactly once; otherwise some would vanish or be drawn twice.
        if (named.size() != slots.size() || std::set(named.begin(), named.end()).size() != slots.size())
            throw std::invalid_argument("an order that does not name every slot once");
        animation.orders.emplace_back(key.at(0), std::move(named));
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
        const Json& animations = part(json, "animations");
        // Comes before the animations are read, because each of them sets up lines for all bones
        // and slots.
        if (std::max({parts.bones.size(), parts.slots.size(), animations.size()}) > MOST_PARTS)
            throw std::length_error("too many bones, slots or animations");
        for (const Json& one : animations) {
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

// The time runs on past the length, both over loops and after a single run. Completed loops and
// the start of a waiting animation are reckoned from it.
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
    std::vector<Waiting> queue;
};

Skeleton::Skeleton(Ref<SkeletonData> data) : data_(std::move(data)) {}
Skeleton::~Skeleton() = default;

Skeleton::Track& Skeleton::trackAt(int index)
{
    if (index < 0 || index > 15) throw std::out_of_range("no such track");
    // Growing may move all tracks, so a Track reference must not be used after a call that can
    // reach another index.
    if (size_t(index) >= tracks_.size()) tracks_.resize(size_t(index) + 1);
    return tracks_[size_t(index)];
}

// The queue is emptied even if the name is unknown; what plays then goes on.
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
    // An animation that has already told its end is not reported a second time.
    bool replaces = track.animation && !track.ended;
    track.animation = next;
    track.time = 0;
    track.loop = loop;
    track.ended = false;
    track.loops = 0;
    const unsigned change = ++track.change;
    changed();
    Ref<Skeleton> self(this);
    // Copies, since a handler may set other handlers or destroy the figure. The track is complete
    // before the first call, so a handler sees the new animation, and the end of the old one is
    // told only if it has not been replaced again.
    Callback<void(int)> start = onStart, end = onEnd;
    start(index);
    if (replaces && !destroyed() && trackAt(index).change == change) end(index);
}

void Skeleton::add(std::string_view animation, bool loop, double delay, int index)
{
    Track& track = trackAt(index);
    // With nothing to wait for it begins at once, and the delay does not count.
    if (!track.animation) return begin(index, animation, loop);
    // A single run that has played through will not complete again, so the due time must be set
    // now: at time 2.5 with a delay of 0.5 it is 3. Otherwise step() sets it on completion.
    const bool isOver = !track.loop && track.loops > 0;
    track.queue.push_back({std::string(animation), loop, delay, isOver ? track.time + delay : -1});
}

void Skeleton::run(bool on)
{
    // Keeps the figure from being registered twice with the loop.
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
    // The number of tracks is read each time, as handlers may add some or destroy the figure.
    for (size_t i = 0; i < tracks_.size() && !destroyed(); ++i)
        if (tracks_[i].animation) step(int(i), seconds);
    changed();
}

// Handlers may change the track at any point: then the rest of the step belongs to nobody.
void Skeleton::step(int index, double seconds)
{
    Track& track = tracks_[size_t(index)];
    // Remembers the track's count by value and looks the track up anew, so it still works after
    // tracks_ has moved.
    auto gone = [&, change = track.change] { return destroyed() || trackAt(index).change != change; };
    const double before = track.time, length = track.animation->length;
    const bool repeats = track.loop && length > 0;
    track.time += seconds;

    const Steps<std::string>& events = track.animation->events;
    for (size_t i = 0; i < events.size(); ++i) {
        // The step covers its start but not its end, so an event on the border is told once, by
        // the next step, and one at 0 by the first.
        const double at = events[i].first, passed = repeats ? std::fmod(before, length) : before;
        bool due = at >= passed && at < passed + seconds;
        // Catches events just past the seam: with length 2, a start at 1.9 and a step of 0.2, an
        // event at 0.05 counts as 2.05 and is due. However long the step, each event is told at
        // most once in it.
        if (repeats) due |= at + length >= passed && at + length < passed + seconds;
        if (!due) continue;
        Callback<void(const std::string&)> told = onEvent;
        told(std::string(events[i].second));
        if (gone()) return;
    }

    // Fetched again, as an event handler may have used a new track and so moved them all.
    Track& now = tracks_[size_t(index)];
    // An animation without length counts as played through in its first step.
    const int loops = length > 0 ? int(now.time / length) : 1;
    // A single run completes just once, though its time goes on. A step over several loops is told
    // once, with the full count.
    if (loops > now.loops && (now.loop || now.loops == 0)) {
        now.loops = now.loop ? loops : 1;
        // Counted from the end of the loop, not from this step: after one loop of length 2, a
        // delay of 0.5 gives 2.5, wherever the step ended.
        if (!now.queue.empty() && now.queue.front().due < 0) now.queue.front().due = now.loops * length + now.queue.front().delay;
        Callback<void(int, int)> told = onComplete;
        told(index, now.loops);
        if (gone()) return;
    }

    Track& over = tracks_[size_t(index)];
    if (!over.queue.empty()) {
        if (over.queue.front().due < 0 || over.time < over.queue.front().due) return;
        // Taken out first, because begin() calls handlers that may change the queue. The end of
        // the animation before is told by begin() as well.
        Track::Waiting next = std::move(over.queue.front());
        over.queue.erase(over.queue.begin());
        begin(index, next.animation, next.loop);
    } else if (!over.loop && over.loops > 0 && !over.ended) {
        // Marked before the call, so that it is told once. The animation stays on the track and
        // holds its last pose.
        over.ended = true;
        Callback<void(int)> told = onEnd;
        told(index);
    }
}

namespace {

float mix(float a, float b, float share) { return a + (b - a) * share; }

// Needs at least one key. Before the first and after the last, their values hold.
inline std::array<float, 2> valueAt(const Keys& keys, float time, const std::vector<Curve>& curves)
{
    if (time <= keys.front().time) return keys.front().value;
    if (!(time < keys.back().time)) return keys.back().value;
    const KeyFrame* to = &keys[1];
    while (to->time <= time) ++to;
    // This is the last key at or before the time and the next one is truly later, so the division
    // below never meets a zero, even where keys share a time.
    const KeyFrame* from = to - 1;
    if (from->curve == -2) return from->value;
    float share = (time - from->time) / (to->time - from->time);
    if (from->curve >= 0) {
        const Curve& curve = curves[size_t(from->curve)];
        // A share of 0.4 falls on 6.4, so it is mixed from entries 6 and 7 with 0.4. The limit on
        // the step keeps the entry after it within the table if rounding gives a share of 1.
        const float place = share * CURVE_STEPS;
        const int step = std::min(int(place), CURVE_STEPS - 1);
        share = mix(curve[size_t(step)], curve[size_t(step) + 1], place - float(step));
    }
    return {mix(from->value[0], to->value[0], share), mix(from->value[1], to->value[1], share)};
}

// What an animation has no keys for stays as the tracks below have placed it.
inline void animate(Place& place, const Place& own, const BoneLines& lines, float time, const std::vector<Curve>& curves)
{
    // Starts from the bone's own place, not from what lower tracks made of it: a higher track
    // replaces their value instead of adding to it.
    if (!lines.rotate.empty()) place.rotation = own.rotation + valueAt(lines.rotate, time, curves)[0];
    if (!lines.move.empty()) {
        const auto [x, y] = valueAt(lines.move, time, curves);
        place.x = own.x + x;
        place.y = own.y + y;
    }
    if (!lines.scale.empty()) {
        const auto [x, y] = valueAt(lines.scale, time, curves);
        place.scaleX = own.scaleX * x;
        place.scaleY = own.scaleY * y;
    }
}

Colour mix(const std::pair<float, Colour>& from, const std::pair<float, Colour>& to, float time)
{
    // The first step must be at or before the time and the second later, as show() picks them; so
    // the divisor is above zero.
    return from.second + (to.second - from.second) * ((time - from.first) / (to.first - from.first));
}

Affine affineOf(const Place& place)
{
    if (place.rotation == 0) return {place.scaleX, 0, 0, place.scaleY, place.x, place.y};
    const float angle = place.rotation * float(M_PI / 180), cosine = std::cos(angle), sine = std::sin(angle);
    return {cosine * place.scaleX, sine * place.scaleX, -sine * place.scaleY, cosine * place.scaleY, place.x, place.y};
}

float timeOf(const Animation& animation, double time, bool loop)
{
    // A loop starts over; a single run stays at its last moment although the track's time goes on.
    return float(loop && animation.length > 0 ? std::fmod(time, animation.length) : std::min(time, double(animation.length)));
}

uint32_t rgbOf(const Colour& colour)
{
    // The half rounds to the nearest: 0.5 becomes 128, and 1 stays 255.
    const Colour bytes = colour * 255 + 0.5f;
    return uint32_t(int(bytes[0]) << 16 | int(bytes[1]) << 8 | int(bytes[2]));
}

}  // namespace

// A figure as it stands now. Only what shows is reckoned: many effects share one skeleton, and each shows a small part of it.
class Skeleton::Pose {
public:
    // Back to front. They hold until the next call: all figures share their memory.
    static std::span<const Mesh> of(const Skeleton& figure);

private:
    struct Joint {  // a bone that bears a picture, itself or through its children
        size_t bone;
        int parent;
        Place place;
        Affine matrix;
    };
    struct Playing {
        const Animation* animation;
        float time;
    };
    void showAll();
    void show(size_t slot);
    int jointOf(int bone);
    void move(const Animation& animation, float time);
    void place();

    const SkeletonData::Parts* parts_ = nullptr;
    std::vector<Playing> playing_;  // from the lowest track
    std::vector<Joint> joints_;     // parents first
    std::vector<Mesh> meshes_;
    // The first is indexed by bone, with -1 for bones not needed yet; the second runs along with
    // meshes_.
    std::vector<int> jointOfBone_, jointOfMesh_;
};

std::span<const Mesh> Skeleton::Pose::of(const Skeleton& figure)
{
    // Made once and kept, so the vectors keep their memory from call to call. Being shared, it
    // must not be used by two threads at once.
    static Pose& pose = *new Pose;
    pose.parts_ = figure.data_->parts_.get();
    pose.playing_.clear();
    pose.joints_.clear();
    pose.meshes_.clear();
    pose.jointOfMesh_.clear();
    pose.jointOfBone_.assign(pose.parts_->bones.size(), -1);
    for (const Track& track : figure.tracks_)
        if (track.animation) pose.playing_.push_back({track.animation, timeOf(*track.animation, track.time, track.loop)});

    // The order matters: showAll() decides which joints exist, move() changes their places track
    // by track, and place() makes matrices of the result.
    pose.showAll();
    for (const auto& [animation, time] : pose.playing_) pose.move(*animation, time);
    pose.place();
    return pose.meshes_;
}

void Skeleton::Pose::showAll()
{
    // Null means that the cast of a single animation can be used. With several tracks or none, the
    // skeleton's own order is the start; the highest track with an order in force overrides
    // either.
    const std::vector<int>* order = playing_.size() == 1 ? nullptr : &parts_->order;
    for (const auto& [animation, time] : playing_)
        if (const auto* step = stepAt(animation->orders, time)) order = &step->second;
    if (order) {
        for (int slot : *order) show(size_t(slot));
        return;
    }
    const auto [animation, time] = playing_[0];
    for (const Role& role : animation->cast)
        if (role.enters <= time && time <= role.leaves) show(size_t(role.slot));
}

inline void Skeleton::Pose::show(size_t slot)
{
    const Slot& own = parts_->slots[slot];
    int shown = own.shows;
    for (const auto& [animation, time] : playing_)
        if (const auto* step = stepAt(animation->slots[slot].shows, time)) shown = step->second;
    if (shown < 0) return;
    Colour colour = own.colour;
    for (const auto& [animation, time] : playing_) {
        const Steps<Colour>& colours = animation->slots[slot].colours;
        // The steps lie side by side in a vector, so step[1] is the next key; the last one has
        // none and simply holds.
        if (const auto* step = stepAt(colours, time))
            colour = step == &colours.back() ? step->second : mix(step[0], step[1], time);
    }
    // Leaving before jointOf() spares the bones that only unseen slots would need.
    if (colour[3] <= 0) return;
    Mesh& mesh = meshes_.emplace_back();
    mesh.facets = parts_->attachments[size_t(shown)];
    mesh.rgb = rgbOf(colour);
    mesh.alpha = colour[3];
    jointOfMesh_.push_back(jointOf(own.bone));
}

inline int Skeleton::Pose::jointOf(int bone)
{
    if (bone < 0) return -1;
    int& joint = jointOfBone_[size_t(bone)];
    if (joint >= 0) return joint;
    const Bone& own = parts_->bones[size_t(bone)];
    // Must come before the new joint: it may grow joints_, which would leave a reference into it
    // dangling. It also puts parents in front of their children. The reference into jointOfBone_
    // holds, as that vector keeps its size.
    const int parent = jointOf(own.parent);
    Joint& added = joints_.emplace_back();  // filled in place: a copy of what was just written stalls the processor
    added.bone = size_t(bone);
    added.parent = parent;
    added.place = own.place;
    return joint = int(joints_.size()) - 1;
}

void Skeleton::Pose::move(const Animation& animation, float time)
{
    for (Joint& joint : joints_)
        animate(joint.place, parts_->bones[joint.bone].place, animation.bones[joint.bone], time, parts_->curves);
}

void Skeleton::Pose::place()
{
    // One pass is enough, because a parent's matrix is ready before its children ask for it.
    for (Joint& joint : joints_) {
        const Affine own = affineOf(joint.place);
        joint.matrix = joint.parent < 0 ? own : own.in(joints_[size_t(joint.parent)].matrix);
    }
    for (size_t i = 0; i < meshes_.size(); ++i) meshes_[i].place = joints_[size_t(jointOfMesh_[i])].matrix;
}

// Reckons a whole pose on each call and overwrites the shared one, so meshes from an earlier call
// are no longer valid after it.
Rect Skeleton::localBounds() const
{
    float left = INFINITY, right = -INFINITY, top = INFINITY, bottom = -INFINITY;
    const auto cover = [&](const MeshPoint& p, const Affine& m) {
        const float x = m.a * p[0] + m.c * p[1] + m.x, y = m.b * p[0] + m.d * p[1] + m.y;
        left = std::min(left, x);
        right = std::max(right, x);
        top = std::min(top, y);
        bottom = std::max(bottom, y);
    };
    for (const Mesh& mesh : Pose::of(*this))
        for (const Facet& facet : mesh.facets)
            for (const MeshPoint& corner : facet) cover(corner, mesh.place);
    // With no corner at all, left is still above right, and the bounds are empty instead of
    // infinite.
    return left <= right ? Rect{left, top, right - left, bottom - top} : Rect();
}

void Skeleton::paint(Painter& painter) { painter.meshes(*data_->parts_->texture, Pose::of(*this)); }

void Skeleton::destroy()
{
    // Leaves the loop first, so that no further step comes. Handlers may be cleared while one
    // runs, as each is called through a copy.
    run(false);
    onStart = onEnd = nullptr;
    onComplete = nullptr;
    onEvent = nullptr;
    DisplayObject::destroy();
}

}  // namespace engine
