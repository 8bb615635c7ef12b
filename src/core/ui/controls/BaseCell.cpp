/*
 * Builds a list row, layout first, then bind(), then handlers, and runs clear() before its parts
 * are destroyed.
 */
#include "core/ui/controls/BaseCell.h"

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
    fill(data_);
}

void BaseCell::destroy()
{
    const Ref<BaseCell> alive(this);
    if (!destroyed()) guard("row", [this] { clear(); });
    Group::destroy();
}
