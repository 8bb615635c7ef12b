#pragma once
#include <array>
#include <functional>

#include "core/ui/controls/Component.h"
#include "core/ui/controls/Parts.h"
#include "engine/display/Tween.h"

// One page at a time, each as wide as the window; a swipe of 150 points slides to the next or the one
// before. Two views are enough for any number of pages: any component with a setData(const Value& page).
class Pager : public engine::Container, public Parts {
public:
    enum class Move { none, next, previous };

    template <class View> void setPageRender()
    {
        makeView_ = [] { return Ref<Component>(make<View>()); };
        fill_ = [](Component& view, const Value& page) { static_cast<View&>(view).setData(page); };
    }

    int currentDataIndex = 0;
    Move moveFlag = Move::none;  // where the next move goes; a move leaves it as it is
    bool isMask = true;          // what lies beside the page is cut off
    Callback<void(int index)> pageChangeEndHandler;

    Component* curShowRenderer() const { return views_[shown_].get(); }
    const std::array<Ref<Component>, 2>& pageRendererList() const { return views_; }
    void destroy() override;

protected:
    void init() override;
    void rebuild(const Value& page);  // none hides both
    void slide(const Value& page);
    void update(const Value& page) { fill_(*views_[shown_], page); }
    virtual void swiped() = 0;

private:
    void touched(engine::TouchEvent& touch);
    void slid();

    std::function<Ref<Component>()> makeView_;
    std::function<void(Component& view, const Value& page)> fill_;
    std::array<Ref<Component>, 2> views_;
    Ref<engine::Container> strip_;
    engine::Tween slide_;
    size_t shown_ = 0;
    int moves_ = 0;
    double began_ = 0;
    bool armed_ = false;
};

// Holds its pages, and may go round from one end to the other.
class Page : public Pager {
public:
    bool isLoop = false;
    void data(Value pages);  // opens at currentDataIndex
    void moveEnd();          // as a swipe does

protected:
    void swiped() override { moveEnd(); }

private:
    Value pages_;
};

// Asks its owner for the next page, and slides when the owner has it.
class SpecialPage : public Pager {
public:
    Callback<void()> sendToServerFun;
    void refreshSkin(const Value& page) { rebuild(page); }
    void updateSkin(const Value& page) { update(page); }
    void moveEnd(const Value& page) { slide(page); }
    void destroy() override;

protected:
    void swiped() override { sendToServerFun(); }
};
