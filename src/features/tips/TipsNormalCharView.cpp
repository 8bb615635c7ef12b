/*
 * Fills a dialog with a company's name, level, group and head; the view passes its data on to the
 * panel.
 */
#include "features/tips/TipsNormalCharView.h"

#include "core/mvc/registry.h"
#include "core/res/URLConst.h"
#include "core/res/lang.h"
#include "layouts/tips_normalChar.h"
#include "widgets/heads.h"

DEFINE_SCREEN(tipsNormalCharView, TipsNormalCharView)

class TipsNormalCharPanel : public DialogPanel<TipsNormalCharBasePanel> {
public:
    void setData(const CompanyInfoData& company)
    {
        companyName->text(company.name);
        companyLevel->text(URLConst::getLevStr(company.level));
        // A company without a group gets a text from the language table instead.
        guildname->text(company.groupName.empty() ? getLang("lang_7") : company.groupName);
        make<SecretaryHeadProxy>(faceGroup)->setData(company);
    }
};

void TipsNormalCharView::setData(const CompanyInfoData& company) { panel().setData(company); }
