#pragma once
#include <utility>

#include "core/names.h"

// What panels and cells do to several of their parts, or to one that comes and goes.

template <class... Refs> void setVisible(bool shown, const Refs&... parts) { (parts->visible(shown), ...); }

// A record for each proxy of a fixed row. Places that are left over are hidden, records that are left over are not shown.
template <class Proxies, class Records> void showEach(const Proxies& places, const Records& records)
{
    for (size_t i = 0; i < places.size(); ++i) {
        places[i]->targetGroup->visible(i < records.size());
        if (i < records.size()) places[i]->setData(records[i]);
    }
}

// Destroys what it holds, if anything, and empties it.
template <class Kind> void discard(Ref<Kind>& object)
{
    if (object) std::exchange(object, nullptr)->destroy();
}
