/*
 * Lists the bag's experience stacks and turns presses on them into a forecast and a request to the
 * server. During a hold, a cell takes pieces through its Feeding and notifies the view, whose
 * panel moves its ExpForecast on by one piece at a time. The server hears only the total, when the
 * hold ends. News of her record then replaces the forecast with what the store holds.
 */
#include "core/alert/Alert.h"
#include "core/figure/SkeletonManager.h"
#include "core/figure/SkeletonSprite.h"
#include "core/mvc/registry.h"
#include "core/res/URLConst.h"
#include "core/res/lang.h"
#include "core/ui/panels/PanelView.h"
#include "core/utils/ArrayUtils.h"
#include "features/bag/ItemController.h"
#include "features/growth/feeding.h"
#include "features/secr/SecrController.h"
#include "layouts/growth_dialogs.h"
#include "model/CurrencyConst.h"
#include "widgets/Gesture.h"
#include "widgets/ItemProxy.h"
#include "widgets/heads.h"

namespace {

// The bag's stacks that give a secretary experience, the plainest first.
std::vector<Value> expStacks()
{
    const Value bag = Controller::item().bagList();
    std::vector<Value> stacks;
    for (const Value& stack : bag.items())
        if (stack.as<ItemInfoData>().useGetType == CurrencyConst::SECR_EXP) stacks.push_back(stack);
    ArrayUtils::sortBy(stacks, ArrayUtils::ascending([](const Value& stack) { return stack.as<ItemInfoData>().quality; }));
    return stacks;
}

// Its row is the uuid of a stack and not the record, so that a hold outlasts the server's news of that stack.
class CharStateUseexpCell : public BcExpItemBaseCell {
    void configUI() override
    {
        item_ = make<ItemProxy>(item);
        hold_ = Gesture::on(*this);
        // Stack and secretary are fixed at the press, so what a hold takes goes to her even if the
        // selection changes meanwhile.
        hold_->onPress = [this] { feeding_ = {stack_, Controller::secr().curSelectSecrId}; };
        hold_->onTap = [this] {
            if (feeding_.takeOne()) std::exchange(feeding_, {}).send();
        };
        hold_->onRepeat = {this, &CharStateUseexpCell::repeat};
        hold_->onHoldEnd = [this] {
            // The notification reads feeding_, so it must go out before the next line empties it.
            tell(NotificationConst::NOTIFY_USE_ITEM_SECR_UP_LEVEL_COMPLETE);
            std::exchange(feeding_, {}).send();
        };
    }

    void fill(const Value& uuid) override
    {
        // If the bag no longer has this uuid, stack_ keeps its last value and the row goes on
        // showing that.
        for (const Value& stack : expStacks())
            if (stack.as<ItemInfoData>().uuid == uuid.text()) stack_ = stack;
        showStack();
    }

    void showStack()
    {
        const auto* stack = stack_.is<ItemInfoData>();
        if (!stack) return;
        item_->setIcon(stack->icon, stack->quality, stack->ownCnt);
        itemName->text(stack->name);
        gain->text("+" + toText(stack->useGetNum));
    }

    void repeat()
    {
        // The forecast renews this flag with each predicted piece, so a hold stops at the cap
        // without waiting for the server. The check comes before takeOne(), so that no piece is
        // taken once she is there.
        const bool isCapped = Controller::secr().isOutSecrMaxLevel();
        if (isCapped) Alert::showText(getLang("lang_44"));
        if (isCapped || !feeding_.takeOne()) return hold_->endHold();
        showStack();
        tell(NotificationConst::NOTIFY_USE_ITEM_SECR_UP_LEVEL);
    }

    void tell(uint32_t notification) const { notify(notification, feeding_.used(), feeding_.expOfOne(), feeding_.uuid()); }

    Value stack_;
    Ref<ItemProxy> item_;
    Ref<Gesture> hold_;
    Feeding feeding_;
};

}  // namespace

class CharStateUseexpPanel : public DialogPanel<CharStateUseexpBasePanel> {
public:
    void updateBagData()
    {
        std::vector<std::string> uuids;
        for (const Value& stack : expStacks()) uuids.push_back(stack.as<ItemInfoData>().uuid);
        selectExp_selectList->dataProvider(uuids);
        selectExp_empty->visible(uuids.empty());
    }

    void updateSecrData(bool isShowEffect)
    {
        const Value her = Controller::secr().getCurSelectSecrData();
        make<SecretaryHeadProxy>(selectExp_faceGroup)->setData(her);
        selectExp_nameText->text(SecrConst::getSecrName(her));
        forecast_ = ExpForecast::of(her);
        showForecast(0, isShowEffect);
    }

    void predict(int32_t used, int32_t gain)
    {
        // The gain is that of one piece while the count is a running total: the third piece of 50
        // arrives as 3 and 50, and adds 50.
        forecast_.gain(gain);
        showForecast(used, true);
    }

private:
    void configUI() override { selectExp_selectList->setCellRender<CharStateUseexpCell>(); }

    void showForecast(int32_t used, bool isShowEffect)
    {
        const Group& head = *selectExp_faceGroup;
        // The label still holds the level shown last, so this must run before it is overwritten. A
        // rise from 7 to 8 plays the effect once; when the server then confirms 8, the two are
        // equal and nothing plays.
        if (isShowEffect && toNumber(selectExp_faceLv->text()) < forecast_.level)
            SkeletonManager::showEffect(URLConst::UI_LVUP2, selectExp.get(), head.x() + head.width() / 2,
                                        head.y() + head.height() / 2, false);
        selectExp_faceLv->text(toText(forecast_.level));
        selectExp_barPiece->num(forecast_.fraction());
        selectExp_barPiece->text(forecast_.text());
        selectExp_useCaption->visible(used > 0);
        selectExp_useNum->text(used == 0 ? "" : toText(used));
    }

    ExpForecast forecast_;
};

// Feeds the current secretary experience items. A tap uses one; a hold uses more and more, shows where she will stand, and
// tells the server when it ends.
class CharStateUseexpView : public PanelScreen<CharStateUseexpPanel> {
    void opened() override
    {
        using namespace NotificationConst;
        hear(OPEN_BAG_PANEL, [this] { panel().updateBagData(); });
        for (uint32_t news : {SAVE_SECR_DATA_COMPLETE, UPDATE_SECR_DATA_COMPLETE})
            hear(news, [this] { panel().updateSecrData(true); });
        hear(NOTIFY_USE_ITEM_SECR_UP_LEVEL,
             [this](Notification& note) { panel().predict(note.args[0].integer(), note.args[1].integer()); });
        // A gain of 0 feeds nothing more into the forecast, and a count of 0 hides the caption and
        // clears the number.
        hear(NOTIFY_USE_ITEM_SECR_UP_LEVEL_COMPLETE, [this] { panel().predict(0, 0); });
        panel().updateBagData();
        // No effect here, as the label has not been filled from her record yet and a difference
        // would not mean a rise.
        panel().updateSecrData(false);
    }
};

DEFINE_SCREEN(charStateUseexpView, CharStateUseexpView)
