#include "features/secr/CharSelectView.h"

#include "core/mvc/registry.h"
#include "features/secr/CharSelectPanel.h"

DEFINE_SCREEN(charSelect, CharSelectView)

void CharSelectView::opened()
{
    hear(NotificationConst::NOTIFY_UPDATE_STAGE_PARTY, {this, &CharSelectView::close});
    panel().setData();
}

engine::DisplayObject* CharSelectView::entryOf(int32_t tmpId)
{
    return panel().charList->getRenderByIndex(panel().getSecrIndexByTempId(tmpId));
}
