#include "features/events/EventInfoView.h"

#include "core/mvc/registry.h"
#include "features/events/RaidweekInfoData.h"
#include "layouts/event_info.h"
#include "widgets/ItemProxy.h"

DEFINE_SCREEN(events0MiniinfoView, Events0MiniinfoView)
DEFINE_SCREEN(events1MiniinfoView, Events1MiniinfoView)

namespace {

template <class Layout> class EventInfoPanel : public Layout {
public:
    void setData(const RaidweekInfoData& event, const std::string& text)
    {
        this->miniinfoTitle->text(event.name);
        this->miniinfoDesc1->text(text);
        for (size_t i = 0; i < squares_.size(); ++i) {
            squares_[i]->targetGroup->visible(i < event.items.size());
            if (i < event.items.size()) squares_[i]->setData(event.items[i]);
        }
    }

private:
    void configUI() override
    {
        this->panelType(PanelType::dialog);
        this->panelEffectType = PanelEffect::zoom;
        for (const Ref<Group>& place : {this->item0, this->item1, this->item2, this->item3, this->item4, this->item5})
            squares_.emplace_back(make<ItemProxy>(place))->tip(true);
    }

    std::vector<Ref<ItemProxy>> squares_;
};
using Events0MiniinfoPanel = EventInfoPanel<Events0MiniinfoBasePanel>;
using Events1MiniinfoPanel = EventInfoPanel<Events1MiniinfoBasePanel>;

}  // namespace

Ref<BasePanel> EventInfoView::makePanel()
{
    if (hall_ == 1) return make<Events0MiniinfoPanel>();
    return make<Events1MiniinfoPanel>();
}

void EventInfoView::setData(const RaidweekInfoData& event)
{
    if (hall_ == 1) return cast<Events0MiniinfoPanel>(basePanel())->setData(event, event.desc1);
    cast<Events1MiniinfoPanel>(basePanel())->setData(event, event.desc1 + "\n" + event.desc2);
}
