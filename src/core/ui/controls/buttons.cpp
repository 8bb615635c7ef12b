/*
 * Implements press, toggle and click once in the base class, and leaves the pictures to the
 * subclasses through show(). A touch changes the look at once by calling show(), while changed
 * properties wait for draw, which puts back the resting look just when a skin, the state or the
 * selection is stale. Both ways end in restingLook(), so a toggle must be flipped before it is
 * asked. Pictures are made on the first draw, and show() does nothing before that.
 */
#include "core/ui/controls/buttons.h"

#include "core/res/URLConst.h"
#include "core/res/lang.h"
#include "core/res/textures.h"
#include "core/sound/SoundManager.h"
#include "core/ui/controls/attributes.h"

using namespace engine;

namespace {
constexpr unsigned LOOKS = Stale::skin | Stale::state | Stale::selected;  // a new label or size leaves a pressed button pressed
constexpr double LABEL_MARGIN = 6;
}  // namespace

// The pointer names a virtual method, so a subclass that overrides touched() receives the touches
// instead.
BaseButton::BaseButton() { onTouch().add({this, &BaseButton::touched}); }

void BaseButton::styleName(const std::string& path)
{
    Component::styleName(path);
    const Style& style = Resource::getStyle(path);
    // Looks that the new style does not name must not keep the texture of the old one. This
    // bypasses change(), hence the invalidate at the end.
    skins_ = {};
    skin(Look::up, attributes::text(style, "upSkin"));
    skin(Look::down, attributes::text(style, "downSkin"));
    skin(Look::disabled, attributes::text(style, "disabledSkin"));
    skin(Look::selected, attributes::text(style, "seletedSkin"));
    move(style.x, style.y);
    toggle = attributes::flag(style, "toggle");
    selected(attributes::flag(style, "selected"));
    invalidate(Stale::skin);
}

void BaseButton::skin(Look look, const std::string& texture)
{
    if (!texture.empty()) skin(look, Resource::getTexture(texture));
}

Ref<Texture> BaseButton::skin(Look look) const
{
    const Ref<Texture>& texture = skins_[int(look)];
    return texture ? texture : Resource::getTexture("");
}

// Follows one press from began to its end. Leaving the bounds ends it without a click, and as
// pressed_ is then false, coming back and lifting inside does nothing.
void BaseButton::touched(TouchEvent& touch)
{
    if (!enabled()) return;
    if (touch.phase == TouchPhase::began) {
        pressed_ = true;
        if (!toggle && !staysDisabled()) show(Look::down);
        return;
    }
    if (!pressed_) return;
    if (touch.phase == TouchPhase::moved) {
        // In stage coordinates, like touch.stage. The edges count as inside.
        const Rect bounds = boundsIn(nullptr);
        const Point at = touch.stage;
        bool inside = at.x >= bounds.x && at.y >= bounds.y && at.x <= bounds.right() && at.y <= bounds.bottom();
        // A button that stays disabled holds on to its press even outside.
        if (inside || staysDisabled()) return;
    }
    // The finger has left, or lifts. What lifts inside is a click.
    pressed_ = false;
    bool clicked = touch.phase == TouchPhase::ended;
    // Flipped before restingLook() reads it, and before fire(), so that listeners see the new
    // value.
    if (clicked && toggle && !staysDisabled()) selected(!selected_);
    if (!staysDisabled()) show(restingLook());
    if (clicked) fire();
}

// touched() calls this as its last step and uses no member afterwards, as the listener may have
// destroyed the button.
void BaseButton::fire()
{
    Ref<BaseButton> self(this);  // a click may close the panel that holds it
    dispatch(ComponentEvent::TRIGGERED, self);
    onClick(*this);
    SoundManager::playAudio(URLConst::SOUND_BUTTON);
}

void BaseButton::destroy()
{
    onClick = nullptr;
    Component::destroy();
}

void ImageButton::styleName(const std::string& path)
{
    BaseButton::styleName(path);
    const Style& style = Resource::getStyle(path);
    if (style.width > 0) width(style.width);
    if (style.height > 0) height(style.height);
}

void ImageButton::draw()
{
    // The first picture gives the size where none was set. Later skins are stretched to that size,
    // whatever their own.
    if (isInvalid(Stale::skin) && !image_) {
        addAt(image_ = make<Image>(skin(Look::up)), 0);
        if (width() == 0) width(image_->width());
        if (height() == 0) height(image_->height());
    }
    if (!image_) return;
    if (isInvalid(LOOKS)) show(disabled_ ? Look::disabled : restingLook());
    image_->width(width());
    image_->height(height());
}

void ImageButton::show(Look look)
{
    if (image_) image_->texture(skin(look));
}

void Button::styleName(const std::string& path)
{
    BaseButton::styleName(path);
    const Style& style = Resource::getStyle(path);
    const Ref<Texture> up = skin(Look::up);
    // The grid defaults to the whole up texture, and its size then serves as the button's where
    // the style has none.
    scale9Grid = attributes::rect(style, "scale9Grid", {0, 0, up->width(), up->height()});
    width(style.width > 0 ? style.width : scale9Grid.width);
    height(style.height > 0 ? style.height : scale9Grid.height);
    label(Resource::getLang(attributes::text(style, "label")));
    TextStyle letters = font_;
    letters.color = attributes::color(style, "fontColor", 0x837963);
    letters.size = attributes::number(style, "fontSize", 25);
    letters.font = attributes::text(style, "fontName", letters.font);
    letters.bold = attributes::flag(style, "bold");
    font(letters);
    const double atRest = attributes::number(style, "labelY");
    offsets({.up = atRest, .down = attributes::number(style, "labelDownY"), .disabled = atRest});
}

void Button::draw()
{
    // Done once, for a button that was built without a style too: grid and size are filled in from
    // the up texture just where they are still empty.
    if (!background_) {
        const Ref<Texture> up = skin(Look::up);
        if (scale9Grid.empty()) scale9Grid = {0, 0, up->width(), up->height()};
        if (width() == 0) width(scale9Grid.width);
        if (height() == 0) height(scale9Grid.height);
        addAt(background_ = make<NineSlice>(up, scale9Grid), 0);
    }
    // The label comes before placeLabel, which needs its measured width and height.
    if (isInvalid(Stale::text)) refreshLabel();
    // The margin counts on both sides: a button of 100 leaves 88 for the letters.
    if (field_) field_->room(width() - 2 * LABEL_MARGIN, 0);
    background_->width(width());
    background_->height(height());
    if (isInvalid(LOOKS)) show(restingLook());
    // Placed again after show(), which does not know the offset for disabled and is skipped when
    // only the text or size changed.
    placeLabel(!enabled() ? offsets_.disabled : selected() ? offsets_.down : offsets_.up);
}

void Button::show(Look look)
{
    if (!background_) return;
    background_->slices(skin(look), scale9Grid);
    placeLabel(look == Look::up ? offsets_.up : offsets_.down);
}

void Button::refreshLabel()
{
    if (label_.empty()) {
        if (field_) std::exchange(field_, nullptr)->destroy();
        return;
    }
    if (!field_) {
        add(field_ = make<TextField>(width(), height()));
        field_->touchable(false);
        field_->autoSize(AutoSize::horizontal);
    }
    // A copy, so that font() still returns what was set.
    TextStyle centred = font_;
    centred.align = centred.valign = "center";
    centred.wordWrap = false;
    field_->style(centred);
    field_->text(label_);
}

void Button::placeLabel(double offset)
{
    if (!field_) return;
    // Halving by a shift keeps whole pixels and rounds down: 100 wide with a label of 61 gives 39
    // >> 1 = 19, and with one of 105 it gives -5 >> 1 = -3.
    field_->x(toInt(width() - field_->width()) >> 1);
    field_->y((toInt(height() - field_->height()) >> 1) + offset);
}
