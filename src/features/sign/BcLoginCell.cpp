/*
 * Draws one entry of the sign-in calendar and answers a tap on it. lookOfEntry turns an item or a
 * secretary into one common set of pictures, while money has its own picture and leaves that set
 * empty. isDueToday decides both the caption and what a tap does, so the cell claims just where it
 * says so. The claim is only sent here; the entry turns to received when the controller's update
 * refills the cell.
 */
#include "features/sign/BcLoginCell.h"

#include "core/mvc/registry.h"
#include "core/res/URLConst.h"
#include "core/res/lang.h"
#include "features/login/LoginController.h"
#include "features/secr/SecrController.h"
#include "features/sign/SignControll.h"
#include "features/sign/SignMessage.h"
#include "model/CurrencyConst.h"
#include "widgets/Tips.h"
#include "widgets/pictures.h"

namespace {

// NEXT alone is not enough. With 5 days signed the entry at place 5 is NEXT even if today's
// sign-in is already among those 5, and then todaySignFlag is 1 and it must wait.
bool isDueToday(const SignData& entry) { return entry.receivedFlag == SignData::NEXT && Controller::sign().todaySignFlag() != 1; }

// Empty for money, and for an entry that names nothing.
Look lookOfEntry(const SignData& entry)
{
    if (entry.type == CurrencyConst::ITEM) {
        const ItemInfoData* item = Controller::sign().getItemDataByIndex(entry.val);
        if (!item) return {};
        return {.base = URLConst::getItemBaseRes(item->quality),
                .portrait = item->icon,
                .frame = URLConst::getItemQualityRes(item->quality)};
    }
    // What is neither an item nor money is looked up as a secretary, with `val` as the template
    // id.
    if (CurrencyConst::isCurrency(entry.type)) return {};

    const Value record = Controller::secr().getSecrInfoDataByTempId(entry.val);
    if (record.isNone()) return {};
    // The record gives the type, name, icon and description; quality, star and level come from the
    // entry, in shopType, otype and ocnt.
    return lookOf(SecrInfoData{.secrType = record[SecrConst::SECRTYPE].integer(),
                               .name = record[SecrConst::NAME].text(),
                               .icon = record[SecrConst::ICON].text(),
                               .quality = entry.shopType,
                               .star = entry.otype,
                               .level = entry.ocnt,
                               .desc = record[SecrConst::DESC].text()});
}

void popEntryTip(const SignData& entry, int32_t index)
{
    if (entry.type == CurrencyConst::ITEM) {
        if (const ItemInfoData* item = Controller::sign().getItemDataByIndex(entry.val))
            Tips::popItemTips(Value::of(*item), index);
    } else if (entry.type == CurrencyConst::SECRETARY) {
        // The index is set just for the call that pops the tip. `done` puts back -1 when the block
        // is left, also by an exception.
        Controller::login().loginBonusTouchIndex = index;
        engine::Finally done([] { Controller::login().loginBonusTouchIndex = -1; });
        Tips::popCharTips(lookOfEntry(entry));
    } else {
        // index counts from 0 and the text from 1, so the first entry reads as 1.
        Tips::popCurrencyTips(getLang(URLConst::getCurrencyDescByType(entry.type)) + "\n" + getLang("lang_65", {index + 1}));
    }
}

}  // namespace

void BcLoginCell::configUI() { onTap({this, &BcLoginCell::tapped}); }

void BcLoginCell::fill(const Value& row)
{
    const auto& entry = row.as<SignData>();
    const Look look = lookOfEntry(entry);
    // The pictures are set on each fill, even to an empty name, because a cell can be filled again
    // with other data.
    showPicture(loginItem_itemBase, look.base);
    showPicture(loginItem_itemImage, look.portrait);
    const bool isMoney = CurrencyConst::isCurrency(entry.type);
    showPicture(loginItem_currency, isMoney ? CurrencyConst::getCurrencyResByType(entry.type, false) : "");
    showPicture(loginItem_itemQuality, look.frame);
    showPicture(loginItem_faceType, look.badge);
    loginItem_faceStars->bg(look.stars);
    // Centred after the stars are set, since their width enters here: 60 wide in an item 100 wide
    // gives x = 20.
    loginItem_faceStars->x((loginItem->width() - loginItem_faceStars->width()) / 2);
    // A single piece shows no number.
    loginItem_itemNum->text(entry.cnt > 1 ? std::to_string(entry.cnt) : "");
    showPicture(loginVip, entry.vipLevel != 0 ? URLConst::getLoginBonusVipDoubleRes(entry.vipLevel) : "");

    loginDay->text(isDueToday(entry) ? getLang("sign_now") : getLang("sign_day", {index() + 1}));
    loginDue->visible(isDueToday(entry));
    loginMark->visible(entry.receivedFlag == SignData::RECEIVED);
}

void BcLoginCell::tapped()
{
    const auto& entry = data().as<SignData>();
    if (!isDueToday(entry)) return popEntryTip(entry, index());
    SignCGMessage::CG_SIGN();
    // Replaces the -1 that stands for no claim. mayHaveRefused can lower the level to 0 while the
    // answer is awaited, and gc_sign then takes it from the entry again.
    Controller::sign().signVipLevel = entry.vipLevel;
}
