#include "core/figure/CardManager.h"

#include "core/load/PackLoader.h"
#include "core/res/DecodeUtil.h"
#include "core/res/URLConst.h"
#include "engine/base/Timer.h"

namespace {

using CardKey = std::pair<std::string, bool>;  // who, and whether large

struct CardArt {
    bool card = false;
    Ref<engine::Texture> name;
};

auto& cardArt = *new std::map<CardKey, CardArt>;  // never freed: at exit the GPU may be gone before it
std::map<std::string, CardKey> cardOfFile;

void openCard(FileItem& file)
{
    CardArt& art = cardArt[cardOfFile.at(file.realUrl)];
    if (file.fileName.find("name_") != std::string::npos) {
        art.name = DecodeUtil::decodeData(file);
        if (!art.name) file.refuse("no texture");
        return;
    }
    art.card = true;
    if (file.fileExt == "amf3" && !DecodeUtil::decodeAfm3(file.bytes)) file.refuse("a damaged pack");
}

// It comes from the server and becomes part of a path.
bool isCardId(const std::string& res)
{
    return !res.empty() && std::ranges::all_of(res, [](unsigned char c) { return std::isalnum(c) || c == '_' || c == '-'; });
}

// Passes on the last of so many calls.
Callback<void()> lastOf(size_t calls, Callback<void()> ready)
{
    return [left = calls, ready]() mutable {
        if (--left == 0) ready();
    };
}

}  // namespace

void CardManager::loadCard(const std::vector<std::string>& cardList, const std::string& res, bool isBig, Callback<void()> ready)
{
    static PackLoader& packs = *new PackLoader(openCard);
    if (existCard(res, isBig) || cardList.empty()) return ready();
    // Unpacking large art takes a good part of a frame, and so does its first drawing.
    if (isBig) ready = [ready] { engine::later(ready); };
    const Callback<void()> loaded = lastOf(cardList.size(), std::move(ready));
    for (const std::string& url : cardList) {
        cardOfFile[url] = {res, isBig};
        packs.load(url, loaded);
    }
}

void CardManager::loadCard(const std::string& res, bool isBig, Callback<void()> ready)
{
    if (!isCardId(res)) return ready();
    loadCard(URLConst::getCardList(res, isBig), res, isBig, std::move(ready));
}

// One after the other: large ones get a frame each.
void CardManager::loadCards(const std::vector<std::string>& cards, bool isBig, Callback<void()> ready)
{
    if (cards.empty()) return ready();
    loadCard(cards.front(), isBig, [=] { loadCards({cards.begin() + 1, cards.end()}, isBig, ready); });
}

bool CardManager::existCard(const std::string& res, bool isBig) { return cardArt[{res, isBig}].card; }
Ref<engine::Texture> CardManager::nameImage(const std::string& res, bool isBig) { return cardArt[{res, isBig}].name; }

void CardManager::removeCard(const std::string& res, bool isBig)
{
    if (!isArtKept()) cardArt.erase({res, isBig});
}
