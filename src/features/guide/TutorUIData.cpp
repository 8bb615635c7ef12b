/*
 * Reads one XML element of a tutorial step into typed fields; all attributes are read, whatever
 * the element's type.
 */
#include "features/guide/TutorUIData.h"

TutorUIData::TutorUIData(const Xml& element) : xml(element)
{
    const auto integer = [&](const char* name) { return engine::textToInt(xml[name]); };
    type = xml.name();
    fadein = xml["fadein"];
    res = xml["res"];
    dir = xml["dir"];
    parent = xml["parent"];
    offsetX = integer("offsetX");
    offsetY = integer("offsetY");
    shape = xml["type"];
    // Only a missing or empty alpha falls back to 0.6; a written "0" is converted as it stands.
    alpha = xml["alpha"].empty() ? 0.6 : toNumber(xml["alpha"]);
    x = integer("x");
    y = integer("y");
    w = integer("w");
    h = integer("h");
    rad = integer("rad");
    r = integer("r");
    color = uint32_t(integer("color"));
    autoLayout = xml["autolayout"] == "true";
}
