#include "core/load/updates.h"

#include "core/res/URLConst.h"
#include "engine/system/device.h"

bool updates::mayHold(const engine::Path& place)
{
    return place.name().starts_with("assets/") || place.name() == "skellanSDK.xml";
}

bool updates::has(const std::string& name)
{
    if (!engine::device::isMobile()) return false;
    const engine::Path place(engine::Root::storage, name);
    return mayHold(place) && engine::files::exists(place);
}

// The copy goes last: a start that is cut short before that finds it again.
void updates::drop(const std::string& name)
{
    for (const std::string& file : {URLConst::getLocalConfig(), URLConst::getLocalModifiedConfig(), name})
        engine::files::remove({engine::Root::storage, file});
}
