/*
 * Shows one mail as a letter that sizes itself to its text, currencies and items. updateData()
 * keeps a copy of the mail, fills the widgets and then lays them out; the button reads that copy
 * to choose between collecting and plain closing. updateMails() closes the letter once the current
 * list no longer offers its gifts.
 */
#include "features/mail/MailLetterView.h"

#include "core/mvc/registry.h"
#include "core/res/lang.h"
#include "core/res/textures.h"
#include "core/ui/UIConst.h"
#include "core/ui/panels/stretch.h"
#include "features/mail/MailMessage.h"
#include "model/CurrencyConst.h"
#include "widgets/parts.h"

DEFINE_SCREEN(mailLetter, MailLetterView)

void MailLetterView::updateMails(const std::vector<MailInfoData>& mails)
{
    // A letter with nothing to collect stays open whatever the list holds, even when its mail is
    // gone.
    if (!isOpen() || !panel().mail().isCollectable()) return;
    const auto isThere = [this](const MailInfoData& one) { return one.mid == panel().mail().mid && one.isCollectable(); };
    if (std::ranges::none_of(mails, isThere)) close();
}

void MailLetterPanel::configUI()
{
    for (const Ref<Group>& slot :
         {letterMain_letterItem1, letterMain_letterItem2, letterMain_letterItem3, letterMain_letterItem4, letterMain_letterItem5})
        items_.emplace_back(make<ItemProxy>(slot))->tip(true);
    part("items", items_);
    letterMain_btnGet->onClick = {this, &MailLetterPanel::btnClick};
}

void MailLetterPanel::updateData(const MailInfoData& mail)
{
    // The copy comes first, because showMoneys() and arrange() read mailInfo_; arrange() comes
    // last, because it measures the text and uses the scale that showMoneys() sets.
    mailInfo_ = mail;
    letterMain_letterTitle->text(mail.title);
    letterMain_letterText->text(mail.content);
    showMoneys();
    showEach(items_, mail.items);
    letterMain_btnGet->label(getLang(mail.isCollectable() ? "getGoods" : "ok"));
    arrange();
}

void MailLetterPanel::showMoneys()
{
    constexpr double top = 15, height = 40, gap = 20, iconHeight = 30;
    Group& row = *letterMain_letterMoney;
    row.removeAll(true);
    double x = 0;
    for (const RewardSimpleInfoData& money : mailInfo_.moneys) {
        auto icon = make<engine::Image>(Resource::getTexture(CurrencyConst::getCurrencyResByType(money.type, true)));
        icon->scale(iconHeight / icon->height());  // that of a currency without a small one is larger
        icon->place(x, top + (height - iconHeight) / 2);
        row.add(icon);

        auto amount = make<Text>();
        amount->styleName(UIConst::TEXT_STYLE);
        amount->width(0);
        amount->height(height);
        amount->valign("center");
        amount->color(0xFFFFFF);
        amount->text("x" + std::to_string(money.cnt));
        amount->move(x + icon->width(), top);
        row.add(amount);
        x = amount->x() + amount->textBounds().width + gap;
    }
    // A row of 600 over a text width of 450 shrinks to 0.75. Without moneys x - gap is negative,
    // and the floor of 1 keeps the divisor positive.
    const double length = std::max(x - gap, 1.0), scale = std::min(1.0, letterMain_letterText->width() / length);
    row.scale(scale);
    row.x(std::round((width() - length * scale) / 2));
}

// The letter is as high as its words and attachments need. A long text has the room that these leave, and scrolls.
void MailLetterPanel::arrange()
{
    constexpr double gap = 16, moneyHeight = 60, leastText = 130, mostInAll = 520;
    Text& words = *letterMain_letterText;
    const double slot = letterMain_letterItem1->height(), padding = words.y() - letterMain_bgText->y();
    const double itemsHeight = mailInfo_.items.empty() ? 0 : gap + slot;
    const double trayHeight = itemsHeight + (mailInfo_.moneys.empty() ? 0 : moneyHeight) + gap;
    const double belowText = mailInfo_.hasAttachments() ? gap + trayHeight : 0;
    // With a slot of 80, items and moneys give a trayHeight of 172 and a belowText of 188, so the
    // text gets at most 332. std::clamp needs that limit to be no less than leastText, so
    // belowText must not exceed 390.
    const double textHeight = std::clamp(std::ceil(words.textBounds().height) + 8, leastText, mostInAll - belowText);
    const double textEnd = words.y() + textHeight + padding;
    stretchAt(*this, words.y() + 1, textEnd + belowText + gap - letterMain_btnGet->y());

    words.height(textHeight);
    letterMain_bgText->height(textEnd - letterMain_bgText->y());
    letterMain_tray->visible(mailInfo_.hasAttachments());
    letterMain_tray->y(textEnd + gap);
    letterMain_tray->height(trayHeight);
    // A shrunken row moves down by half the height it lost: 19 of 76 at a scale of 0.5.
    letterMain_letterMoney->y(letterMain_tray->y() + itemsHeight +
                              (1 - letterMain_letterMoney->scaleY()) * (moneyHeight + gap) / 2);
    // Centres the row: two slots of 80 in a width of 500 start at 162.
    double x = (width() - double(std::min(mailInfo_.items.size(), items_.size())) * (slot + gap) + gap) / 2;
    for (const auto& item : items_) item->targetGroup->move(std::exchange(x, x + slot + gap), letterMain_tray->y() + gap);
}

void MailLetterPanel::btnClick()
{
    if (mailInfo_.isCollectable()) MailCGMessage::CG_MAIL_ITEM_REWARD(mailInfo_.mid);
    close();
}
