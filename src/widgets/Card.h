#pragma once
#include "core/ui/controls/Parts.h"
#include "core/ui/controls/buttons.h"
#include "core/ui/controls/widgets.h"
#include "core/utils/AccelerometerMove.h"
#include "core/utils/MoveTween.h"
#include "engine/base/Timer.h"
#include "widgets/CardConst.h"

// A secretary's card: layers of art in a frame, with her name, type and stars. While it is live, a finger and the tilt of
// the device move the layers against each other, each as far as card.xml lets it.
//
//     card_ = make<Card>();
//     card_->onLoadCompleteCallback = {card_, &Card::registerEvent};
//     card_->initRes("A0001", false, type, quality, stars);
class Card : public AccelerometerMove, public ICache, public Parts {
public:
    // Of several calls the last counts. A card that is unknown, or whose art does not load, shows no picture.
    void initRes(const std::string& res, bool isBig, int32_t charType = 0, int32_t quality = 0, int32_t starCnt = 0);
    void showSecretary(const Value& secretary, bool isBig);  // the same, for one of the store
    Callback<void()> onLoadCompleteCallback;  // also without a picture; inside initRes() when there is nothing to wait for
    void updateQuality(int32_t quality);
    void updateStarNum(int32_t stars);
    void drawBg();  // dims the window, from the card's own corner on, and moves the picture to its middle

    void registerEvent();  // live until removeEvent(), initRes() or being hidden
    void removeEvent() override;

    Ref<ImageButton> funBtn;               // in the corner of a big card
    Callback<void(int code)> funCallback;  // CardConst::CLOSE_CARD

    // Of the frame, whatever reaches past it.
    using Container::height, Container::visible, Container::width;
    double width() const override;
    double height() const override;
    void visible(bool value) override;
    void destroy() override;

protected:
    struct Layer {
        int number;
        Ref<engine::Image> image;
        Point range, dragFactor, rest;
    };
    virtual void configUI();  // puts the layers together, and what lies on them

    std::vector<Layer> layers_;  // from back to front
    Ref<engine::Container> picture_;

private:
    void init() override;
    const CardConst::Size& size() const { return isBig_ ? CardConst::BIG : CardConst::SMALL; }

    void loadComplete();
    void answer();
    void readLayers();
    void openUnseen();
    void openAhead(size_t layer);
    virtual bool draws(int /*layer*/) const { return true; }
    void addOverlay(const Ref<engine::DisplayObject>& overlay, const char* element, Point place);
    void loadFrame(Callback<void(const Ref<engine::Texture>&)> loaded);
    void requestFrame();
    void clearLayout();
    void releaseArt();

    void touchHandler(engine::TouchEvent& touch);
    void drag(Point finger);
    void updateAccDir(int horizontal, int vertical, int, double distanceX, double distanceY, double) override;

    std::string res_;
    Xml entry_;  // of card.xml, for this size
    bool isBig_ = false;
    int32_t charType_ = 0, borderQ_ = 0, curStarCnt_ = 0;
    int request_ = 0;

    Ref<engine::Container> cardLayout_;
    Ref<engine::Image> frame_;
    Ref<Stars> stars_;
    Ref<engine::Quad> dimming_;
    engine::Timer opening_;

    Ref<MoveTween> mover_;
    bool isDown_ = false;
    Point anchor_;
    int hdir_ = NONE, vdir_ = NONE;
};

// The person alone, without background, frame or clipping: for stories and cut-ins.
class BodyCard : public Card {
public:
    // What TimerLineManager::makeCard asks for.
    static Ref<engine::DisplayObject> forTimeline(const std::string& res, Callback<void()> loaded);

private:
    bool draws(int layer) const override { return layer != CardConst::LAYOUT_BG && layer != CardConst::BORDER_LAYOUT; }
    void configUI() override;
};
