#pragma once
#include "core/mvc/IController.h"
#include "features/company/CompanyLevelupData.h"
#include "features/company/IconOrBorderInfoData.h"

// Hands what the server says of the company to its screens. The profile itself is HumanController's.
class CompanyController : public IController {
public:
    void gc_company_levelup(const CompanyLevelupData& up);
    void gc_company_icon_list(std::vector<IconOrBorderInfoData> faces);
    void gc_company_border_list(std::vector<IconOrBorderInfoData> borders);
    void gc_exchange();  // a gift code was accepted
};
