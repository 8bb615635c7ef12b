#include "features/mail/MailLetterView.h"

#include "core/mvc/registry.h"
#include "core/res/lang.h"
#include "core/res/textures.h"
#include "core/ui/UIConst.h"
#include "features/mail/MailMessage.h"
#include "model/CurrencyConst.h"
#include "widgets/parts.h"

DEFINE_SCREEN(mailLetter, MailLetterView)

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
    constexpr double top = 15, height = 40, gap = 20;
    Group& row = *letterMain_letterMoney;
    row.removeAll(true);
    double x = 0;
    for (const RewardSimpleInfoData& money : mailInfo_.moneys) {
        auto icon = make<engine::Image>(Resource::getTexture(CurrencyConst::getCurrencyResByType(money.type, true)));
        icon->place(x, top + (height - icon->height()) / 2);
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
    row.scale(std::min(1.0, row.width() / std::max(x - gap, 1.0)));
}

// The attachments stand on a tray as high as they need, and the text has the room that they leave.
void MailLetterPanel::arrange()
{
    constexpr double margin = 16;
    const double bottom = letterMain_tray->y() + letterMain_tray->height();
    double top = mailInfo_.moneys.empty() ? bottom - margin : letterMain_letterMoney->y();
    if (!mailInfo_.items.empty()) top -= letterMain_letterItem1->height() + margin;
    for (const auto& item : items_) item->targetGroup->y(top + margin);
    letterMain_tray->y(top);
    letterMain_tray->height(bottom - top);
    letterMain_tray->visible(mailInfo_.hasAttachments());

    letterMain_bgText->height((mailInfo_.hasAttachments() ? top - margin : bottom) - letterMain_bgText->y());
    letterMain_letterText->height(letterMain_bgText->height() - 2 * (letterMain_letterText->y() - letterMain_bgText->y()));
}

void MailLetterPanel::btnClick()
{
    if (mailInfo_.isCollectable()) MailCGMessage::CG_MAIL_ITEM_REWARD(mailInfo_.mid);
    close();
}
