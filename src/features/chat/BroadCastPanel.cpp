#include "features/chat/BroadCastPanel.h"

#include <optional>

#include "core/sys/Global.h"
#include "engine/base/text16.h"
#include "engine/system/device.h"

namespace {

// What stands in quotes behind `name`, which ends with "=".
std::optional<std::string> quotedAfter(std::string_view tag, std::string_view name)
{
    constexpr std::string_view quotes = "'\"";
    const size_t at = tag.find(name);
    if (at == tag.npos) return {};
    const std::string_view rest = tag.substr(at + name.size());
    const size_t end = rest.find_first_of(quotes, 1);
    if (rest.find_first_of(quotes) != 0 || end == rest.npos) return {};
    return std::string(rest.substr(1, end - 1));
}

}  // namespace

std::vector<LinkHotArea> linkAreas(std::string_view html, int32_t size)
{
    std::vector<LinkHotArea> areas;
    std::string link;
    double x = 0, letter = size;
    for (size_t open; (open = html.find('<')) != html.npos;) {
        const double width = double(engine::text16::length(html.substr(0, open))) * letter;
        if (open > 0 && !link.empty()) areas.push_back({std::exchange(link, ""), {x, 0, width, letter + 8}});
        x += width;

        const size_t close = html.find('>', open);
        if (close == html.npos) break;
        const std::string_view tag = html.substr(open, close - open);
        html.remove_prefix(close + 1);
        if (tag.starts_with("<FONT")) {
            if (const auto value = quotedAfter(tag, "SIZE=")) letter = toInt(toNumber(*value));
        } else if (tag.starts_with("<A")) {
            link = quotedAfter(tag, "HREF=").value_or(link);
        } else {
            letter = size;
        }
    }
    return areas;
}

void BroadCastPanel::init()
{
    constexpr double overhang = 7;
    Group::init();
    styleName("broad_cast");
    const auto parts = make<BroadCastBaseProxy>(Ref<Group>(this));
    width(Global::WIN_WIDTH + 2 * overhang);
    parts->broadCastM->width(width());
    x(-overhang);

    text_ = parts->notice;
    text_->width(0);
    text_->wordWrap(false);
    text_->validate();
    text_->add(links_ = make<engine::Container>());
}

void BroadCastPanel::addText(const std::string& html)
{
    text_->text(html);
    text_->move(width() + 5, (height() - text_->textBounds().height) / 2);
    links_->removeAll(true);
    for (const LinkHotArea& link : linkAreas(html, text_->size())) {
        auto quad = make<engine::Quad>(link.rect.width, link.rect.height, 0x000000);
        quad->alpha(0.001);
        auto area = make<Component>();
        area->name("link");
        area->move(link.rect.x, link.rect.y);
        area->width(link.rect.width);
        area->height(link.rect.height);
        area->add(quad);
        area->onTap([address = link.data] { engine::device::openLink(address); });
        links_->add(area);
    }
}

bool BroadCastPanel::moveText(int32_t points)
{
    text_->x(text_->x() - points);
    return text_->x() + text_->width() > 0;
}
