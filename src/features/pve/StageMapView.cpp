/*
 * Asks for a chapter, opens the map with the answer and decides where its close button leads.
 * openPanel keeps the wanted place, and request turns it into a call of goChapter. The answer
 * comes back through the controller to onShowPanel, which fills the panel and then lets the guide
 * check the player's progress.
 */
#include "features/pve/StageMapView.h"

#include "core/mvc/registry.h"
#include "features/bag/CompoundView.h"
#include "features/growth/CharBaseView.h"
#include "features/guide/GuideManager.h"
#include "features/pve/PveController.h"
#include "features/pve/StageMapPanel.h"
#include "features/secr/SecrController.h"
#include "features/town/FunctionList.h"
#include "model/BuildConst.h"

DEFINE_SCREEN(stagemap, StageMapView)

Ref<BasePanel> StageMapView::makePanel()
{
    auto map = make<StageMapPanel>();
    map->btnClose->onClick = {this, &StageMapView::leave};
    return map;
}

void StageMapView::openPanel(const MapPlace& place)
{
    // An open map keeps its chapter and the place it was asked for.
    if (isOpen()) return;
    asked_ = place;
    PanelView::show();
}

void StageMapView::request() { Controller::pve().goChapter(asked_.chapter, asked_.difficulty, asked_.stage); }
void StageMapView::refresh() { panel().askAgain(); }
// Forgetting the turn keeps a later chapter from sliding in for a request that was refused.
void StageMapView::refused() { panel().stay(); }

void StageMapView::onShowPanel(const ChapterData& chapter)
{
    if (!openAnyway()) return;
    panel().setData(chapter);
    GuideManager::checkCharterStage(chapter.chapterCur, chapter.stageCur);
}

void StageMapView::settled() { panel().settle(); }
void StageMapView::closing() { panel().rest(); }

// The pages that it leads back to close the map as they open.
void StageMapView::leave()
{
    switch (openPanelType) {
    case PveConst::BACK_TO_CRAFTING:
        // The secretary's screen comes back first if crafting did not begin on the fragments and a
        // secretary is selected; otherwise the map closes itself. Either way crafting is shown
        // last.
        if (!View::compoundView().beganOnFragments() && !Controller::secr().getCurSelectSecrData().isNone())
            View::charBaseView().showState();
        else
            close();
        return View::compoundView().show();
    case PveConst::BACK_TO_MISSIONS: return FunctionList::showMainBottomFunction(BuildConst::BOTTOM_TASK);
    case PveConst::BACK_TO_FRAGMENT: View::Any::charListView().show(); return View::Any::getStageView().show();
    default: return close();
    }
}
