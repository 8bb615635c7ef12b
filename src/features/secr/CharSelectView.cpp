/*
 * Fills the panel on opening and closes the screen once a choice is announced.
 */
#include "features/secr/CharSelectView.h"

#include "core/mvc/registry.h"
#include "features/secr/CharSelectPanel.h"

DEFINE_SCREEN(charSelect, CharSelectView)

void CharSelectView::opened()
{
    hear(NotificationConst::NOTIFY_UPDATE_STAGE_PARTY, {this, &CharSelectView::close});
    panel().setData();
}
