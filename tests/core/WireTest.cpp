/*
 * Records go through WireWriter and come back through WireReader, both led by the same layout,
 * which decides the fields and their order. Expected bytes are put together by hand with a plain
 * Writer, so a mistake shared by writing and reading would still show. The last test feeds counts
 * that don't match the data.
 */
#include <gtest/gtest.h>

#include "features/company/IconOrBorderInfoData.h"
#include "features/guild/MemberInfoData.h"
#include "features/missions/TaskInfoData.h"
#include "features/pve/PveStageInfoData.h"
#include "model/login.h"
#include "model/properties.h"
#include "model/secretaries.h"

namespace {

template <class Record, class Layout> Bytes written(const Record& record, Layout layout)
{
    Writer out;
    WireWriter wire(out);
    wire.record(record, layout);
    return out.take();
}

// The reader must neither fail nor have bytes left over: leftovers would mean that the layout read
// less than it wrote.
template <class Record, class Layout> Record readBack(const Bytes& bytes, Layout layout)
{
    Reader in(bytes);
    Record record;
    WireReader wire(in);
    wire.record(record, layout);
    EXPECT_FALSE(in.failed());
    EXPECT_EQ(in.left(), 0u);
    return record;
}

}  // namespace

TEST(Wire, LayoutsAreByteForByteWhatTheServerSends)
{
    TaskInfoData task;
    task.id = 7;
    task.title = "t";
    task.rewards = {{.type = 6, .icon = "i", .cnt = 9}};
    task.forward = {.type = 1, .val = 3, .cnt = 2, .vipLevel = 1};
    // The order of these calls is the format itself. The s16 of 1 counts the rewards, and the five
    // values after it are the one reward, with zeros and empty texts for fields left at their
    // defaults.
    Bytes expected = Writer()
                         .s32(7)
                         .text("")
                         .text("t")
                         .text("")
                         .text("")
                         .s32(0)
                         .s16(1)
                         .s32(6)
                         .s32(0)
                         .text("i")
                         .s32(9)
                         .s32(0)
                         .s32(1)
                         .s32(3)
                         .s32(2)
                         .s32(1)  // embedded: no count before it
                         .take();
    EXPECT_EQ(written(task, missionLayout), expected);

    CompanyInfoData company;
    company.id = Long(1, 2);
    company.descParam = 5;
    // This layout sends descParam before the id. The bytes are kept in a variable that outlives
    // the reader.
    Reader ranking(expected = written(company, rankingLayout));
    EXPECT_EQ(ranking.s32(), 5);
    EXPECT_EQ(ranking.id(), Long(1, 2));
}

TEST(Wire, WhatALayoutDoesNotCarryKeepsItsDefault)
{
    ItemInfoData item;
    item.id = 3;
    item.useGetNum = 4;
    item.combineId = 5;
    item.stageSis = {{.name = "s", .isOpen = 1}};
    item.itemSis = {{.name = "made", .qualityOrType = 2}};
    auto whole = readBack<ItemInfoData>(written(item, itemLayout), itemLayout);
    EXPECT_EQ(whole.combineId, 5);
    EXPECT_EQ(whole.stageSis.at(0).isOpen, 1);
    EXPECT_EQ(whole.itemSis.at(0).qualityOrType, 2);
    // The short layout leaves out combineId and the stages, so they keep the values of a fresh
    // record, while useGetNum comes through.
    auto brief = readBack<ItemInfoData>(written(item, shortItemLayout), shortItemLayout);
    EXPECT_EQ(brief.useGetNum, 4);
    EXPECT_EQ(brief.combineId, 0);
    EXPECT_TRUE(brief.stageSis.empty());
}

TEST(Wire, ListsWithoutRecords)
{
    const std::vector<std::string> icons = {"lan", ""};
    const std::vector<Long> party = {Long(1, 2), Long()};
    Writer out;
    WireWriter writer(out);
    writer(icons, party);
    // A list is an s16 count followed by its elements; an empty text and a default Long are
    // elements like others and are counted.
    EXPECT_EQ(out.bytes(), Writer().s16(2).text("lan").text("").s16(2).id(Long(1, 2)).id(Long()).bytes());

    std::vector<std::string> readIcons;
    std::vector<Long> readParty;
    Reader in(out.bytes());
    WireReader reader(in);
    reader(readIcons, readParty);
    EXPECT_EQ(readIcons, icons);
    EXPECT_EQ(readParty, party);
}

TEST(Wire, CountsThatLieFailTheReader)
{
    // One list claims -1 entries, the other 32767 with bytes for two numbers. The list may not
    // grow to the claimed count, and the failure is to be seen on the reader, not as an exception.
    for (Bytes bytes : {Writer().s16(-1).s32(0).take(), Writer().s16(32767).s32(1).s32(2).take()}) {
        Reader in(bytes);
        EXPECT_LE(WireReader(in).list<KeyValuePairData>(keyValueLayout).size(), 2u);
        EXPECT_TRUE(in.failed());
    }
}
