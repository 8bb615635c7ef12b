/*
 * Decodes packed skeleton files into data kept by name in one map, and makes a new figure over
 * that shared data for each request. getArmature and loadRes both go through load, whose files
 * openSkeleton stores before the waiting callback looks them up. Storing goes by the name of the
 * pack's folder and looking up by the part of the animation before the bar, so the two must agree.
 * A refused pack stores nothing, and figure then answers null.
 */
#include "core/figure/SkeletonManager.h"

#include <algorithm>
#include <map>

#include "core/figure/SkeletonSprite.h"
#include "core/load/PackLoader.h"
#include "core/res/DecodeUtil.h"
#include "core/res/URLConst.h"
#include "core/utils/DisplayUtil.h"
#include "core/utils/TimeManager.h"

namespace {

const std::vector<std::string> interfaceSkeletons{"UI_Effect", "UI_Effect2"};

std::map<std::string, Ref<engine::SkeletonData>, std::less<>>& built()
{
    static auto& skeletons = *new std::map<std::string, Ref<engine::SkeletonData>, std::less<>>();
    return skeletons;
}

// "UI_Effect2|UI_click" gives "UI_Effect2". Without a bar find gives npos, and the whole name is
// taken.
std::string skeletonOf(std::string_view animation) { return std::string(animation.substr(0, animation.find('|'))); }

void openSkeleton(FileItem& file)
{
    TimeManager::begin("skel");
    auto [description, texture, atlas] = DecodeUtil::decodeSkeleton(file.bytes);
    TimeManager::begin("skelpng");
    const auto picture = DecodeUtil::decodeAtf(texture);
    if (picture) picture->prepare();  // a battle loads behind its curtain what it draws much later
    TimeManager::end("skelpng", "png解析");
    TimeManager::begin("skelData");
    auto data = engine::SkeletonData::read(engine::asText(description), engine::asText(atlas), picture);
    TimeManager::end("skelData", "纹理解析");
    if (!data || !picture) return file.refuse("no skeleton");
    // The folder that holds a pack names the skeleton.
    const std::string folder = file.realUrl.substr(0, file.realUrl.rfind('/'));
    // "a/UI_Effect/b.c" has the folder "a/UI_Effect" and so the name "UI_Effect". For a folder
    // without a slash npos + 1 wraps to 0, which keeps all of it.
    const std::string name = folder.substr(folder.rfind('/') + 1);
    built()[name] = data;
    TimeManager::end("skel", name + "解析");
}

void load(std::string_view animation, Callback<void()> ready)
{
    static PackLoader& packs = *new PackLoader(openSkeleton);
    packs.load(URLConst::getSkeletonBonesList(animation).front(), std::move(ready));
}

Ref<engine::Skeleton> figure(const std::string& skeleton)
{
    auto found = built().find(skeleton);
    return found == built().end() ? nullptr : make<engine::Skeleton>(found->second);
}

}  // namespace

void SkeletonManager::getArmature(std::string_view animation, Callback<void(const Ref<engine::Skeleton>&)> callback)
{
    // An own string, because the callback below may run when the caller's view is gone.
    std::string skeleton = skeletonOf(animation);
    if (check(skeleton)) return callback(figure(skeleton));
    load(skeleton, [skeleton, callback] { callback(figure(skeleton)); });
}

void SkeletonManager::loadRes(const std::vector<std::string>& animations, Callback<void()> ready)
{
    TimeManager::begin("loadTime");
    // The loop itself holds the first count, so answers that come while it still runs cannot bring
    // it to 0 early. Two missing skeletons raise it to 3: their two answers and the call after the
    // loop take it down again. With nothing to load, that last call alone reports ready.
    auto left = std::make_shared<size_t>(1);
    auto loaded = [left, ready] {
        if (--*left > 0) return;
        TimeManager::end("loadTime", "加载时间:");
        ready();
    };
    for (const std::string& animation : animations) {
        if (animation.empty() || check(skeletonOf(animation))) continue;
        ++*left;
        load(animation, loaded);
    }
    loaded();
}

void SkeletonManager::loadInterface(Callback<void()> ready) { loadRes(interfaceSkeletons, std::move(ready)); }

Ref<SkeletonSprite> SkeletonManager::showEffect(const std::string& animation, engine::Container* parent, double x, double y,
                                                bool loop, bool autoClear)
{
    if (!parent) return {};
    auto sprite = make<SkeletonSprite>();
    sprite->place(x, y);
    // Placed and added first, since initRes attaches and plays at once when the skeleton is
    // already there.
    DisplayUtil::addTop(parent, sprite);
    sprite->initRes(animation, {}, loop, autoClear);
    return sprite;
}

bool SkeletonManager::check(std::string_view skeleton) { return built().contains(skeleton); }

void SkeletonManager::removeArmature(std::string_view skeleton)
{
    if (auto found = built().find(skeleton); found != built().end()) built().erase(found);
}

void SkeletonManager::removeAll()
{
    if (keepsAll) return;
    std::erase_if(built(), [](const auto& entry) { return std::ranges::count(interfaceSkeletons, entry.first) == 0; });
}
