/*
 * Fills the popup that describes an event and the items it may bring. The two halls have different
 * layouts with the same member names, so one panel template serves both, and hall_ decides which
 * of them is made and filled.
 */
#include "features/events/EventInfoView.h"

#include "core/mvc/registry.h"
#include "features/events/RaidweekInfoData.h"
#include "layouts/event_info.h"
#include "widgets/ItemProxy.h"
#include "widgets/parts.h"

DEFINE_SCREEN(events0MiniinfoView, Events0MiniinfoView)
DEFINE_SCREEN(events1MiniinfoView, Events1MiniinfoView)

namespace {

constexpr int32_t ITEM_NUM = 6;
constexpr double ITEM_PITCH = 84, ITEM_GAP = 4;

template <class Layout> class EventInfoPanel : public DialogPanel<Layout> {
public:
    void setData(const RaidweekInfoData& event, const std::string& text)
    {
        this->miniinfoTitle->text(event.name);
        this->miniinfoDesc1->text(text);
        showEach(squares_, event.items);
        const double shown = double(std::min(event.items.size(), squares_.size()));
        // Centres the shown squares. 3 items take 3 * 84 - 4 = 248, as no gap follows the last
        // one, so in a width of 600 the row starts at 176. More than 6 items count as 6.
        this->items->x((this->width() - (shown * ITEM_PITCH - ITEM_GAP)) / 2);
    }

private:
    void configUI() override
    {
        Group& row = *this->items;
        for (int32_t i = 0; i < ITEM_NUM; ++i)
            squares_.emplace_back(make<ItemProxy>(row.named("item_" + std::to_string(i))))->tip(true);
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
    // The casts must name the same panel that makePanel() chose for this hall, and the panel must
    // exist by then.
    if (hall_ == 1) return cast<Events0MiniinfoPanel>(basePanel())->setData(event, event.desc1);
    cast<Events1MiniinfoPanel>(basePanel())->setData(event, event.desc1 + "\n" + event.desc2);
}
