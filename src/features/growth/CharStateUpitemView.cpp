#include "core/mvc/registry.h"
#include "features/growth/SpiritEquipView.h"
#include "features/secr/SecrController.h"
#include "features/secr/SecrMessage.h"
#include "layouts/growth_dialogs.h"
#include "widgets/ItemProxy.h"

class CharStateUpitemPanel : public DialogPanel<CharStateUpitemBasePanel> {
public:
    void setData(Long secrId, const std::vector<ItemInfoData>& next)
    {
        const Value slots = Controller::secr().getSecrInfoDataBySecrId(secrId)[SecrConst::ITEMS];
        for (int place = 0; place < ITEM_NUM; ++place) {
            showItem(*thisRank_[place], slots[place]);
            showItem(*nextRank_[place], place < int(next.size()) ? Value::of(next[place]) : Value());
        }
        upItemNext->visible(!next.empty());
    }

private:
    static constexpr int ITEM_NUM = 6;
    using Row = std::array<Ref<ItemProxy>, ITEM_NUM>;

    void configUI() override
    {
        thisRank_ = rowIn(*thisrankItem);
        nextRank_ = rowIn(*nextrankItem);
    }

    static Row rowIn(const Group& group)
    {
        Row row;
        for (int number = 1; Ref<ItemProxy> & item : row) {
            item = make<ItemProxy>(group.named("rank_item" + toText(number++)));
            item->tip(true);
            item->callBackFun = showSource;
        }
        return row;
    }

    static void showItem(ItemProxy& place, const Value& item)
    {
        place.setData(item);
        place.targetGroup->visible(!item.isNone());
    }

    static void showSource(const Value& item)
    {
        View::spiritEquipView().show();
        View::spiritEquipView().setData(item, -1, SpiritEquipView::WHERE_TO_OBTAIN, SpiritEquipView::FROM_RANK_ITEMS);
    }

    Row thisRank_, nextRank_;
};

// The items of the current secretary's rank, beside those that her next one asks for.
class CharStateUpitemView : public PanelScreen<CharStateUpitemPanel> {
    void request() override
    {
        hear(NotificationConst::OPEN_CHAR_STATE_UP_ITEM_PANEL, [this](Notification& note) {
            panel().setData(note.args[0].id(), note.args[1].as<std::vector<ItemInfoData>>());
            open();
        });
        SecrCGMessage::CG_SECR_NEXT_QUALITY_ITEMS(Controller::secr().curSelectSecrId);
    }
};

DEFINE_SCREEN(charStateUpitemView, CharStateUpitemView)
