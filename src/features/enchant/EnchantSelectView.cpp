#include "features/enchant/EnchantSelectView.h"

#include "core/mvc/registry.h"
#include "features/secr/SecrController.h"
#include "widgets/heads.h"

DEFINE_SCREEN(enchantSelectView, EnchantSelectView)

namespace {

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

void EnchantSelectView::opened() { panel().charList->showFromTop(Controller::secr().haveSecrList()); }
