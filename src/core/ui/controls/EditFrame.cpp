/*
 * Draws a component's edit frame from five quads, a sheet and four bars, which are made once and
 * then resized.
 */
#include "core/ui/controls/EditFrame.h"

#include "engine/display/shapes.h"

void EditFrame::refresh(Component& component, Ref<engine::DisplayObject>& frame, int border)
{
    // Without a border nothing is made, but a frame that exists goes on, to be hidden below.
    if (!frame && border <= 0) return;
    constexpr uint32_t grey = 0x999999;
    const double width = std::max(1.0, component.width()), height = std::max(1.0, component.height());
    auto* sides = dynamic_cast<engine::Container*>(frame.get());
    if (!sides) {
        auto made = make<engine::Container>();
        for (int i = 0; i < 5; ++i) made->add(make<engine::Quad>(1, 1, grey));
        made->child(size_t(0))->alpha(0.1);  // the sheet
        made->touchable(false);
        component.addAt(made, 0);
        frame = made;
        sides = made.get();
    }
    auto side = [&](size_t index, double x, double y, double w, double h) {
        auto* quad = static_cast<engine::Quad*>(sides->child(index));
        quad->size(w, h);
        quad->place(x, y);
    };
    // At 100 by 40 the sheet is 96 by 36, and the side bars run from 2 to 38, between the top and
    // bottom bars.
    side(0, 2, 2, width - 4, height - 4);
    side(1, 0, 0, width, 2);
    side(2, 0, height - 2, width, 2);
    side(3, 0, 2, 2, height - 4);
    side(4, width - 2, 2, 2, height - 4);
    frame->alpha(border > 0 ? 1 : 0.01);
}
