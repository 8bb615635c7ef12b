/*
 * Binds a result to the secretary's stored record, then fills the popup at once if it is open, or
 * opens it.
 */
#include "features/growth/GrowthResultView.h"

#include "core/mvc/registry.h"
#include "features/secr/SecrController.h"

void GrowthResultView::present(Long secrId, std::function<void(const Value&)> fill)
{
    const Value secretary = Controller::secr().getSecrInfoDataBySecrId(secrId);
    if (secretary.isNone()) return;
    fill_ = std::bind_front(std::move(fill), secretary);
    if (isOpen())
        fill_();
    else
        open();
}
