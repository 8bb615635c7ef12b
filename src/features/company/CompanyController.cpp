/*
 * Turns the server's company messages into calls on views and notifications. A level-up goes to
 * the analytics, its own view and the guide; portraits go out as a notification, and borders are
 * arranged into rows first.
 */
#include "features/company/CompanyController.h"

#include "core/mvc/registry.h"
#include "core/res/lang.h"
#include "features/company/ChangeFrameView.h"
#include "features/company/CompanyLevelupView.h"
#include "features/guide/GuideManager.h"
#include "features/platform/Analytics.h"

DEFINE_CONTROLLER(company, CompanyController)

void CompanyController::gc_company_levelup(const CompanyLevelupData& up)
{
    Analytics::setLevel(up.after.level);
    View::companyLevelupView().show();
    View::companyLevelupView().setData(up);
    GuideManager::checkLevel(up.after.level);
}

void CompanyController::gc_company_icon_list(std::vector<IconOrBorderInfoData> faces)
{
    notify(NotificationConst::NOTIFY_OPEN_CHANGE_FACE, std::move(faces));
}

void CompanyController::gc_company_border_list(std::vector<IconOrBorderInfoData> borders)
{
    // Free borders come first, then a caption, then the locked ones, each part in the server's
    // order. Locked A, free B and locked C become B, caption, A, C. With none locked there is no
    // caption.
    std::vector<Value> rows, locked;
    for (const IconOrBorderInfoData& border : borders) (border.isLocked() ? locked : rows).push_back(Value::of(border));
    if (!locked.empty()) rows.push_back(getLang("unlock_border"));
    rows.insert(rows.end(), locked.begin(), locked.end());
    View::changeBorder().gc_company_border_list(rows);
}

void CompanyController::gc_exchange() { View::Any::inputGiftView().close(); }
