#include "features/guide/GuideManager.h"

#include "core/mvc/Core.h"
#include "features/guide/GuideUI.h"
#include "features/story/StoryController.h"

namespace {

struct Theatre : IController {
    Ref<GuideUI> view = make<GuideUI>();
    Ref<StoryController> story = make<StoryController>(view);

    void destory() override { story->clear(); }
};

}  // namespace

void GuideManager::readyStory(const std::string& id, Callback<void()> callback)
{
    Core::createObject<Theatre>().story->readyStory(id, std::move(callback));
}
