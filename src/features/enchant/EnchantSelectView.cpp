/*
 * Lists the player's secretaries for the workshop and sizes the picker to their number. A tap on a
 * head sends that secretary to the workshop by notification and closes the picker, so the two
 * screens share no state.
 */
#include "features/enchant/EnchantSelectView.h"

#include <cmath>

#include "core/mvc/registry.h"
#include "core/ui/panels/stretch.h"
#include "features/secr/SecrController.h"
#include "widgets/heads.h"

DEFINE_SCREEN(enchantSelectView, EnchantSelectView)

namespace {

constexpr double PICKER_COLUMNS = 4, PICKER_ROW_PITCH = 150, PICKER_ROWS_SEEN = 3.5, PICKER_PADDING = 6;

class BcCharEnchantCell : public BcCharEnchantBaseCell {
    void configUI() override
    {
        head_ = make<SecretaryHeadProxy>(faceGroup);
        onTap([this] {
            notify(NotificationConst::NOTIFY_UPDATE_ENCHANT_BASE_PANEL, data());
            View::enchantSelectView().close();
        });
    }

    void fill(const Value& secretary) override
    {
        head_->setData(secretary);
        charName->text(secretary[SecrConst::NAME].text());
    }

    Ref<SecretaryHeadProxy> head_;
};

}  // namespace

void EnchantSelectPanel::configUI() { charList->setCellRender<BcCharEnchantCell>(); }

void EnchantSelectView::opened()
{
    List& heads = *panel().charList;
    heads.showFromTop(Controller::secr().haveSecrList());
    // The columns are a double, so the division keeps its fraction for ceil: 9 heads make 3 rows
    // and a height of 456. 20 heads would need 5 rows but get 3.5, and an empty list still gets 1.
    const double rows = std::clamp(std::ceil(heads.dataProvider().size() / PICKER_COLUMNS), 1.0, PICKER_ROWS_SEEN);
    stretchTo(panel(), heads, rows * PICKER_ROW_PITCH + PICKER_PADDING);
}
