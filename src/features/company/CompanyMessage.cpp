/*
 * Binds four incoming messages to handlers of CompanyController, three of them with the layout
 * that decodes their fields and GC_EXCHANGE without one.
 */
#include "features/company/CompanyMessage.h"

#include "features/company/CompanyController.h"

DEFINE_MESSAGES(CompanyGCMessage)
{
    hear(MessageType::GC_COMPANY_LEVELUP, &CompanyController::gc_company_levelup, companyLevelupLayout);
    hear(MessageType::GC_COMPANY_ICON_LIST, &CompanyController::gc_company_icon_list, faceLayout);
    hear(MessageType::GC_COMPANY_BORDER_LIST, &CompanyController::gc_company_border_list, borderLayout);
    hear(MessageType::GC_EXCHANGE, &CompanyController::gc_exchange);
}
