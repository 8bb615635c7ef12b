#include "core/alert/Alert.h"
#include "core/mvc/Core.h"
#include "core/mvc/registry.h"
#include "core/net/Data.h"
#include "core/ui/PanelView.h"
#include "guide/GuideManager.h"
#include "login/PlayerController.h"
#include "platform/Platform.h"
#include "town/MainSceneView.h"
#include "town/MainView.h"

// From the login screen into play, and back.

void View::readyStartGame()
{
    find("login")->close();
    Alert::close();
    Controller::player().startGame();
    if (!Data::isBackLogin()) mainScene().show();
}

void View::exitGame()
{
    Data::close();
    GuideManager::endGuide();
    Core::clear();
    PanelView::closeAll();
    mainView().close();
    Platform::curPlatform().exitGame();
}
