/*
 * Merges requests for one url into a single load, whose end, good or bad, goes through finish().
 */
#include "core/load/PackLoader.h"

#include "core/load/LoadManager.h"
#include "core/log/Log.h"

void PackLoader::load(const std::string& url, Callback<void()> ready)
{
    auto& waiting = waiting_[url];
    waiting.push_back(std::move(ready));
    if (waiting.size() > 1) return;
    LoadManager::Instance().loadFile(
        url, [this, url](FileItem& file) { finish(url, &file); }, {},
        [this, url](FileItem&) {
            Log::debug(url + "加载失败");
            finish(url, nullptr);
        });
}

void PackLoader::finish(const std::string& url, FileItem* file)
{
    if (file) guard("open pack", [&] { open_(*file); });
    if (file && !file->refusal.empty()) return;  // the packaged one comes, or the failure
    // The list leaves the map before anyone is called, so a callback that asks for the same url
    // again starts a new load.
    auto waiting = std::move(waiting_[url]);
    waiting_.erase(url);
    for (auto& ready : waiting) guard("pack", [&] { ready(); });
}
