#pragma once
#include "core/names.h"
#include "engine/display/shapes.h"

class Text;

// Display objects that stand where they belong. All but images let touches through.
namespace Tools {

Ref<engine::Image> getImage(const std::string& texture, double x, double y);  // null without a name
Ref<Text> getText(double x, double y, const std::string& style = "");         // "": that of texts without a layout

// Three slices of which the first two have these sizes.
Ref<engine::NineSlice> getScale3Image(const std::string& texture, double first, double second, double x = 0, double y = 0,
                                      std::string_view direction = "horizontal");
Ref<engine::Quad> getQuad(double width, double height, uint32_t color = 0, double x = 0, double y = 0, double alpha = 1,
                          bool centred = false);  // centred: turns about its middle
Ref<engine::Image> getCircle(int32_t radius, uint32_t color = 0);
Ref<engine::Image> getRoundRect(int32_t width, int32_t height, int32_t corner = 22, uint32_t color = 0);

Value clone(const Value& value);                                  // with copies of its lists and maps, which a plain copy shares
inline bool isNull(const Value& value) { return !value.flag(); }  // none, false, 0, not-a-number or ""

}  // namespace Tools
