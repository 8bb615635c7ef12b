/*
 * Changes a dialog's height at a horizontal line by walking down through the groups that the line
 * crosses.
 */
#include "core/ui/panels/stretch.h"

#include <algorithm>
#include <cmath>

#include "core/ui/controls/List.h"

namespace {

void stretchPart(Component& part, double line, double by)
{
    part.height(part.height() + by);
    if (!dynamic_cast<Group*>(&part)) return;
    for (size_t i = 0; i < part.childCount(); ++i) {
        auto* child = dynamic_cast<Component*>(part.child(i));
        if (!child) continue;
        if (child->y() >= line)
            child->y(child->y() + by);
        else if (child->y() + child->height() > line)
            stretchPart(*child, line - child->y(), by);
    }
}

}  // namespace

void stretchAt(Group& dialog, double line, double by)
{
    stretchPart(dialog, line, by);
    if (dialog.pivotY() != 0) dialog.pivotY(dialog.height() / 2);
}

void stretchToRows(Group& dialog, List& list, double pitch, double mostRows)
{
    // With a pitch of 80 and mostRows 3.5, no rows give 80, two give 160 and ten give 280.
    // mostRows must not be below 1, or the clamp has no valid range.
    stretchTo(dialog, list, std::round(std::clamp(double(list.dataProvider().size()), 1.0, mostRows) * pitch));
}
