// The files that the start reads: settings, the server list, the list of updates. The first byte chooses which one the
// rest is. Nothing here leads to the network: every address is a file in a folder of this program.
#include <unistd.h>

#include <cstdlib>
#include <filesystem>

#include "core/res/Resource.h"
#include "core/res/URLConst.h"
#include "engine/base/Loop.h"
#include "engine/io/Files.h"
#include "features/boot/ResourceUpdateManager.h"
#include "features/platform/Analytics.h"

namespace fs = std::filesystem;
using namespace engine;
using Resource::settings;

namespace {

const fs::path& folder()
{
    static const fs::path made = [] {
        const fs::path path = fs::temp_directory_path() / ("boot" + std::to_string(getpid()));
        fs::create_directories(path / "app");
        fs::create_directories(path / "storage");
        files::setRoots(path / "app", path / "storage");
        files::write({Root::app, "assets/config/modified.xml"}, asBytes("<files/>"));
        files::write({Root::app, "newest/a"}, asBytes("a"));
        Analytics::choose();  // or it would keep every report
        std::atexit([] { fs::remove_all(folder()); });
        return path;
    }();
    return made;
}

void readUpdates(std::span<const uint8_t> list)
{
    static auto& bar = *new Ref<PreLoadingBar>(make<PreLoadingBar>());
    files::write({Root::app, "newest/modified.xml"}, list);
    settings.MODIFIEDURL = settings.RESOURCEURL = "newest/";
    bool isOver = false;
    auto update = make<ResourceUpdateManager>(bar);
    update->startUpdate([&] { isOver = true; }, {});
    for (int turn = 0; turn < 20 && !isOver; ++turn) Loop::instance().step(0);
    for (const auto& left : fs::directory_iterator(folder()))
        if (left.path().filename() != "app" && left.path().filename() != "storage") std::abort();
    files::remove({Root::storage, "assets"});
}

}  // namespace

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size)
{
    if (size == 0) return 0;
    folder();
    const std::span<const uint8_t> rest(data + 1, size - 1);
    if (*data % 4 == 0) {
        readUpdates(rest);
        return 0;
    }
    const Xml root = Xml::parse(asText(rest));
    if (!root) return 0;
    switch (*data % 4) {
    case 1:
        Resource::setConfig(root);
        files::listAll({Root::app, URLConst::getTexture()});
        root.child("version").text("1.0.38");
        if (!Xml::parse(root.print())) std::abort();  // what is stored must be read again
        break;
    case 2: Resource::addRegionconfig(root); break;
    case 3:
        Resource::addServerList(root);
        Resource::serverList.clear();
        break;
    }
    ResourceUpdateManager::isNeedDeleteCatchResource();
    ResourceUpdateManager::isNeedUpdateResource();
    return 0;
}
