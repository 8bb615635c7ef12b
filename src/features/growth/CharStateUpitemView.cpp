/*
 * Fills two rows of items, one from the store and one from the server's answer, and leads from an
 * item to the dialog for obtaining it. Opening the screen only sends a request; the panel is shown
 * when the answer arrives. After that, a saved record redraws the first row alone, since the
 * second is known only from the answer.
 */
#include "core/mvc/registry.h"
#include "features/growth/RankItems.h"
#include "features/growth/SpiritEquipView.h"
#include "features/secr/SecrController.h"
#include "features/secr/SecrMessage.h"
#include "layouts/growth_dialogs.h"

class CharStateUpitemPanel : public DialogPanel<CharStateUpitemBasePanel> {
public:
    void showThisRank()
    {
        const Value slots = Controller::secr().getCurSelectSecrData()[SecrConst::ITEMS];
        thisRank_->setData(slots.items());
    }

    void setData(const std::vector<ItemInfoData>& next)
    {
        showThisRank();
        nextRank_->setData(next);
        upItemNext->visible(!next.empty());
        noNext->visible(next.empty());
    }

private:
    void configUI() override
    {
        thisRank_ = rowIn(thisrankItem);
        nextRank_ = rowIn(nextrankItem);
    }

    static Ref<RankItems> rowIn(const Ref<Group>& group)
    {
        auto row = make<RankItems>(group);
        for (const Ref<ItemProxy>& item : row->places) {
            item->tip(true);
            item->callBackFun = showSource;
        }
        return row;
    }

    static void showSource(const Value& item)
    {
        View::spiritEquipView().show();
        // Index -1 stands for no slot, and with FROM_RANK_ITEMS the dialog keeps this very item
        // and does not swap it for a slot's entry.
        View::spiritEquipView().setData(item, -1, SpiritEquipView::WHERE_TO_OBTAIN, SpiritEquipView::FROM_RANK_ITEMS);
    }

    Ref<RankItems> thisRank_, nextRank_;
};

// The items of the current secretary's rank, beside those that her next one asks for.
class CharStateUpitemView : public PanelScreen<CharStateUpitemPanel> {
    void request() override
    {
        // The listener is in place before the request below goes out, and the panel is filled
        // before it opens.
        hear(NotificationConst::OPEN_CHAR_STATE_UP_ITEM_PANEL, [this](Notification& note) {
            if (note.args[0].id() != Controller::secr().curSelectSecrId) return;  // the player has turned her page
            panel().setData(note.args[1].as<std::vector<ItemInfoData>>());
            open();
        });
        hear(NotificationConst::SAVE_SECR_DATA_COMPLETE, {&panel(), &CharStateUpitemPanel::showThisRank});
        SecrCGMessage::CG_SECR_NEXT_QUALITY_ITEMS(Controller::secr().curSelectSecrId);
    }
};

DEFINE_SCREEN(charStateUpitemView, CharStateUpitemView)
