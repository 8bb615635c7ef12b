/*
 * Turns each texture name of the list into a picture cell, whose tap sends that same name along
 * with the notification.
 */
#include "features/company/SelectIconView.h"

#include "core/mvc/registry.h"
#include "widgets/pictures.h"

DEFINE_SCREEN(selectIconView, SelectIconView)

namespace {

class BcSelectIconCell : public BcSelectIconBaseCell {
    void configUI() override
    {
        onTap([this] { notify(NotificationConst::NOTIFY_SELECT_ICON, data()); });
    }
    void fill(const Value& texture) override { showPicture(itemImage, texture.text()); }
};

}  // namespace

void SelectIconPanel::configUI() { pickFrom<BcSelectIconCell>(replayMain_replayList); }
