#pragma once
#include <functional>

#include "core/ui/panels/PanelView.h"

// A popup that tells what a secretary has gained: show(), then setData(). It opens only with the result of one whom the
// store knows; a result that comes while it closes waits for the next opening.
class GrowthResultView : public PanelView {
public:
    void clear() override { fill_ = nullptr; }

protected:
    void present(Long secrId, std::function<void(const Value& secretary)> fill);

private:
    void request() override {}
    void opened() override { fill_(); }

    std::function<void()> fill_;
};
