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

// An earlier update may have left a file where a folder belongs, or a folder where this is written. They make way.
bool updates::store(const std::string& name, std::span<const uint8_t> bytes)
{
    const engine::Path place(engine::Root::storage, name);
    const auto clear = [](const std::string& way, bool ofFolder) {
        const engine::Path path(engine::Root::storage, way);
        if (mayHold(path) && engine::files::exists(path) && engine::files::isFolder(path) == ofFolder)
            engine::files::remove(path);
    };
    for (size_t slash = 0; (slash = place.name().find('/', slash + 1)) != std::string::npos;)
        clear(place.name().substr(0, slash), false);
    clear(place.name(), true);
    clear(place.name() + engine::files::unfinished, true);
    return engine::files::write(place, bytes);
}

// The version goes last: a start that finds it throws away what is left.
bool updates::purge()
{
    const engine::Path all(engine::Root::storage, "assets");
    for (const std::string& name : engine::files::list(all))
        if ((all / name).name() != URLConst::getLocalConfig()) engine::files::remove(all / name);
    return engine::files::remove(all);
}

// The copy goes last: a start that is cut short before that finds it again.
void updates::drop(const std::string& name)
{
    for (const std::string& file : {URLConst::getLocalConfig(), URLConst::getLocalModifiedConfig(), name})
        engine::files::remove({engine::Root::storage, file});
}
