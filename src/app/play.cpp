#include "battle/BattleView.h"
#include "core/alert/Alert.h"
#include "core/mvc/Core.h"
#include "core/mvc/registry.h"
#include "core/net/Data.h"
#include "core/net/Stamp.h"
#include "core/res/Resource.h"
#include "core/sound/SoundManager.h"
#include "core/sys/Global.h"
#include "core/ui/PanelView.h"
#include "core/ui/Screen.h"
#include "engine/Stage.h"
#include "guide/GuideManager.h"
#include "login/LoginUIView.h"
#include "platform/Platform.h"
#include "town/MainSceneView.h"
#include "town/MainView.h"

// From the login screen into play, and back.

void View::show()
{
    engine::Stage::instance().showStatistics(Resource::settings.DEBUG);
    Data::close();
    GuideManager::endGuide();
    Alert::close();
    PanelView::closeAll();
    mainView().close();
    screen().setCurrentBackGround(nullptr, false);
    Core::clear();
    SoundManager::initSound(!Global::isSound(), 0.7, 0.7);
    Platform::curPlatform().start();
}

void View::exitGame()
{
    Platform::curPlatform().exitGame();
    show();
}

void View::readyStartGame()
{
    login().close();
    Alert::close();
    Stamp::start();
    if (!Data::isBackLogin())
        mainScene().show();
    else if (screen().currentBg() && screen().currentBg()->sceneId == SceneId::battle)
        battle().showPauseMenu();
}
