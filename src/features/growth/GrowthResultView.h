#pragma once
#include <functional>

#include "core/mvc/registry.h"
#include "core/ui/panels/PanelView.h"
#include "features/secr/SecrController.h"

// A popup that tells what a secretary has gained: show(), then setData(). It opens only with the result of one whom the
// store knows; a result that comes while it closes waits for the next opening.
template <class Panel> class GrowthResultView : public PanelScreen<Panel> {
public:
    void clear() override { fill_ = nullptr; }

protected:
    void present(Long secrId, std::function<void(const Value& secretary)> fill)
    {
        const Value secretary = Controller::secr().getSecrInfoDataBySecrId(secrId);
        if (secretary.isNone()) return;
        fill_ = std::bind_front(std::move(fill), secretary);
        if (this->isOpen())
            fill_();
        else
            this->open();
    }

private:
    void request() override {}
    void opened() override { fill_(); }

    std::function<void()> fill_;
};
