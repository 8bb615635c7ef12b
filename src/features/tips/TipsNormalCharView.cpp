#include "features/tips/TipsNormalCharView.h"

#include "core/mvc/registry.h"
#include "core/res/URLConst.h"
#include "core/res/lang.h"
#include "layouts/tips_normalChar.h"
#include "widgets/heads.h"

DEFINE_SCREEN(tipsNormalCharView, TipsNormalCharView)

struct TipsNormalCharPanel : TipsNormalCharBasePanel {
    void configUI() override
    {
        panelType(PanelType::dialog);
        panelEffectType = PanelEffect::zoom;
    }
    void setData(const CompanyInfoData& company)
    {
        companyName->text(company.name);
        companyLevel->text(URLConst::getLevStr(company.level));
        guildname->text(company.groupName.empty() ? getLang("lang_7") : company.groupName);
        make<SecretaryHeadProxy>(faceGroup)->setData(company);
    }
};

Ref<BasePanel> TipsNormalCharView::makePanel() { return make<TipsNormalCharPanel>(); }
void TipsNormalCharView::setData(const CompanyInfoData& company) { cast<TipsNormalCharPanel>(basePanel())->setData(company); }
