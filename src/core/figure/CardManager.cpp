#include "core/figure/CardManager.h"

#include <set>

#include "core/load/PackLoader.h"
#include "core/res/DecodeUtil.h"
#include "core/res/URLConst.h"

namespace {

std::set<std::string> opened;  // packs, by their place

std::string packOf(const std::string& res, bool isBig) { return URLConst::getCardList(res, isBig).front(); }

void openCard(FileItem& file)
{
    DecodeUtil::decodeAfm3(file.bytes);
    opened.insert(file.realUrl);
}

}  // namespace

void CardManager::loadCard(const std::string& res, bool isBig, Callback<void()> ready)
{
    static PackLoader& packs = *new PackLoader(openCard);
    if (existCard(res, isBig)) return ready();
    packs.load(packOf(res, isBig), std::move(ready));
}

void CardManager::loadCards(const std::vector<std::string>& cards, bool isBig, Callback<void()> ready)
{
    auto left = std::make_shared<size_t>(cards.size() + 1);
    auto loaded = [left, ready] {
        if (--*left == 0) ready();
    };
    for (const std::string& card : cards) loadCard(card, isBig, loaded);
    loaded();
}

bool CardManager::existCard(const std::string& res, bool isBig) { return opened.contains(packOf(res, isBig)); }

void CardManager::removeCard(const std::string& res, bool isBig)
{
    if (keepsArt && !keepsArt()) opened.erase(packOf(res, isBig));
}
