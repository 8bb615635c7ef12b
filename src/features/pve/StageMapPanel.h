#pragma once
#include "core/figure/SkeletonSprite.h"
#include "engine/display/Tween.h"
#include "features/pve/StageMapPage.h"
#include "widgets/PageBottom.h"

// Pages through the chapters. Two pages take turns: the new chapter slides in beside the old one.
class StageMapPanel : public StageMapBasePanel {
public:
    void setData(const ChapterData& chapter);
    void askAgain();
    void stay() { turn_ = NONE; }
    void settle();  // it has opened: from now on it has its arrow
    void rest();    // it closes

private:
    enum Turn { LEFT = -1, NONE = 0, RIGHT = 1 };

    void configUI() override;
    Ref<StageMapPage> addPage();
    void swipe(const engine::TouchEvent& touch);
    void turn(Turn way);
    void slideIn(Turn way);
    void endSlide();
    void updateArrowEffect();

    Ref<StageMapPage> shown_, other_;
    Ref<PageBottom> dots_;
    Ref<SkeletonSprite> arrow_;
    engine::Tween slide_;
    Turn turn_ = NONE;  // how the chapter that was asked for will come
    double swipeStart_ = 0;
    bool isSettled_ = false;
};
