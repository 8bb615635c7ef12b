/*
 * Fills the square of an item or a reward from a record and answers the touches on it. setData()
 * sorts the record by its type and reaches showPictures() and showCount() through setIcon() or
 * showReward(). The record is stored last in data_, which the tip and the tap read later. init()
 * has to come before any filling, since the place measured there is what the pictures are scaled
 * from.
 */
#include "widgets/ItemProxy.h"

#include "core/mvc/registry.h"
#include "core/res/URLConst.h"
#include "core/res/lang.h"
#include "core/utils/StringUtils.h"
#include "features/bag/ItemController.h"
#include "features/secr/SecrController.h"
#include "model/CurrencyConst.h"
#include "widgets/Gesture.h"
#include "widgets/Tips.h"
#include "widgets/pictures.h"

namespace {

// The share of the square that a picture takes which is not drawn for it.
constexpr double CURRENCY_SHARE = 0.7, PORTRAIT_SHARE = 0.88;
constexpr double CURRENCY_TOP = 4, DIGIT_WIDTH = 13;

// What the stores know of the item or the secretary that a reward names.
Value knownRecordOf(const RewardSimpleInfoData& reward)
{
    if (reward.type == CurrencyConst::ITEM) return Controller::item().getItemInfoDataById(reward.val);
    if (reward.type == CurrencyConst::SECRETARY) return Controller::secr().getSecrInfoDataByTempId(reward.val);
    // Another type gives an empty Value, on which showReward() and rewardName() fall back to what
    // the reward itself carries.
    return {};
}

Ref<Group> squareOf(const Value& record)
{
    auto square = make<Group>();
    square->styleName("bc_item");
    // No reference to the proxy is kept here, so the caller gets a filled group without tip or
    // tap.
    make<ItemProxy>(square)->setData(record);
    return square;
}

}  // namespace

ItemProxy::ItemProxy(Ref<Group> group) : ItemSlotBaseProxy(std::move(group)) {}

ItemProxy::~ItemProxy()
{
    // The group can outlive this proxy, so its touches are switched off along with it.
    if (gesture_) gesture_->enabled(false);
}

void ItemProxy::init()
{
    ItemSlotBaseProxy::init();
    // The shares are taken from this place and not from the picture's current one, or each refill
    // would shrink it further.
    picturePlace_ = {itemImage->x(), itemImage->y(), itemImage->width(), itemImage->height()};
    itemSelected(false);
}

void ItemProxy::setData(const Value& record, bool isShowItemNum)
{
    // The type also decides the count: what is owned for an item, what dropped for a drop.
    if (const auto* item = record.is<ItemInfoData>())
        setIcon(item->icon, item->quality, item->ownCnt);
    else if (const auto* drop = record.is<PveItemInfoData>())
        setIcon(drop->icon, drop->quality, drop->dropCnt);
    else if (const auto* reward = record.is<RewardSimpleInfoData>())
        showReward(*reward);
    else
        setIcon("", 0);
    if (!isShowItemNum) showCount(0);
    // Has to follow the branches above, because setIcon() empties data_.
    data_ = record;
}

void ItemProxy::setIcon(const std::string& icon, int32_t quality, int32_t count)
{
    showPictures(URLConst::getItemBaseRes(quality), icon, URLConst::getItemQualityRes(quality));
    showCount(count);
    // With an empty record a press shows nothing, as showItemTips() has no tip for it.
    data_ = {};
}

void ItemProxy::showReward(const RewardSimpleInfoData& reward)
{
    const Value known = knownRecordOf(reward);
    if (CurrencyConst::isCurrency(reward.type)) {
        showPictures(URLConst::getItemBaseRes(0), CurrencyConst::getCurrencyResByType(reward.type, false),
                     URLConst::getItemQualityRes(0), CURRENCY_SHARE);
        // A picture 100 high at y 0 shrinks to 70 and would start at 15; with an amount it starts
        // at 4 and ends at 74.
        if (itemNum && reward.cnt > 1) itemImage->y(picturePlace_.y + CURRENCY_TOP);  // clear of its amount
    } else if (known.isNone()) {
        // The quality comes from vipLevel, held to the range 0 to 6: 9 counts as 6, -1 as 0.
        setIcon(reward.icon, std::clamp(reward.vipLevel, 0, 6));
    } else if (const auto* item = known.is<ItemInfoData>()) {
        setIcon(item->icon, item->quality);
    } else {
        const Look look = lookOf(known);
        showPictures(look.base, look.portrait, look.frame, PORTRAIT_SHARE);
    }
    // Comes after the branches, since setIcon() with its default count blanks the number.
    showCount(reward.cnt);
}

void ItemProxy::showPictures(const std::string& base, const std::string& picture, const std::string& frame, double share)
{
    showPicture(itemBase, base);
    showPicture(itemQuality, frame);
    itemImage->bg(picture);
    const auto [x, y, width, height] = picturePlace_;
    // Without a measured width there is nothing to scale, and the picture keeps its place and
    // size.
    if (width <= 0) return;
    // The margin is split evenly: 100 wide at x 10 with a share of 0.7 becomes 70 wide at x 25.
    itemImage->move(x + width * (1 - share) / 2, y + height * (1 - share) / 2);
    itemImage->width(width * share);
    itemImage->height(height * share);
}

void ItemProxy::showCount(int32_t count)
{
    if (!itemNum) return;
    // One, zero and negative counts all show no number.
    const std::string digits = count > 1 ? std::to_string(count) : "";
    itemNum->text(digits);
    const double room = itemNum->width(), needed = DIGIT_WIDTH * double(digits.size());
    // Five digits need 65, so a field 52 wide is scaled by 0.8; a count that fits sets the scale
    // back to 1.
    itemNum->scale(room > 0 && needed > room ? room / needed : 1);
}

void ItemProxy::itemSelected(bool selected)
{
    if (itemSelect) itemSelect->visible(selected);
}

void ItemProxy::filters(const engine::ColorMatrix* filter)
{
    for (const Ref<SkinImage>& image : {itemBase, itemImage, itemQuality})
        if (image) image->filter(filter);
}

void ItemProxy::tip(bool on)
{
    // Made at the first call, even by tip(false), and only switched after that.
    if (!gesture_) {
        gesture_ = Gesture::on(*targetGroup);
        gesture_->onPress = {this, &ItemProxy::showTip};
        gesture_->onRelease = Tips::hideHeldTips;
        // A copy, because the callback may refill this square and so replace data_ while the
        // record is still in use.
        gesture_->onTap = {this, [this] { callBackFun(Value(data_)); }};
    }
    gesture_->enabled(on);
}

void ItemProxy::showTip()
{
    if (callBackFun) return;
    // The store is asked again at the press, so the tip follows what it holds by then; an unknown
    // item or secretary gives no tip.
    const auto* reward = data_.is<RewardSimpleInfoData>();
    if (!reward)
        Tips::showItemTips(*targetGroup, data_);
    else if (CurrencyConst::isCurrency(reward->type))
        Tips::showTextTips(*targetGroup, getLang("getbonesNum", {rewardName(*reward), reward->cnt}));
    else if (reward->type == CurrencyConst::ITEM)
        Tips::showItemTips(*targetGroup, knownRecordOf(*reward));
    else
        Tips::showCharTips(*targetGroup, lookOf(knownRecordOf(*reward)));
}

std::string nameInItsColour(const ItemInfoData& item)
{
    return StringUtils::getHtmlTextWidthColor("<b>" + item.name + "</b>", URLConst::getQualityColorByquality(item.quality));
}

std::string rewardName(const RewardSimpleInfoData& reward)
{
    if (CurrencyConst::isCurrency(reward.type)) return CurrencyConst::getCurrencyNameByType(reward.type);
    const Value known = knownRecordOf(reward);
    if (const auto* item = known.is<ItemInfoData>()) return item->name;
    return known.isNone() ? reward.name : known[SecrConst::NAME].text();
}

Ref<Group> Tools::getItem(const ItemInfoData& item) { return squareOf(Value::of(item)); }
Ref<Group> Tools::getItemByPve(const PveItemInfoData& item) { return squareOf(Value::of(item)); }
