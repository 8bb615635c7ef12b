#pragma once
#include "core/mvc/IView.h"
#include "core/ui/controls/Group.h"
#include "core/ui/controls/buttons.h"
#include "core/ui/controls/images.h"
#include "core/ui/panels/PanelConst.h"

// The base of every panel. Its components come from one root of the layout; the generated class
// between this one and the panel names that root and binds the components to members.
//
// For every panel the last request wins: one that is shown while it closes opens again afterwards; one that is
// closed while it waits to open never appears. From the moment it is asked to close it takes no touches.
class BasePanel : public Group {
public:
    enum class State { closed, opening, open, closing };  // closing: or waiting for its turn to close

    BasePanel(std::string layout, uint32_t uid) : UID(uid), layout_(std::move(layout)) {}

    void show();
    void hide();
    bool isShown() const { return state_ == State::opening || state_ == State::open; }
    bool isClosing() const { return state_ == State::closing; }
    bool isWanted() const;     // shown, or waiting for its turn
    void scrollToBeginning();  // each of its lists, as it is to open

    uint32_t UID;  // the number under which the layer and the tutorial know it
    WeakRef<IView> owner;
    PanelType panelType() const { return type_; }
    void panelType(PanelType type);  // all but pages close by a tap on the mask
    PanelEffect panelEffectType = PanelEffect::none;
    bool isClosePanelByClickMask = false;
    bool isOfBattle = false;  // a page that opens over a battle too

    // What the owner wants to know: it stands on the layer, its opening transition has ended, it is in front again, or gone.
    Callback<void()> onShown, onSettled, onFront, onClosed;

    Ref<BaseButton> closeBtn;  // "btn_close" of the layout
    Ref<SkinImage> bgImage;    // "base_image" of the layout, stretched over the window

    void close();  // through the owner, where there is one
    void destroy() override;

protected:
    void init() override;
    virtual void configUI() {}  // type, transition and handlers, once the components stand

private:
    friend class EffectManager;
    double restingY() const;  // of a page: one that does not grow with a tall window stands in its middle

    std::string layout_;
    State state_ = State::closed;
    PanelType type_ = PanelType::page;
};

// A layout's panel that zooms in over a page, and the same over a dialog.
template <class Layout, PanelType type = PanelType::dialog> class DialogPanel : public Layout {
public:
    DialogPanel()
    {
        this->panelType(type);
        this->panelEffectType = PanelEffect::zoom;
    }
};
template <class Layout> using PromptPanel = DialogPanel<Layout, PanelType::prompt>;
