/*
 * Builds clips from XML and plays them frame by frame. addMCXml() turns each description into a
 * Clip of layers, puts it in the shared list and registers frame() with Core. From then on frame()
 * advances each clip, which first waits for its pictures, then joins its parent and moves its
 * layers. Played clips leave through removeMC(), and frame() unregisters itself once the list is
 * empty.
 */
#include "core/timeline/TimerLineManager.h"

#include <array>

#include "core/mvc/Core.h"
#include "core/res/textures.h"
#include "core/utils/DisplayUtil.h"
#include "engine/display/shapes.h"

namespace {

constexpr std::array PROPERTIES{"x", "y", "scaleX", "scaleY", "alpha", "rotation"};
constexpr double DESIGN_WIDTH = 640, DEGREE = M_PI / 180;

struct KeyFrame {
    int from;
    double duration;
    std::vector<std::pair<std::string, double>> goals;
    // The end is exclusive: from 5 with duration 3 covers frames 5, 6 and 7.
    bool covers(int frame) const { return from <= frame && frame < from + duration; }
};

struct Layer {
    Ref<engine::DisplayObject> target;
    std::vector<KeyFrame> frames;
    // Shared with the callback given to makeCard, which may come after the layer was moved into
    // its clip or destroyed.
    std::shared_ptr<bool> loaded = std::make_shared<bool>(true);

    // Moves on in equal steps, so that each goal is reached on the keyframe's last frame.
    void apply(const KeyFrame& key, int frame)
    {
        for (const auto& [name, goal] : key.goals) {
            const double now = target->property(name);
            // Frames left, this one included. With x at 0, goal 30, from 1 and duration 3, x goes
            // to 10, 20 and 30 on frames 1, 2 and 3. The lower bound of 1 makes a late call land
            // on the goal and prevents division by zero. Rotation does not glide: it takes its
            // goal at once, in radians.
            const double left = std::max(1.0, key.from + key.duration - frame);
            target->property(name, name == "rotation" ? goal * DEGREE : now + (goal - now) / left);
        }
    }
    void begin()
    {
        // A first keyframe of one frame or less is the starting pose. It is applied here because
        // advance() counts from 1 and would miss one that lies on frame 0.
        if (!frames.empty() && frames.front().duration <= 1) apply(frames.front(), 1);
    }
    void advance(int frame)
    {
        for (const KeyFrame& key : frames)
            if (key.covers(frame)) apply(key, frame);
    }
    // Looks only at the last keyframe, so keyframes have to come in order of time.
    bool isEnd(int frame) const { return frames.empty() || frames.back().from + frames.back().duration <= frame; }

    // To the other side of the design screen, once its picture has a width. The picture itself is not flipped.
    // Each keyframe counts with its own width, or what grows about its middle would drift to the right.
    void mirror()
    {
        double width = target->width();
        const double widthPerScale = target->scaleX() == 0 ? 0 : width / target->scaleX();
        // A picture 100 wide at x 50 goes to 640 - 50 - 100 = 490.
        target->x(DESIGN_WIDTH - target->x() - width);
        target->rotation(-target->rotation());
        for (KeyFrame& key : frames) {
            // The width is needed before the goals are turned, yet "x" precedes "scaleX" among
            // them; hence two loops. A keyframe without scaleX keeps the width of the one before.
            for (const auto& [name, goal] : key.goals)
                if (name == "scaleX") width = widthPerScale * goal;
            for (auto& [name, goal] : key.goals) {
                if (name == "x") goal = DESIGN_WIDTH - goal - width;
                if (name == "rotation") goal = -goal;
            }
        }
    }
};

struct Clip : engine::Container {
    int id = 0, loop = 1, frame = 0;
    std::vector<Layer> layers;
    Ref<engine::Container> place;
    bool shown = false, isMirror = false;

    bool loaded() const
    {
        return std::all_of(layers.begin(), layers.end(), [](const Layer& layer) { return *layer.loaded; });
    }

    // False when it has played.
    bool advance()
    {
        if (!shown) {
            // Until all layers have their art the clip stays outside its parent, and mirror()
            // waits too, since it needs real widths. The call that shows the clip moves nothing;
            // frame 1 comes with the next.
            if (!loaded()) return true;
            shown = true;
            if (isMirror)
                for (Layer& layer : layers) layer.mirror();
            DisplayUtil::addTop(place.get(), this);
            return true;
        }
        ++frame;
        bool over = true;
        for (Layer& layer : layers) {
            layer.advance(frame);
            over &= layer.isEnd(frame);
        }
        if (!over) return true;
        // -1 repeats without end. A loop of 3 counts down to 2, 1 and 0 at the ends of its plays,
        // so it plays three times.
        if (loop != -1 && --loop < 1) return false;
        frame = 0;
        for (Layer& layer : layers) layer.begin();
        return true;
    }
};

std::vector<Ref<Clip>>& clips()
{
    static auto& running = *new std::vector<Ref<Clip>>();
    return running;
}

void frame(int32_t)
{
    // Backwards, because removeMC() erases from this list; a clip added meanwhile lands at the end
    // and waits for the next frame.
    for (size_t i = clips().size(); i-- > 0;) {
        Ref<Clip> clip = clips()[i];
        if (clip->destroyed() || !clip->advance()) TimerLineManager::removeMC(clip->id);
    }
    if (clips().empty()) TimerLineManager::pause();
}

void removeAllClips()
{
    while (!clips().empty()) TimerLineManager::removeMC(clips().back()->id);
}

KeyFrame readFrame(const Xml& source)
{
    KeyFrame key{toInt(toNumber(source["fromFrame"])), toNumber(source["duration"]), {}};
    const Xml transform = source.child("transform");
    for (const char* name : PROPERTIES)
        if (std::string goal = transform ? transform[name] : ""; !goal.empty()) key.goals.emplace_back(name, toNumber(goal));
    return key;
}

Layer readLayer(const Xml& source, const std::string& card)
{
    Layer layer;
    for (const Xml& key : source.children("frame")) layer.frames.push_back(readFrame(key));
    if (source["type"] != "card") {
        layer.target = make<engine::Image>(Resource::getTexture(source["res"]));
    } else if (TimerLineManager::makeCard) {
        *layer.loaded = false;
        // The flag is already down at this point, so a makeCard that calls back before it returns
        // is not overruled.
        layer.target =
            TimerLineManager::makeCard(card.empty() ? source["res"] : card, [loaded = layer.loaded] { *loaded = true; });
    }
    // An empty container stands in when no card was made, because apply(), mirror() and the clip
    // use the target without a check.
    if (!layer.target) layer.target = make<engine::Container>();
    layer.begin();
    return layer;
}

}  // namespace

std::vector<int> TimerLineManager::addMCXml(const Xml& description, engine::Container* parent, const std::string& card,
                                            bool isMirror)
{
    Core::atClear(removeAllClips);
    static int lastId = 0;
    std::vector<int> ids;
    for (const Xml& source : description ? description.children("mc") : std::vector<Xml>()) {
        auto clip = make<Clip>();
        clip->id = ++lastId;
        clip->place = parent;
        clip->isMirror = isMirror;
        // Anything other than -1 or a number above 1 leaves the single play.
        if (int loop = toInt(toNumber(source["loop"])); loop == -1 || loop > 1) clip->loop = loop;
        auto scale = [&](const char* name) { return toNumber(source[name]) == 0 ? 1 : toNumber(source[name]); };
        clip->scaleX(scale("scaleX"));
        clip->scaleY(scale("scaleY"));
        for (const Xml& layer : source.children("layout")) {
            clip->layers.push_back(readLayer(layer, card));
            clip->add(clip->layers.back().target);
        }
        clips().push_back(clip);
        ids.push_back(clip->id);
    }
    if (!ids.empty()) start();
    return ids;
}

bool TimerLineManager::removeMC(int id)
{
    auto found = std::find_if(clips().begin(), clips().end(), [id](const Ref<Clip>& clip) { return clip->id == id; });
    if (found == clips().end()) return false;
    // Holds the clip while it leaves the list, so that destroy() runs on a live object that the
    // list no longer shows.
    Ref<Clip> clip = *found;
    clips().erase(found);
    clip->destroy();
    return true;
}

void TimerLineManager::start() { Core::addToFrameProcessList(frame); }
void TimerLineManager::pause() { Core::removeFromFrameProcessList(frame); }
