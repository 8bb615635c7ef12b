/*
 * Moves the client between the login screen, the town and other scenes. show() clears away what
 * play has left and starts the platform's login; readyStartGame() leads from there into the game,
 * and switchScene() changes the scene under the panels. exitGame() is the way back, through
 * show().
 */
#include "core/alert/Alert.h"
#include "core/log/Log.h"
#include "core/mvc/registry.h"
#include "core/net/Data.h"
#include "core/net/Stamp.h"
#include "core/res/Resource.h"
#include "core/res/URLConst.h"
#include "core/sound/SoundManager.h"
#include "core/sys/Global.h"
#include "core/ui/panels/PanelView.h"
#include "core/ui/panels/Screen.h"
#include "engine/display/Stage.h"
#include "features/battle/BattleScreen.h"
#include "features/login/LoginUIView.h"
#include "features/platform/Platform.h"
#include "features/town/MainSceneView.h"
#include "features/town/MainView.h"
#include "widgets/Tips.h"

// From the login screen into play, and back.

void View::show()
{
    engine::Stage::instance().showStatistics(Resource::settings.DEBUG);
    Data::close();
    Alert::clear();
    Tips::hideAll();
    PanelView::closeAll();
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
    // After a login that leads back into a running game the main scene is not shown again. A
    // battle that is under way gets its pause menu instead.
    if (!Data::isBackLogin()) return mainScene().show();
    if (BattleScreen* battle = BattleScreen::current()) battle->showPauseMenu();
}

void View::switchScene(IView& view, bool isClearCurrentBg)
{
    // Content that is no BaseScene gives null here, and the method returns before any panel is
    // closed, so the old screen stays whole.
    Ref<BaseScene> scene(dynamic_cast<BaseScene*>(view.content()));
    if (!scene) return Log::error("this screen has no scene to switch to");
    screen().panel->closeAll();
    const bool isTown = scene->sceneId == SceneId::town;
    mainView().mainMiddlePanel().visible(isTown);
    if (isTown)
        mainView().show();
    else
        mainView().close();
    screen().setCurrentBackGround(scene, isClearCurrentBg);
    if (isTown) SoundManager::playMusic(URLConst::SOUND_MAIN_TOWN);
}
