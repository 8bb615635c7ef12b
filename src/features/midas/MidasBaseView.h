#pragma once
#include "features/midas/GoldController.h"
#include "layouts/midas_base.h"
#include "widgets/AnsweredScreen.h"

// Diamonds for gold, so often a day. When that is used up, the button leads to the VIP privileges.
class MidasBasePanel : public DialogPanel<MidasBaseBasePanel> {
public:
    void setData(const GoldOffer& offer);

private:
    void configUI() override;
    void confirm();

    bool isBtnSure_ = true;  // the button exchanges
};

class MidasBaseView : public AnsweredScreen<MidasBasePanel, GoldOffer> {
public:
    void show() override;  // while it is open, it asks for the offer again

private:
    void request() override;
};
