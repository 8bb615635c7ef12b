#pragma once
#include <deque>

#include "core/mvc/IView.h"
#include "engine/display/Tween.h"

class BroadCastPanel;

// The bar above the town along which the server's notices run, one after the other. A finger on a notice holds it.
class BroadCastView : public IView {
public:
    BroadCastView();
    ~BroadCastView() override;

    void showBoard(const std::string& html);  // it waits while the bar is closed
    void show() override;
    void close() override;  // a notice goes on later from where it stands
    void destroy() override;
    engine::DisplayObject* content() override;

private:
    void update();
    void scroll();
    void slide(bool in);
    void touched(const engine::TouchEvent& touch);

    Ref<BroadCastPanel> panel_;
    std::deque<std::string> broadList_;
    engine::Tween tween_;
    int32_t speed_;  // points a frame
    bool isShowView_ = false, isPlaying_ = false, isHeld_ = false;
    bool isIn_ = false;  // or on its way there
};
