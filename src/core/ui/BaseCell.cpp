/*
 * Sets a cell up in fixed order, then sends each row to fill(), or to clear() when it is none.
 */
#include "core/ui/BaseCell.h"

void BaseCell::init()
{
    Group::init();
    styleName(layout_);
    bind();
    configUI();
}

void BaseCell::data(Value row)
{
    data_ = std::move(row);
    if (data_.isNone())
        clear();
    else
        fill(data_);
}
