/*
 * Opens the list of secretaries once their data is in the store and asks the server for it when it
 * is not. Listening starts before asking, so the answer reaches listArrived, which opens a closed
 * screen or refills an open one. A refresh sets isRefreshed_, so later lists keep the player's
 * place.
 */
#include "features/secr/CharListView.h"

#include "core/mvc/registry.h"
#include "features/secr/CharGetNewView.h"
#include "features/secr/CharListPanel.h"
#include "features/secr/SecrController.h"
#include "features/secr/SecrMessage.h"

DEFINE_SCREEN(charListView, CharListView)

void CharListView::request()
{
    hear(NotificationConst::SAVE_SECR_DATA_COMPLETE, {this, &CharListView::listArrived});
    if (Controller::secr().isHaveSecrData())
        open();
    else
        SecrCGMessage::CG_SECR_DATA_LIST();
}

void CharListView::refresh()
{
    isRefreshed_ = true;
    request();
}

void CharListView::opened()
{
    isRefreshed_ = false;
    panel().setData();
}

void CharListView::listArrived(Notification& note)
{
    if (!isOpen()) return open();
    if (isRefreshed_)
        panel().updateData();
    else
        panel().setData();
    if (!note.args[0].is<SecrInfoData>()) return;

    // She is still the one asked for when her recruiting was cancelled or refused.
    const SecrInfoData& first = note.args[0].as<SecrInfoData>();
    int32_t& wanted = Controller::secr().charGetNewSecrTempId;
    if (first.tmpId != wanted || first.jobStatus != SecrConst::HAVE_SECR) return;
    // Cleared before the view is shown, so a later list with her in front does not present her
    // again.
    wanted = -1;
    View::charGetNewView().show();
    View::charGetNewView().setData(first);
}
