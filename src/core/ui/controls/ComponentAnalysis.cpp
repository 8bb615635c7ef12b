/*
 * Turns the kind named by a layout element into a new component through a table of factory
 * functions. getComponentByName() leaves it without a style, so that Group can pass on its edit
 * mode first; GetComponent() applies the style at once, and for a group that builds the whole
 * subtree.
 */
#include "core/ui/controls/ComponentAnalysis.h"

#include <map>

#include "core/res/Style.h"
#include "core/ui/controls/Input.h"
#include "core/ui/controls/List.h"
#include "core/ui/controls/ProcessBar.h"
#include "core/ui/controls/ScrollText.h"
#include "core/ui/controls/SkinText.h"
#include "core/ui/controls/TabBar.h"
#include "core/ui/controls/choices.h"
#include "core/ui/controls/images.h"

namespace {

// Gives every kind the same signature, so that plain function pointers fit into one table.
template <class Kind> Ref<Component> makeKind() { return make<Kind>(); }

// A cell's layout is built by the cell itself, so "BaseCell" makes nothing.
const std::map<std::string_view, Ref<Component> (*)()> kinds = {
    {"Button", makeKind<Button>},         {"CheckBox", makeKind<CheckBox>},
    {"Group", makeKind<Group>},           {"ImageButton", makeKind<ImageButton>},
    {"Input", makeKind<Input>},           {"List", makeKind<List>},
    {"ProcessBar", makeKind<ProcessBar>}, {"RadioButton", makeKind<RadioButton>},
    {"ScaleImage", makeKind<ScaleImage>}, {"ScrollText", makeKind<ScrollText>},
    {"SkinImage", makeKind<SkinImage>},   {"SkinText", makeKind<SkinText>},
    {"TabBar", makeKind<TabBar>},         {"Text", makeKind<Text>},
};

}  // namespace

Ref<Component> ComponentAnalysis::getComponentByName(std::string_view kind)
{
    // The name has to match exactly, case included; an unknown one gives an empty reference.
    auto found = kinds.find(kind);
    return found == kinds.end() ? nullptr : found->second();
}

Ref<Component> ComponentAnalysis::GetComponent(const Style& style)
{
    Ref<Component> component = getComponentByName(style.localName);
    if (component) component->styleName(style.styleName);
    return component;
}
