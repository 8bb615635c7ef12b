/*
 * Moves one line of HTML leftwards through a bar a little wider than the screen. addText()
 * flattens the line, puts it just beyond the right end and lays touch areas over its links. Each
 * moveText() then shifts it and tells whether some of it is still to come.
 */
#include "features/chat/BroadCastPanel.h"

#include "core/sys/Global.h"
#include "core/utils/StringUtils.h"
#include "engine/system/device.h"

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
    // The link areas are children of the text, so they travel with it.
    text_->add(links_ = make<engine::Container>());
}

void BroadCastPanel::addText(const std::string& html)
{
    std::string line = html;  // the bar has room for one, and a second would never be seen
    for (const char* lineBreak : {"<br>", "<BR>", "<br/>", "<BR/>", "<br />", "\r", "\n"})
        line = StringUtils::repace(std::move(line), lineBreak, " ");
    // Without a tag rfind() gives npos, and npos + 1 wraps to 0, so the closing tag goes to the
    // front.
    line.insert(line.rfind('>') + 1, "</A>");  // no link runs on behind the last tag
    text_->text(line);
    text_->move(width() + 5, (height() - text_->textBounds().height) / 2);
    links_->removeAll(true);
    const engine::TextField& field = *text_->textField();
    links_->x(field.x());
    links_->y(field.y());
    for (const engine::Link& link : field.links()) {
        if (link.href.empty()) continue;
        for (const Rect& place : link.places) addLink(link.href, place);
    }
}

void BroadCastPanel::addLink(const std::string& address, const Rect& place)
{
    auto quad = make<engine::Quad>(place.width, place.height, 0x000000);
    quad->alpha(0.001);  // unseen, but touchable
    auto area = make<Component>();
    area->name("link");
    area->move(place.x, place.y);
    area->width(place.width);
    area->height(place.height);
    area->add(quad);
    area->onTap([address] { engine::device::openLink(address); });
    links_->add(area);
}

bool BroadCastPanel::moveText(int32_t points)
{
    text_->x(text_->x() - points);
    // A text 300 wide at -290 reaches -300 after 10 points; the sum is 0, and the answer is false.
    return text_->x() + text_->width() > 0;
}
