/*
 * Keeps the secretaries the server has told of and turns its answers into store changes,
 * notifications and result screens. Records are shared, so a change made in place shows in the
 * sorted lists and on the screens that hold them. Lists of equipment and skills arrive without an
 * owner, so askEquipment, upEquipment and askSkills queue each request in asked_, and answered
 * finds whose list has come. The ids of the last full lists are remembered to place a single
 * changed row later.
 */
#include "features/secr/SecrController.h"

#include "core/alert/Alert.h"
#include "core/mvc/registry.h"
#include "core/res/URLConst.h"
#include "core/sound/SoundManager.h"
#include "core/utils/DataUtil.h"
#include "features/fight/BattleConst.h"
#include "features/growth/CharBaseView.h"
#include "features/growth/CharRankupResultView.h"
#include "features/growth/CharStarupResultView.h"
#include "features/player/HumanController.h"
#include "features/pve/BattleSecrData.h"
#include "features/pve/PveController.h"
#include "features/secr/SecrMessage.h"
#include "model/NewEventConst.h"
#include "model/orders.h"

DEFINE_CONTROLLER(secr, SecrController)

namespace {

// Keeps the order of the rows, so a position in the result is the row on the page.
template <class Row> std::vector<int32_t> idsOfRows(const std::vector<Row>& rows)
{
    std::vector<int32_t> ids;
    for (const Row& row : rows) ids.push_back(row.id);
    return ids;
}

// The ids 7, 9, 12 give 1 for 9, and -1 for 8.
int32_t rowOfId(const std::vector<int32_t>& ids, int32_t id)
{
    auto found = std::find(ids.begin(), ids.end(), id);
    return found == ids.end() ? -1 : int32_t(found - ids.begin());
}

}  // namespace

// Defined here because the header only declares BattleSecrData, while making and freeing the
// line-ups needs the whole type.
SecrController::SecrController() = default;
SecrController::~SecrController() = default;

void SecrController::init()
{
    Core::subscribeNotification(NotificationConst::LOGIN_COMPELETE, {this, &SecrController::loggedIn});
}

void SecrController::destory()
{
    secrDataDic_ = Value::map();
    // Sorting the emptied store empties the three lists as well, which would otherwise keep the
    // old records alive.
    sortSecrAllList();
    skillIds_.clear();
    equipmentIds_.clear();
    asked_.clear();
    lineUps_.clear();
    charPanelType = PANEL_CLOSED;
    curSelectSecrId = {};
    curSelectSecrName.clear();
    isClickSkillOrEquipUpBtn = isOutSecrMaxLevel_ = isEquipping_ = false;
    charGetNewSecrTempId = -1;
    skillDotRemain = skillDotMax = nextRestoreTime = restoreInterval_ = 0;
}

Value SecrController::getSecrInfoDataByTempId(int32_t tmpId) const
{
    // The store is keyed by id, not by this number, so the records are walked one by one.
    for (const auto& [key, secretary] : secrDataDic_.entries())
        if (secretary[SecrConst::TMPID].integer() == tmpId) return secretary;
    return {};
}

Value SecrController::getSecrInfoDataBySecrChipId(int32_t itemId) const
{
    Value found;
    for (const auto& [key, secretary] : secrDataDic_.entries()) {
        const Value fragments = secretary[SecrConst::FRAGS];
        // The walk does not stop at a match: if several secretaries list the same fragment, the
        // last one found is returned.
        for (const Value& fragment : fragments.items())
            if (fragment.as<ItemInfoData>().id == itemId) found = secretary;
    }
    return found;
}

// One fillable slot is enough, and so is being ready for recruiting. Otherwise she needs the
// fragments for a star and room for it: 30 of 30 fragments at star 2 of 5 gives true, the same
// fragments at star 5 of 5 give false.
bool SecrController::canImprove(const Value& secretary)
{
    using namespace SecrConst;
    const Value slots = secretary[ITEMS];
    for (const Value& slot : slots.items())
        if (canBeFilled(slot.as<ItemInfoData>().sctype)) return true;
    auto number = [&](int32_t key) { return secretary[key].integer(); };
    return number(JOB_STATUS) == CAN_HAVE_SECR || (number(OWN_FRAGS) >= number(JOB_NEED_FRAGS) && number(STAR) < number(MAXSTAR));
}

BattleSecrData& SecrController::battleSecrData(int32_t deployType)
{
    using namespace BattleConst;
    const bool hasItsOwn = deployType == TYPE_ARENA || deployType == TYPE_TOWER || deployType == TYPE_ARENA_DEFEND;
    // A reference into the map, so the line-up made on first use stays there and later calls for
    // the same type get the same object.
    Ref<BattleSecrData>& lineUp = lineUps_[hasItsOwn ? deployType : TYPE_PVE];
    if (!lineUp) lineUp = make<BattleSecrData>();
    return *lineUp;
}

void SecrController::saveSecrLevelUpNeedExp(const std::vector<SecrLevelInfoData>& levels)
{
    // Levels that the new table does not name keep their earlier value.
    for (const SecrLevelInfoData& level : levels) levelUpNeedExp_[level.level] = level.levelUpNeedExp;
}

int32_t SecrController::getSecrLevelUpNeedExpByLevel(int32_t level) const
{
    auto found = levelUpNeedExp_.find(level);
    return found == levelUpNeedExp_.end() ? 0 : found->second;
}

void SecrController::setIsOutSecrMaxLevel(int32_t level) { isOutSecrMaxLevel_ = level >= Controller::human().maxLevel(); }

void SecrController::setProperty(Long id, int32_t key, const Value& value)
{
    // These keys hold an id and lists, which a single property value must not overwrite. They
    // change with a data list or in place through slotOf.
    const bool isNoNumberOrText = key == SecrConst::ID || key == SecrConst::ITEMS || key == SecrConst::FRAGS;
    Value secretary = getSecrInfoDataBySecrId(id);
    if (!secretary.isNone() && !isNoNumberOrText) secretary.set(key, value);
}

// Runs once after all properties of an update are set, so the screens are told one time and find
// every new value in place.
void SecrController::propertiesChanged()
{
    if (!isHaveSecrData()) secrDataDic_ = Value::map();
    notify(NotificationConst::UPDATE_SECR_DATA_COMPLETE);
    updateSecrItemState();
}

// One fact for all secretaries together: 1 when at least one can improve, 0 when none can. It has
// to follow each change of slots, fragments, stars or job status.
void SecrController::updateSecrItemState() const
{
    const auto& all = secrDataDic_.entries();
    const bool any = std::any_of(all.begin(), all.end(), [](const auto& entry) { return canImprove(entry.second); });
    notify(NotificationConst::NOTIFY_NEW_EVENT_CLIENT, NewEventConst::ITEM_EQUIP, int32_t(any));
}

// Empties the replaced record, writes the new ones, drops what stayed empty, and only then sorts
// and tells the screens. If A is replaced by B, A's record is removed; if A itself comes again,
// her record is refilled and remains the same object.
void SecrController::gc_secr_data_list(Long replaced, const std::vector<SecrInfoData>& secretaries)
{
    if (!isHaveSecrData()) secrDataDic_ = Value::map();
    Value old = replaced.isZero() ? Value() : getSecrInfoDataBySecrId(replaced);
    // Walks a copy of the entries, because erasing from the map being walked would break the
    // iteration.
    for (const auto& [key, value] : std::map(old.entries())) old.erase(key);
    for (const SecrInfoData& secretary : secretaries) keep(secretary);
    if (getSecrInfoDataBySecrId(replaced).size() == 0) secrDataDic_.erase(replaced.toString16());
    sortSecrAllList();
    updateSecrItemState();
    // Only the first secretary travels with the notification; CharListView compares her with the
    // one being recruited.
    if (secretaries.empty())
        notify(NotificationConst::SAVE_SECR_DATA_COMPLETE);
    else
        notify(NotificationConst::SAVE_SECR_DATA_COMPLETE, secretaries.front());
}

// Into the record that is there, also when it is replaced, for screens hold it.
void SecrController::keep(const SecrInfoData& secretary)
{
    using namespace SecrConst;
    // The full set of keys a record has. A replaced record was emptied before, so a property left
    // out here would be missing from it afterwards.
    const std::pair<int32_t, Value> properties[] = {
        {ID, secretary.id},
        {SECRTYPE, secretary.secrType},
        {NAME, secretary.name},
        {ICON, secretary.icon},
        {CARD, secretary.card},
        {ITEMS, DataUtil::listOf(secretary.items)},
        {FRAGS, DataUtil::listOf(secretary.frags)},
        {TMPID, secretary.tmpId},
        {JOBNEEDMONEYCNT, secretary.jobNeedMoneyCnt},
        {DESC, secretary.desc},
        {INITSTAR, secretary.initStar},
        {INITLEVEL, secretary.initLevel},
        {INITQUALITY, secretary.initQuality},
        {MAXSTAR, secretary.maxStar},
        {MAXQUALITY, secretary.maxQuality},
        {EXP, secretary.exp},
        {LEVEL, secretary.level},
        {LEVEL_NEED_EXP, secretary.levelNeedExp},
        {BATTLE_POWER, secretary.battlePower},
        {QUALITY, secretary.quality},
        {STAR, secretary.star},
        {JOB_STATUS, secretary.jobStatus},
        {JOB_NEED_FRAGS, secretary.jobNeedFrags},
        {OWN_FRAGS, secretary.ownFrags},
    };
    Value record = getSecrInfoDataBySecrId(secretary.id);
    for (const auto& [key, value] : properties) record.set(key, value);
    // Adds a secretary who is new; for a known one it puts the same record back under its key.
    secrDataDic_.set(secretary.id.toString16(), record);

    // The stage counts that come along with the fragments are handed on to the PVE controller,
    // which keeps its own.
    for (const ItemInfoData& fragment : secretary.frags)
        for (const DescSimpleInfoData& stage : fragment.stageSis)
            Controller::pve().updateStagteIdStageCntCurDic(stage.stageId, stage.stageCntCur);
}

void SecrController::sortSecrAllList()
{
    have_ = canHave_ = noHave_ = {};
    for (const auto& [key, secretary] : secrDataDic_.entries()) {
        switch (secretary[SecrConst::JOB_STATUS].integer()) {
        case SecrConst::HAVE_SECR: have_.push_back(secretary); break;
        case SecrConst::CAN_HAVE_SECR: canHave_.push_back(secretary); break;
        // Whatever status is neither owned nor ready for recruiting lands here, also one that is
        // not known.
        default: noHave_.push_back(secretary);
        }
    }
    Order::battlePower(have_);
    Order::battlePower(canHave_);
    Order::ownFrags(noHave_);
}

void SecrController::equipItem(Long id, int32_t slot)
{
    // The flag marks the mask as ours. Without it gc_secr_equip_item would leave the mask up when
    // the answer comes.
    isEquipping_ = true;
    Alert::delayWait();
    SecrCGMessage::CG_SECR_EQUIP_ITEM(id, slot);
}

// They also come unasked, when the bag changes: then a question or a mask that is up belongs to somebody else.
void SecrController::gc_secr_equip_item(const std::vector<SecrEquipItemInfoData>& states)
{
    if (std::exchange(isEquipping_, false)) Alert::close();  // also when the player has left her screen meanwhile
    for (const auto& [id, index, state] : states) {
        const Value slot = slotOf(id, index);
        if (slot.isNone()) continue;
        // The slot shares its item with the record, so this writes into the store and
        // updateSecrItemState below sees it.
        slot.as<ItemInfoData>().sctype = state;
        if (Long::compare(id, curSelectSecrId)) notify(NotificationConst::UPDATE_CHAR_STATE_SECR_ITEM, index, slot);
    }
    updateSecrItemState();
}

void SecrController::gc_secr_quality_upgrade(Long id, int32_t oldHp, int32_t newHp, int32_t oldPower, int32_t newPower,
                                             const std::vector<SecrSkillInfoData>& skills)
{
    // Takes down the waiting mask before the result screen comes up.
    Alert::close();
    View::charRankupResultView().show();
    View::charRankupResultView().setData(id, oldHp, newHp, oldPower, newPower, skills);
    SoundManager::playAudio(URLConst::SOUND_SE_RENKUP);
}

void SecrController::gc_secr_next_quality_items(Long id, std::vector<ItemInfoData> items)
{
    notify(NotificationConst::OPEN_CHAR_STATE_UP_ITEM_PANEL, id, std::move(items));
}

void SecrController::gc_secr_desc(Long id, const std::string& desc, std::vector<KeyValuePairFloatData> attributes)
{
    notify(NotificationConst::OPEN_STATE_DATA_PANEL, id, desc, std::move(attributes));
}

void SecrController::askEquipment(Long id)
{
    // Queued before sending, since the answer does not name her.
    asked_.push_back({MessageType::CG_SECR_EQUIP, id});
    SecrCGMessage::CG_SECR_EQUIP(id);
}

void SecrController::upEquipment(Long id, int32_t piece, int32_t operation)
{
    // The piece is kept too: the answer is a single row with that id, which tells two upgrades
    // under way apart.
    asked_.push_back({MessageType::CG_SECR_EQUIP_UP, id, piece});
    SecrCGMessage::CG_SECR_EQUIP_UP(id, piece, operation);
}

void SecrController::askSkills(Long id)
{
    asked_.push_back({MessageType::CG_SECR_SKILL, id});
    SecrCGMessage::CG_SECR_SKILL(id);
}

// Finds the request that a list answers and forgets it with everything queued before it, as
// answers come in order. With equipment of 5, skills of 5 and equipment of 8 waiting, a skill list
// returns 5 and leaves only the equipment of 8. Nothing matching gives no value and leaves the
// queue as it is.
std::optional<Long> SecrController::answered(MessageType request, int32_t piece)
{
    const auto isMeant = [&](const Asked& one) { return one.request == request && one.piece == piece; };
    // Requests that may have been refused come second. If the equipment of 5 is doubtful and that
    // of 8 is not, the list goes to 8 and both are forgotten.
    auto found = std::ranges::find_if(asked_, [&](const Asked& one) { return isMeant(one) && !one.isDoubtful; });
    if (found == asked_.end()) found = std::ranges::find_if(asked_, isMeant);
    if (found == asked_.end()) return {};
    const Long id = found->id;
    asked_.erase(asked_.begin(), found + 1);
    return id;
}

// A refusal does not say what it refuses, so the oldest request not yet in doubt is taken for it.
// It is only marked, not removed, because its answer may still come.
void SecrController::mayHaveRefused()
{
    isEquipping_ = false;
    const auto oldest = std::ranges::find(asked_, false, &Asked::isDoubtful);
    if (oldest != asked_.end()) oldest->isDoubtful = true;
}

// An empty queue, or one with nothing but doubtful requests, gives false.
bool SecrController::isAsking() const { return std::ranges::any_of(asked_, std::not_fn(&Asked::isDoubtful)); }

// What was asked over a connection that is lost gets no answer.
void SecrController::loggedIn()
{
    asked_.clear();
    isEquipping_ = false;
}

// A list of one is a changed row of the list before it.
void SecrController::gc_equip_data_list(const std::vector<SecrItemInfoData>& equipment)
{
    const bool isRow = equipment.size() == 1;
    std::optional<Long> id = isRow ? answered(MessageType::CG_SECR_EQUIP_UP, equipment[0].id) : std::nullopt;
    // A list nobody asked for is taken to belong to the selected secretary.
    if (!id) id = answered(MessageType::CG_SECR_EQUIP).value_or(curSelectSecrId);
    // Only a full list renews the remembered ids; a single row must not replace them, or the next
    // row could not be placed.
    if (!isRow) equipmentIds_[*id] = idsOfRows(equipment);
    // The ids are stored before this return, so they are up to date even if the detail screen is
    // closed.
    if (charPanelType == PANEL_CLOSED) return;
    View::charBaseView().show();
    // The row is its place in the last full list, and -1 when the whole list is new or the piece
    // is not in it.
    View::charBaseView().setEquipData(*id, equipment, isRow ? rowOfId(equipmentIds_[*id], equipment[0].id) : -1);
}

void SecrController::gc_skills_data_list(int32_t remain, int32_t max, int32_t nextMs, int32_t intervalMs,
                                         const std::vector<SecrSkillInfoData>& skills)
{
    skillDotRemain = remain;
    skillDotMax = max;
    // Whole seconds, rounded down: 2999 becomes 2.
    nextRestoreTime = nextMs / 1000;
    restoreInterval_ = intervalMs / 1000;
    const Long id = answered(MessageType::CG_SECR_SKILL).value_or(curSelectSecrId);
    // With no request and nobody selected there is no owner, so no rows are remembered.
    if (!id.isZero()) skillIds_[id] = idsOfRows(skills);
    if (charPanelType == PANEL_CLOSED) return;
    View::charBaseView().show();
    View::charBaseView().setSkillData(id, skills);
}

void SecrController::gc_secr_skillup_data(Long id, const SecrSkillInfoData& skill, const std::vector<std::string>&)
{
    // Found in the ids of her last skill list. Without such a list the entry is made empty, the
    // result is -1 and nothing is sent.
    const int32_t row = rowOfId(skillIds_[id], skill.id);
    if (row != -1) notify(NotificationConst::NOTIFY_SKILL_GRADE, row, skill, id);
}

void SecrController::gc_secr_star_up(Long id, int32_t needFrags, int32_t ownFrags)
{
    Value secretary = getSecrInfoDataBySecrId(id);
    if (secretary.isNone()) return;
    secretary.set(SecrConst::JOB_NEED_FRAGS, needFrags);
    secretary.set(SecrConst::OWN_FRAGS, ownFrags);
    notify(NotificationConst::UPDATE_SECR_DATA_COMPLETE);
}

void SecrController::gc_secr_star_up_result(Long id, int32_t oldStar, int32_t newStar,
                                            const std::vector<SecrResultInfoData>& growth)
{
    Alert::close();
    View::charStarupResultView().show();
    // The new star goes to the result screen only; the record gets its value through a data list
    // or a property update.
    View::charStarupResultView().setData(id, oldStar, newStar, growth);
    SoundManager::playAudio(URLConst::SOUND_SE_STARUP);
    updateSecrItemState();
}

void SecrController::gc_secr_enchant(Long id, int32_t index, int32_t progress, const std::string& desc)
{
    const Value slot = slotOf(id, index);
    if (slot.isNone()) return;
    // Changed in the shared item first, so the slot sent below already carries the new progress
    // and text.
    slot.as<ItemInfoData>().enhProgress = progress;
    slot.as<ItemInfoData>().desc = desc;
    notify(NotificationConst::NOTIFY_UPDATE_ENCHANT_PANEL, slot);
}
