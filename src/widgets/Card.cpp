/*
 * Loads the art of a card, stacks it into a picture and shifts its layers with finger and tilt.
 * initRes() drops the old card, finds the entry in card.xml and starts the load; loadComplete()
 * then reads the layers, has configUI() assemble them and lets answer() tell the owner. A request
 * number lets results of an older call be ignored. Touch and tilt act only after registerEvent(),
 * and both keep a layer within its range around its rest position.
 */
#include "widgets/Card.h"

#include <fmt/format.h>

#include "core/figure/CardManager.h"
#include "core/res/Resource.h"
#include "core/res/URLConst.h"
#include "core/res/textures.h"
#include "core/sys/Global.h"
#include "model/SecrConst.h"

namespace {

constexpr int STARS_OF_A_CARD = 5;
constexpr double TILT_SPEED = 6, TILT_ADD_SPEED = 4;  // points a frame
constexpr double NEXT_FRAME = 20;                     // ms

// A text that reads as NaN or infinity counts as 0, so it cannot spread into positions and ranges.
double cardNumber(const std::string& text)
{
    const double number = toNumber(text);
    return std::isfinite(number) ? number : 0;
}

// A divisor of 0 keeps the layer still on that axis.
double dragFactorOf(const std::string& text)
{
    const double divisor = cardNumber(text);
    // A divisor of 6 gives 0.5: a finger that goes 10 points shifts the layer by 5.
    return divisor == 0 ? 0 : 3 / divisor;
}

std::string layerTexture(const std::string& res, const CardConst::Size& size, int layer)
{
    return fmt::format("{}_card_{}_{}", res, size.mark, layer);
}

// A move that is nearly diagonal follows its longer axis only.
void preferOneAxis(int& horizontal, int& vertical, Point distance, double band)
{
    // With a band of 50, distances of 30 and 12 differ by 18, so the vertical direction is
    // dropped. Equal distances keep the horizontal one.
    if (horizontal == Card::NONE || vertical == Card::NONE || std::abs(distance.x - distance.y) >= band) return;
    (distance.x < distance.y ? horizontal : vertical) = Card::NONE;
}

// The limit counts from the rest position, not from where the layer is now. With rest -15 and
// range 10, a layer at -15 sent right by 30 stops at -5.
double shiftedWithin(double at, int direction, double distance, double rest, double range)
{
    if (direction == Card::NONE) return at;
    if (direction == Card::LEFT || direction == Card::UP) return std::max(rest - range, at - distance);
    return std::min(rest + range, at + distance);
}

}  // namespace

void Card::init()
{
    mover_ = make<MoveTween>();
    cardLayout_ = add(make<engine::Container>());
    picture_ = cardLayout_->add(make<engine::Container>());

    // Beside the picture and not in it, so clearLayout() leaves the button standing.
    funBtn = cardLayout_->add(make<ImageButton>());
    funBtn->styleName("card_funBtn");
    funBtn->visible(false);
    funBtn->onClick = [this] { funCallback(isBig_ ? CardConst::CLOSE_CARD : CardConst::SCALE_CARD); };
    part("funBtn", funBtn);
}

void Card::initRes(const std::string& res, bool isBig, int32_t charType, int32_t quality, int32_t starCnt)
{
    removeEvent();
    opening_.stop();
    // Both calls must come before the fields below change, since releaseArt() finds the old
    // textures by the old name, size and entry. The images go before their textures.
    if (!CardManager::isArtKept()) {  // else the last picture stays until the next is there
        clearLayout();
        releaseArt();
    }
    res_ = res;
    isBig_ = isBig;
    charType_ = charType;
    borderQ_ = SecrConst::getFaceBorderResByQuality(quality);
    curStarCnt_ = starCnt;
    entry_ = Resource::CARDXML.child(res.c_str()).child(size().element);
    if (dimming_) drawBg();

    // Counted even when there is no entry, so that a load still running for the previous card
    // finds its number outdated.
    const int request = ++request_;
    if (!entry_) return loadComplete();
    loadFrame({});  // ahead of the art, so that the two appear together
    CardManager::loadCard(res, isBig, {this, [this, request] {
                                           if (request == request_) loadComplete();
                                       }});
}

void Card::showSecretary(const Value& her, bool isBig)
{
    using namespace SecrConst;
    initRes(her[CARD].text(), isBig, her[SECRTYPE].integer(), her[QUALITY].integer(), her[STAR].integer());
}

// A big framed card answers later, from openUnseen(). Every other one answers at once; a big card
// without a frame then prepares its textures while it waits. Clearing comes first because
// initRes() may have left the old picture up.
void Card::loadComplete()
{
    clearLayout();
    if (!entry_ || !CardManager::existCard(res_, isBig_)) return answer();
    readLayers();
    configUI();
    if (isBig_ && frame_) return openUnseen();
    if (isBig_) openAhead(0);
    answer();
}

void Card::answer()
{
    funBtn->x(size().frame.width - funBtn->width());
    funBtn->visible(isBig_ && draws(CardConst::BORDER_LAYOUT));
    onLoadCompleteCallback();
}

void Card::readLayers()
{
    const std::vector<Xml> rows = entry_.children("layout");
    // Counting down from 7 to 1 puts the rearmost layer first in layers_, the order in which
    // configUI() adds them. The border is left out because its texture depends on the quality and
    // comes through requestFrame().
    for (int number = CardConst::CARD_LAYOUT_NUM; number > 0; --number) {
        const auto row = std::ranges::find(rows, number, [](const Xml& one) { return cardNumber(one["id"]); });
        if (row == rows.end() || number == CardConst::BORDER_LAYOUT || !draws(number)) continue;
        const auto texture = Resource::getTexture(layerTexture(res_, size(), number));
        auto image = make<engine::Image>(texture);
        image->pivotX(-texture->origin.x);
        image->pivotY(-texture->origin.y);
        image->name("laout" + toText(number));
        layers_.push_back({.number = number,
                           .image = image,
                           .range = {cardNumber((*row)["rh"]), cardNumber((*row)["rv"])},
                           .dragFactor = {dragFactorOf((*row)["sx"]), dragFactorOf((*row)["sy"])},
                           .rest = {-size().overhang, -size().overhang}});
    }
}

// Reading and opening all textures of a large card takes longer than a frame. So it shows two frames later, and in the one
// between its largest go to the GPU. It answers when it shows: its owner then hides what it covers.
void Card::openUnseen()
{
    const auto openLargest = [=, this] {
        if (!layers_.empty()) layers_.front().image->texture()->prepare();
        // The frame loads separately and may not have its texture yet.
        if (frame_->texture()) frame_->texture()->prepare();
        opening_.once(NEXT_FRAME, {this, [this] {
                                       picture_->visible(true);
                                       answer();
                                   }});
    };
    // If another card interrupts the wait, clearLayout() stops the timer and makes the picture
    // visible again.
    picture_->visible(false);
    opening_.once(NEXT_FRAME, {this, openLargest});
}

// A story's people wait behind the scenes, and several may step out at once: a layer in each frame until then.
void Card::openAhead(size_t layer)
{
    if (layer == layers_.size()) return;
    // clearLayout() stops this timer, so the index cannot outlive the layers it counts.
    opening_.once(NEXT_FRAME, {this, [this, layer] {
                                   layers_[layer].image->texture()->prepare();
                                   openAhead(layer + 1);
                               }});
}

void Card::configUI()
{
    auto* framed = picture_->add(make<engine::Container>());
    // Clipping takes a pointer, which stays valid because both sizes are constants of the whole
    // program.
    framed->clip(&size().frame);
    for (const Layer& layer : layers_) {
        const bool isOutside = layer.number == CardConst::OUT_LAYOUT;
        (isOutside ? picture_.get() : framed)->add(layer.image);
        layer.image->place(layer.rest.x, layer.rest.y);
        layer.image->touchable(!isOutside);  // it overlaps the card's neighbours
    }
    // Added after the clipped layers to cover their edges. The outermost layer is a child of
    // picture_ itself and so lies above the frame. frame_ must be set before requestFrame(), whose
    // answer is dropped without it.
    frame_ = framed->add(make<engine::Image>());
    requestFrame();

    stars_ = make<Stars>();
    stars_->build(STARS_OF_A_CARD, entry_.child("star")["res"], "", true, size().starGap);
    stars_->num(curStarCnt_);
    addOverlay(stars_, "star", size().stars);
    addOverlay(make<engine::Image>(Resource::getTexture(entry_.child("name")["res"])), "name", size().name);
    const std::string type = fmt::format("char_type_{}_{}", size().mark, charType_);
    addOverlay(make<engine::Image>(Resource::getTexture(type)), "chartype", size().type);
}

// The entry decides whether the overlay appears at all: without the element nothing is added. Its
// offsets count from the place for this size, so a small card's name at 52 with an offsetX of 4
// stands at 56.
void Card::addOverlay(const Ref<engine::DisplayObject>& overlay, const char* element, Point place)
{
    const Xml offsets = entry_.child(element);
    if (!offsets) return;
    overlay->place(place.x + cardNumber(offsets["offsetX"]), place.y + cardNumber(offsets["offsetY"]));
    picture_->add(overlay);
}

// Without a border in the entry, or on a card that draws none, nothing is loaded and the callback
// does not run.
void Card::loadFrame(Callback<void(const Ref<engine::Texture>&)> loaded)
{
    const std::string prefix = entry_.child("border")["res"];
    if (prefix.empty() || !draws(CardConst::BORDER_LAYOUT)) return;
    Resource::getUriTexture(URLConst::getCardBorder(prefix + toText(borderQ_)), std::move(loaded));
}

void Card::requestFrame()
{
    const auto show = [this, request = request_, tier = borderQ_](const Ref<engine::Texture>& texture) {
        // The texture may arrive after another initRes(), after a further change of quality, or
        // when the picture has been cleared; in each case it no longer belongs here.
        if (request != request_ || tier != borderQ_ || !frame_) return;
        frame_->texture(texture);
        frame_->fitTexture();
    };
    loadFrame({this, show});
}

// Before the picture is built the new tier is only remembered, and configUI() asks for its frame.
void Card::updateQuality(int32_t quality)
{
    borderQ_ = SecrConst::getFaceBorderResByQuality(quality);
    requestFrame();
}

// Kept as well for the stars that configUI() builds later.
void Card::updateStarNum(int32_t stars)
{
    curStarCnt_ = stars;
    if (stars_) stars_->num(stars);
}

// Once dimmed, the card stays so: initRes() calls this again to centre the picture for its new
// size. In a window 768 wide, a big card of 640 starts at 64.
void Card::drawBg()
{
    if (!dimming_) {
        dimming_ = make<engine::Quad>(Global::WIN_WIDTH, Global::WIN_HEIGHT, 0x000000);
        dimming_->alpha(0.3);
        addAt(dimming_, 0);
    }
    cardLayout_->place(toInt(Global::WIN_WIDTH - size().frame.width) >> 1, toInt(Global::WIN_HEIGHT - size().frame.height) >> 1);
}

// Before the first initRes() no size is chosen yet, so the container's own measure counts.
double Card::width() const { return request_ > 0 ? size().frame.width * scaleX() : Container::width(); }
double Card::height() const { return request_ > 0 ? size().frame.height * scaleY() : Container::height(); }

void Card::visible(bool value)
{
    // Showing the card again does not make it live; that takes another registerEvent().
    if (!value) removeEvent();
    Container::visible(value);
}

void Card::clearLayout()
{
    opening_.stop();
    picture_->visible(true);
    picture_->removeAll(true);
    layers_.clear();
    frame_ = nullptr;
    stars_ = nullptr;
}

void Card::releaseArt()
{
    if (!entry_ || CardManager::isArtKept()) return;
    for (int layer = 1; layer <= CardConst::CARD_LAYOUT_NUM; ++layer) Resource::removeAtf(layerTexture(res_, size(), layer));
    Resource::removeAtf(entry_.child("name")["res"]);
    CardManager::removeCard(res_, isBig_);
}

void Card::destroy()
{
    if (destroyed()) return;
    removeEvent();
    clearLayout();
    releaseArt();
    funCallback = nullptr;
    onLoadCompleteCallback = nullptr;
    Container::destroy();
}

void Card::registerEvent()
{
    mover_->start();
    initAcc();
    onTouch().add({this, &Card::touchHandler});
}

void Card::removeEvent()
{
    mover_->clear();
    AccelerometerMove::removeEvent();
    onTouch().remove({this, &Card::touchHandler});
    // Left true, it would keep the tilt from moving the layers after the next registerEvent().
    isDown_ = false;
}

void Card::touchHandler(engine::TouchEvent& touch)
{
    if (touch.phase == engine::TouchPhase::moved) return drag(touch.stage);
    // Any phase but a beginning, a cancelled touch too, lifts the finger. Directions start anew
    // with each press.
    isDown_ = touch.phase == engine::TouchPhase::began;
    anchor_ = touch.stage;
    hdir_ = vdir_ = NONE;
}

// Each axis has its own anchor, which follows only once its threshold is passed, so slow moves add
// up. From (100, 100) to (88, 104), x has gone 12 and turns left, while y has gone 4 of the 10 it
// needs and keeps its anchor. A factor of 0.5 then shifts a layer 6 to the left.
void Card::drag(Point finger)
{
    if (!isDown_) return;
    const Point distance{std::abs(finger.x - anchor_.x), std::abs(finger.y - anchor_.y)};
    if (distance.x >= CardConst::TOUCH_MOVEDIST_X) {
        hdir_ = finger.x < anchor_.x ? LEFT : RIGHT;
        anchor_.x = finger.x;
    }
    if (distance.y >= CardConst::TOUCH_MOVEDIST_Y) {
        vdir_ = finger.y < anchor_.y ? UP : DOWN;
        anchor_.y = finger.y;
    }
    preferOneAxis(hdir_, vdir_, distance, CardConst::TOUCH_HV_Prior_DIST);
    for (const auto& [number, image, range, factor, rest] : layers_)
        image->place(shiftedWithin(image->x(), hdir_, distance.x * factor.x, rest.x, range.x),
                     shiftedWithin(image->y(), vdir_, distance.y * factor.y, rest.y, range.y));
}

// A finger on the card takes precedence over the tilt. The distance serves as a share of the
// range, capped at 1: at 0.5 and a range of 8, the target lies 4 from the present place, and the
// mover glides there.
void Card::updateAccDir(int horizontal, int vertical, int, double distanceX, double distanceY, double)
{
    if (isDown_ || (horizontal == NONE && vertical == NONE)) return;
    preferOneAxis(horizontal, vertical, {distanceX, distanceY}, CardConst::ACC_HV_Prior_DIST);
    for (const auto& [number, image, range, factor, rest] : layers_)
        mover_->add(image.get(), shiftedWithin(image->x(), horizontal, range.x * std::min(1.0, distanceX), rest.x, range.x),
                    shiftedWithin(image->y(), vertical, range.y * std::min(1.0, distanceY), rest.y, range.y), TILT_SPEED,
                    TILT_ADD_SPEED);
}

Ref<engine::DisplayObject> BodyCard::forTimeline(const std::string& res, Callback<void()> loaded)
{
    auto card = make<BodyCard>();
    // Set before initRes(), which may already answer inside the call; the callback can therefore
    // run before the caller has the card.
    card->onLoadCompleteCallback = std::move(loaded);
    card->initRes(res, false);
    return card;
}

// Leaves frame_ empty, which keeps a big one out of openUnseen() in loadComplete().
void BodyCard::configUI()
{
    for (const Layer& layer : layers_) picture_->add(layer.image);
}
