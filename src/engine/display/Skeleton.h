#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/display/DisplayObject.h"
#include "engine/gpu/Texture.h"

namespace engine {

// Bones, pictures and animations that any number of figures share. docs/formats.md has the form.
class SkeletonData : public Object {
public:
    // Null, with one log line, when the description is damaged.
    static Ref<SkeletonData> read(std::string_view description, std::string_view atlas, const Ref<Texture>& texture);
    ~SkeletonData() override;

    const std::vector<std::string>& animations() const { return names_; }  // in stored order
    bool has(std::string_view animation) const;
    size_t boneCount() const;

private:
    friend class Skeleton;
    struct Parts;
    SkeletonData();
    std::unique_ptr<Parts> parts_;
    std::vector<std::string> names_;
};

// One figure. Each track plays an animation; a higher track holds over the lower ones. It runs with
// the frames while run() is on. A handler may set, add, clear, or destroy the figure.
class Skeleton : public DisplayObject {
public:
    explicit Skeleton(Ref<SkeletonData> data);
    ~Skeleton() override;

    const Ref<SkeletonData>& data() const { return data_; }

    // Its first pose shows at once. The new one is in place before the end of the old one is told.
    void set(std::string_view animation, bool loop, int track = 0);
    void add(std::string_view animation, bool loop, double delay = 0, int track = 0);  // when the one before has played through

    void run(bool on);
    bool running() const { return running_; }
    void advance(double seconds);

    Callback<void(int track)> onStart;
    Callback<void(int track)> onEnd;                  // it ran out, or another took its place
    Callback<void(int track, int loops)> onComplete;  // played through once more, looping or not
    Callback<void(const std::string& name)> onEvent;

    Rect localBounds() const override;
    void paint(Painter& painter) override;
    void destroy() override;

private:
    struct Track;
    class Pose;
    Track& trackAt(int index);
    void begin(int index, std::string_view animation, bool loop);
    void step(int index, double seconds);

    Ref<SkeletonData> data_;
    std::vector<Track> tracks_;
    bool running_ = false;
};

}  // namespace engine
