/*
 * Builds stage elements from XML and reads the property strings of actions. build() picks the
 * class by tag name, sets the shared attributes through makePlaced() and then those of the kind.
 * prepare() splits a string into items: those in transformKeys get a start value at once and an
 * end value in the answer, for the caller to jump or tween to, while other keys take effect right
 * away in setPlainKey().
 */
#include "features/story/storyElements.h"

#include "core/figure/SkeletonSprite.h"
#include "core/ui/controls/images.h"
#include "core/utils/FilterUtils.h"
#include "core/utils/StringUtils.h"
#include "features/story/ChatMsg.h"
#include "widgets/Card.h"

namespace {

using engine::DisplayObject;

struct ShortName {
    const char *key, *property;
};
constexpr ShortName commonAttributes[] = {{"px", "pivotX"}, {"py", "pivotY"},  {"x", "x"},       {"y", "y"},
                                          {"w", "width"},   {"h", "height"},   {"sx", "scaleX"}, {"sy", "scaleY"},
                                          {"a", "alpha"},   {"alpha", "alpha"}};
constexpr ShortName transformKeys[] = {{"x", "x"},       {"y", "y"},       {"w", "width"}, {"h", "height"},
                                       {"sx", "scaleX"}, {"sy", "scaleY"}, {"a", "alpha"}, {"r", "rotation"}};

void setNumber(DisplayObject& element, const char* property, const std::string& text)
{
    // A missing, unreadable or infinite value leaves the property as it is.
    if (const double number = toNumber(text); !text.empty() && std::isfinite(number)) element.property(property, number);
}

template <class Kind> Ref<Kind> makePlaced(const Xml& xml)
{
    auto element = make<Kind>();
    element->name("story_" + xml.name());
    // The order of the table counts: when both "a" and "alpha" are given, "alpha" is set later and
    // wins.
    for (const auto& [key, property] : commonAttributes) setNumber(*element, property, xml[key]);
    return element;
}

void setBubbleKey(ChatMsg& bubble, std::string_view key, const std::string& value)
{
    if (key == "dur") bubble.dur = toNumber(value);
    if (key == "color") bubble.color(uint32_t(engine::textToInt(value)));
    // Zero and below are passed over, so the bubble keeps the size it has.
    if (key == "size" && engine::textToInt(value) > 0) bubble.size(engine::textToInt(value));
    if (key == "bg") bubble.bg(value);
}

void setColorFilter(DisplayObject& element, const std::string& value)
{
    // Colons part the numbers, since prepare() has already split the string at commas:
    // "[10:20:30]" gives three. The test against npos is needed because a lone "[" would pass open
    // < close.
    const size_t open = value.find('['), close = value.rfind(']');
    std::vector<double> numbers;
    if (open < close && close != std::string::npos)
        for (const std::string& part : StringUtils::split(value.substr(open + 1, close - open - 1), ':'))
            if (std::isfinite(toNumber(part))) numbers.push_back(toNumber(part));
    // Fewer than three numbers, or zeros for the first three, take the filter off; a fourth number
    // is ignored.
    if (numbers.size() < 3 || (numbers[0] == 0 && numbers[1] == 0 && numbers[2] == 0)) return element.filter(nullptr);
    ColorUtil::setFilter(&element, numbers[0], numbers[1], numbers[2]);
}

void setPlainKey(DisplayObject& element, std::string_view key, const std::string& value)
{
    // "z" is a place among the siblings, held within their range: with 6 children 255 becomes 5,
    // and -3 becomes 0. An element without a parent has no siblings to be ordered among.
    if (engine::Container* scene = element.parent(); scene && key == "z")
        scene->index(&element, std::min(size_t(std::max(0, engine::textToInt(value))), scene->childCount() - 1));
    if (key == "px") setNumber(element, "pivotX", value);
    if (key == "py") setNumber(element, "pivotY", value);
    if (key == "gray") ColorUtil::setBWFilter(&element, toNumber(value) == 1);
    if (key == "filter") setColorFilter(element, value);
    if (auto* bubble = dynamic_cast<ChatMsg*>(&element)) setBubbleKey(*bubble, key, value);
    if (auto* image = dynamic_cast<SkinImage*>(&element); image && key == "bg") image->bg(value);
    if (auto* effect = dynamic_cast<SkeletonSprite*>(&element)) {
        // Only "false" turns these off, so a bare "loop" turns it on; in build() looping takes an
        // explicit "true".
        if (key == "loop") effect->loop = value != "false";
        if (key == "autoclear") effect->autoClear = value != "false";
    }
}

}  // namespace

Ref<DisplayObject> StoryElement::build(const Xml& xml)
{
    const std::string kind = xml.name();
    if (kind == "image") {
        auto image = makePlaced<SkinImage>(xml);
        image->bg(xml["bg"].empty() ? xml["res"] : xml["bg"]);
        setNumber(*image, "width", xml["w"]);  // the texture has brought its own size
        setNumber(*image, "height", xml["h"]);
        return image;
    }
    if (kind == "card") {
        auto card = makePlaced<BodyCard>(xml);
        card->initRes(xml["res"], xml["zoom"] == "2");
        return card;
    }
    if (kind == "eff") {
        auto effect = makePlaced<SkeletonSprite>(xml);
        // When the attributes are absent, looping is off and autoclear is on.
        effect->initRes(xml["res"], {}, xml["loop"] == "true", xml["autoclear"] != "false");
        return effect;
    }
    if (kind != "chatmsg") return {};
    auto bubble = makePlaced<ChatMsg>(xml);
    // Only attributes that are given are passed on, so the bubble's own defaults stay for the
    // rest.
    for (const char* key : {"dur", "bg", "color", "size"})
        if (!xml[key].empty()) setBubbleKey(*bubble, key, xml[key]);
    bubble->scale9Grid(xml["s9"]);
    return bubble;
}

engine::Tween::Targets StoryElement::prepare(DisplayObject& element, std::string_view prop)
{
    engine::Tween::Targets ends;
    for (const std::string& item : StringUtils::split(prop, ',')) {
        const size_t equals = item.find('=');
        const std::string key = item.substr(0, equals), value = equals == std::string::npos ? "" : item.substr(equals + 1);
        const auto moved = std::ranges::find_if(transformKeys, [&](const ShortName& name) { return key == name.key; });
        if (moved == std::end(transformKeys)) {
            setPlainKey(element, key, value);
            continue;
        }
        const size_t colon = value.find(':');
        // "x=0:100" sets x to 0 now and answers 100; "x=100" leaves x where it stands and answers
        // 100; "x=5:" sets it and answers nothing.
        if (colon != std::string::npos) setNumber(element, moved->property, value.substr(0, colon));
        const std::string end = colon == std::string::npos ? value : value.substr(colon + 1);
        if (!end.empty() && std::isfinite(toNumber(end))) ends.emplace_back(moved->property, toNumber(end));
    }
    return ends;
}
