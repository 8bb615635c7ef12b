/*
 * Compares decoding records through a layout description with code that reads each field by name.
 * bag encodes ten thousand copies of one item with the layout, and both benchmarks decode those
 * same bytes into ItemInfoData. The client goes through WireReader and itemLayout, the floor
 * through Hand. The order of reads in the floor repeats the layout's order, so the two have to be
 * changed together.
 */
#include <cstring>

#include "bench.h"
#include "model/items.h"

// A bag of 10,000 items, decoded by its layout and by hand.

namespace {

const Bytes& bag()
{
    // Encoded on the first call and kept, so both sides read one buffer and Hand's pointer into it
    // stays valid.
    static const Bytes bytes = [] {
        ItemInfoData item{.id = 20415,
                          .uuid = "00000000000f4240",
                          .name = "黄金怀表",
                          .icon = "item_watch",
                          .ownCnt = 3,
                          .itemType = 21,
                          .desc = "它走得比董事会还准。",
                          .sellPrice = 1200,
                          .stageSis = {{.icon = "stage_harbour", .name = "海港", .chapterId = 3, .stageId = 12, .isOpen = 1},
                                       {.icon = "stage_bank", .name = "银行", .chapterId = 5, .stageId = 31}},
                          .secrSis = {{.icon = "lan", .name = "兰", .qualityOrType = 3, .secrType = 2}},
                          .itemSis = {{.icon = "item_clock", .name = "座钟", .qualityOrType = 4}}};
        Writer out;
        WireWriter(out).list(std::vector(10000, item), itemLayout);
        return out.take();
    }();
    return bytes;
}

// Trusts the bytes, as nothing in the client may.
struct Hand {
    // Points into the caller's bytes without owning them, and moves on past whatever is read.
    const uint8_t* at;
    // Numbers are sent with the high byte first, so the bytes 0x27 0x10 are swapped to 0x2710,
    // which is 10000. They can lie at odd addresses after a text, hence memcpy and no cast
    // pointer.
    int16_t count()
    {
        uint16_t value;
        std::memcpy(&value, at, 2);
        at += 2;
        return int16_t(__builtin_bswap16(value));
    }
    void read(int32_t& value)
    {
        uint32_t raw;
        std::memcpy(&raw, at, 4);
        at += 4;
        value = int32_t(__builtin_bswap32(raw));
    }
    void read(std::string& text)
    {
        // The length goes back to unsigned, or a text of 40,000 bytes would have a negative size.
        // The size counts bytes, so a Chinese character in UTF-8 takes three.
        const auto size = uint16_t(count());
        text.assign(reinterpret_cast<const char*>(at), size);
        at += size;
    }
};

void client(benchmark::State& state)
{
    for (auto _ : state) {
        Reader in(bag());
        auto items = WireReader(in).list<ItemInfoData>(itemLayout);
        // If a field were read in the wrong size or order, what follows would shift, so a right
        // value near the end of the data speaks for the records before it.
        mustHold(!in.failed() && items.back().stageSis.at(1).stageId == 31, "the records are read");
        benchmark::DoNotOptimize(items);
    }
}

void floor(benchmark::State& state)
{
    for (auto _ : state) {
        Hand in{bag().data()};
        std::vector<ItemInfoData> items(size_t(in.count()));
        for (ItemInfoData& item : items) {
            in.read(item.id);
            // The order in these lists is the order on the wire. Nothing in the bytes names a
            // field, so two swapped entries of one type would exchange their values without an
            // error.
            for (auto* field : {&item.uuid, &item.name, &item.icon}) in.read(*field);
            for (auto* field : {&item.ownCnt, &item.itemType, &item.unlockLevel}) in.read(*field);
            in.read(item.desc);
            for (auto* field : {&item.sellPriceType, &item.sellPrice, &item.buypricetype, &item.buybaseprice, &item.canSell,
                                &item.quality, &item.useGetType, &item.useGetNum})
                in.read(*field);
            // A nested list starts with its count. The vector gets its full size first, and its
            // entries are then filled in place.
            item.stageSis.resize(size_t(in.count()));
            for (DescSimpleInfoData& stage : item.stageSis) {
                in.read(stage.icon);
                in.read(stage.name);
                for (auto* field : {&stage.qualityOrType, &stage.chapterId, &stage.stageId, &stage.stageCntMax,
                                    &stage.stageCntCur, &stage.type, &stage.isOpen})
                    in.read(*field);
            }
            // Stages, secretaries and items share one struct but not one wire form: a stage sends
            // nine fields, a secretary four and an item three. What is not sent keeps its default.
            item.secrSis.resize(size_t(in.count()));
            for (DescSimpleInfoData& secretary : item.secrSis) {
                in.read(secretary.icon);
                in.read(secretary.name);
                in.read(secretary.qualityOrType);
                in.read(secretary.secrType);
            }
            item.itemSis.resize(size_t(in.count()));
            for (DescSimpleInfoData& made : item.itemSis) {
                in.read(made.icon);
                in.read(made.name);
                in.read(made.qualityOrType);
            }
            in.read(item.shopSis);
            for (auto* field : {&item.sctype, &item.reqCnt, &item.combineId, &item.enhValuePer}) in.read(*field);
        }
        mustHold(items.back().stageSis.at(1).stageId == 31, "the records are read");
        benchmark::DoNotOptimize(items);
    }
}

}  // namespace

BENCHMARK(client)->Name("records/client")->Unit(benchmark::kMillisecond);
BENCHMARK(floor)->Name("records/floor")->Unit(benchmark::kMillisecond);
