/*
 * Tests the store of secretaries without any screen: server messages go in, and the lists, records
 * and notices are checked. The store is one shared object, so the fixture empties it before and
 * after each test. Records are handed out as shared values, which lets a test hold one and see
 * whether later messages reach it. Notices for the details of one secretary come only for the one
 * selected.
 */
#include <gtest/gtest.h>

#include "core/mvc/registry.h"
#include "features/pve/PveController.h"
#include "features/secr/SecrController.h"
#include "hearing.h"

namespace {

struct SecrStore : testing::Test {
    SecrStore() { store.destory(); }
    ~SecrStore() override { store.destory(); }

    static void arrive(const std::vector<SecrInfoData>& all, Long replaced = {})
    {
        serverSays(MessageType::GC_SECR_DATA_LIST, replaced, with(all, secretaryLayout));
    }
    static SecrInfoData her(int32_t number, int32_t status, int32_t power = 0, int32_t fragments = 0)
    {
        // Two slots, so the valid indices are 0 and 1.
        return {.id = Long(number),
                .tmpId = number,
                .battlePower = power,
                .jobStatus = status,
                .ownFrags = fragments,
                .items = {{}, {}}};
    }
    static std::string told(const std::vector<Value>& list)
    {
        std::string text;
        for (const Value& one : list) text += one[SecrConst::TMPID].text();
        return text;
    }
    SecrController& store = Controller::secr();
};

}  // namespace

TEST_F(SecrStore, ListsAreMergedIntoSharedRecordsAndSorted)
{
    SecrInfoData wanted = her(6, 0, 0, 9);
    // Fragment 66 belongs to her and can be won in stage 101; the count of 2 must find its way
    // into the pve controller.
    wanted.frags = {{.id = 66, .stageSis = {{.stageId = 101, .stageCntCur = 2}}}};
    arrive({her(1, 3, 50), her(2, 3, 70), her(3, 3, 50), her(4, 2), her(5, 1, 0, 4), wanted});
    // Those employed go by power, and equal power by the higher number: 2 with 70, then 3 and 1
    // with 50. The missing ones go by fragments, 9 before 4.
    EXPECT_EQ(told(store.haveSecrList()) + " " + told(store.canHaveSecrList()) + " " + told(store.noHaveSecrList()), "231 4 65");
    EXPECT_EQ(told({store.getSecrInfoDataBySecrChipId(66)}), "6");
    EXPECT_EQ(Controller::pve().getStageCntCurByStageId(101), 2);

    const Value held = store.getSecrInfoDataByTempId(4);
    // Number 2 leaves, and 4 moves from one list to the other. Her record is changed in place, so
    // the value taken before shows the new power.
    arrive({her(4, 3, 60)}, Long(2));
    EXPECT_EQ(held[SecrConst::BATTLE_POWER].integer(), 60);
    EXPECT_EQ(told(store.haveSecrList()), "431");

    // A property that came by push is gone once a full record replaces her, although the record
    // itself stays the same object.
    const std::vector<KeyValuePairData> push = {{SecrConst::LOCATE, 1}};
    serverSays(MessageType::GC_PROPERTY_INT, Long(4), with(push, keyValueLayout));
    arrive({her(4, 3, 80)}, Long(4));
    EXPECT_EQ(held[SecrConst::BATTLE_POWER].integer(), 80) << "screens hold it";
    EXPECT_TRUE(held[SecrConst::LOCATE].isNone());
    // Id 7 is unknown, so there is nothing to take out and she is simply added.
    arrive({her(7, 3, 90)}, Long(7));
    EXPECT_EQ(told(store.haveSecrList()), "7431") << "also one who was not there";

    store.curSelectSecrId = Long(4);
    Core::clear();
    EXPECT_EQ(store.secrTotalNum() + store.haveSecrNum(), 0);
    EXPECT_TRUE(store.curSelectSecrId.isZero());
}

TEST_F(SecrStore, APushChangesPropertiesButNeitherListsNorIdSlotsOrFragments)
{
    using namespace SecrConst;
    arrive({her(1, 2)});
    // The fields with id, slots and fragments hold more than a number and must not be overwritten
    // by one. LEVEL comes twice, and the later value counts.
    const std::vector<KeyValuePairData> push = {{ID, 9}, {ITEMS, 9}, {FRAGS, 9}, {LEVEL, 4}, {LEVEL, 5}, {JOB_STATUS, 3}};
    // Id 2 is not in the store; a push for her must not create a record.
    for (Long id : {Long(1), Long(2)}) serverSays(MessageType::GC_PROPERTY_INT, id, with(push, keyValueLayout));
    const Value record = store.getSecrInfoDataBySecrId(Long(1));
    EXPECT_EQ(record[LEVEL].integer(), 5);
    EXPECT_EQ(record[ID].id(), Long(1));
    EXPECT_EQ(record[ITEMS].size(), 2u);
    EXPECT_EQ(record[FRAGS].kind(), Value::Kind::list);
    // Her status is now 3, but the lists are sorted anew only when a list arrives.
    EXPECT_EQ(told(store.canHaveSecrList()), "1");
    EXPECT_EQ(store.secrTotalNum(), 1);
}

TEST_F(SecrStore, TheRedDotIsOnWhileSomebodyCanBeImproved)
{
    Overheard dots(NotificationConst::NOTIFY_NEW_EVENT_CLIENT);
    // Slots 1 and 3 turn the dot on, 0 and 4 do not. Status 2 is enough by itself; 10 of 10
    // fragments count at star 4 of 5, but no longer at 5.
    const struct {
        int32_t status, slot, fragments, star, dot;
    } rows[] = {{3, 0, 9, 1, 0}, {3, 1, 9, 1, 1},  {3, 3, 9, 1, 1}, {3, 4, 9, 1, 0},
                {2, 2, 9, 1, 1}, {1, 2, 10, 4, 1}, {3, 2, 10, 5, 0}};
    for (const auto& row : rows) {
        SecrInfoData one = her(1, row.status, 0, row.fragments);
        one.items[1].sctype = row.slot;
        one.jobNeedFrags = 10;
        one.star = row.star;
        one.maxStar = 5;
        arrive({one});
        // The newest notice decides; its second argument is the state of the dot.
        EXPECT_EQ(dots.args.back()[1].integer(), row.dot) << &row - rows;
    }
}

TEST_F(SecrStore, AnswersForUnknownSecretariesSlotsOrSkillsArePassedOver)
{
    Overheard slots(NotificationConst::UPDATE_CHAR_STATE_SECR_ITEM), enchants(NotificationConst::NOTIFY_UPDATE_ENCHANT_PANEL),
        grades(NotificationConst::NOTIFY_SKILL_GRADE);
    arrive({her(1, 3), her(2, 3)});
    store.curSelectSecrId = Long(1);
    // Secretary 9 is unknown, and -1 and 2 lie outside the two slots. The fourth is stored without
    // a notice because 2 is not selected; the last alone is both valid and on display.
    const std::vector<SecrEquipItemInfoData> states = {
        {Long(9), 0, 1}, {Long(1), -1, 1}, {Long(1), 2, 1}, {Long(2), 0, 3}, {Long(1), 1, 4}};
    serverSays(MessageType::GC_SECR_EQUIP_ITEM, with(states, slotStateLayout));
    // Index 2 is past the end and must be dropped before index 1 is accepted.
    for (int32_t index : {2, 1}) serverSays(MessageType::GC_SECR_ENCHANT, Long(1), index, 30, "shines");
    ASSERT_EQ(slots.args.size(), 1u);
    ASSERT_EQ(enchants.args.size(), 1u);
    EXPECT_EQ(store.getSecrInfoDataByTempId(2)[SecrConst::ITEMS][0].as<ItemInfoData>().sctype, 3);
    const auto& slot = slots.args[0][1].as<ItemInfoData>();
    // The slot in the notice carries both answers: 4 from the states, 30 and the text from the
    // enchantment.
    EXPECT_EQ(std::tuple(slot.sctype, slot.enhProgress, slot.desc), std::tuple(4, 30, "shines"));

    const std::vector<SecrSkillInfoData> skills = {{.id = 7}, {.id = 8}};
    serverSays(MessageType::GC_SKILLS_DATA_LIST, 3, 10, 999, 300000, with(skills, secretarySkillLayout));
    // The server counts in milliseconds and the store in whole seconds, cut off: 999 becomes 0 and
    // 300000 becomes 300.
    EXPECT_EQ(std::pair(store.nextRestoreTime, store.restoreInterval()), std::pair(0, 300));
    // The first is for a secretary who is not selected, the second for a skill not in the list;
    // only the third may be told.
    for (auto [id, skill] : {std::pair(2, 8), {1, 9}, {1, 8}})
        serverSays(MessageType::GC_SECR_SKILLUP_DATA, Long(id), with(SecrSkillInfoData{.id = skill}, secretarySkillLayout),
                   std::vector<std::string>());
    ASSERT_EQ(grades.args.size(), 1u);
    EXPECT_EQ(grades.args[0][0].integer(), 1);
}
