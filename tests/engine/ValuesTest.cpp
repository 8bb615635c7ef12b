/*
 * Pins down the conversions and containers that the engine rests on: numbers, 64-bit ids, text
 * counted in UTF-16 units, loosely typed values, byte buffers, signals and the error guard. Bad
 * input mostly yields a fixed result, such as NaN, 0 or an empty text, while a wrong type asked of
 * a Value and broken packed data throw. The tables list the borders where a conversion changes its
 * behaviour.
 */
#include <gtest/gtest.h>

#include "engine/base/Signal.h"
#include "engine/base/Value.h"
#include "engine/base/guard.h"
#include "engine/base/numbers.h"
#include "engine/base/text16.h"
#include "engine/io/bytes.h"

using namespace engine;

TEST(Numbers, RealsBecomeIntegers)
{
    // The fraction is cut off towards zero and the rest wraps at 32 bits: 4294967297 is 2^32 + 1
    // and becomes 1. What is not finite becomes 0.
    struct {
        double real;
        int32_t integer;
    } rows[] = {{2.9, 2},      {-2.9, -2}, {2147483648.0, INT32_MIN}, {4294967297.0, 1}, {-4294967297.0, -1}, {NaN, 0},
                {INFINITY, 0}, {1e300, 0}};
    for (auto& row : rows) EXPECT_EQ(toInt(row.real), row.integer) << row.real;
    // A half goes up, not away from zero, so -12.5 becomes -12.
    EXPECT_EQ(nearest(-12.5), -12);
    EXPECT_EQ(nearest(12.5), 13);
    EXPECT_TRUE(std::isnan(lesser(1, NaN)) && std::isnan(greater(NaN, 1)));
}

TEST(Numbers, RealsBecomeTextsAndBack)
{
    // The exponent form begins at 1e21 and below 0.000001, and a negative zero loses its sign.
    struct {
        double real;
        const char* text;
    } rows[] = {{0.1, "0.1"},           {-0.0, "0"},
                {100000, "100000"},     {1e20, "100000000000000000000"},
                {1e21, "1e+21"},        {1e-7, "1e-7"},
                {0.000001, "0.000001"}, {NaN, "NaN"},
                {-2.5, "-2.5"},         {1.0 / 3, "0.3333333333333333"}};
    for (auto& row : rows) EXPECT_EQ(toText(row.real), row.text);

    struct {
        const char* text;
        double real;
    } reads[] = {{"", 0}, {"  ", 0}, {" 12 ", 12}, {"0x1F", 31}, {"-3.5e2", -350}, {".5", 0.5}, {"1e999", INFINITY}};
    for (auto& row : reads) EXPECT_EQ(toNumber(row.text), row.real) << row.text;
    // The whole text has to be a number, unlike with strtod, which would read 12 from "12a" and
    // accept "inf" and "nan".
    for (const char* bad : {"12a", "0x", "0xG", "abc", "-", "1,2", "inf", "nan", "--1"})
        EXPECT_TRUE(std::isnan(toNumber(bad))) << bad;
}

TEST(Long, HexAndRealForms)
{
    EXPECT_EQ(Long(1, 255).toString16(), "00000001000000ff");
    EXPECT_EQ(Long::hexToLong("00000001000000FF"), Long(1, 255));
    // The first eight digits are the high word, so a short text fills only that one.
    EXPECT_EQ(Long::hexToLong("12"), Long(0x12, 0));
    EXPECT_EQ(Long::numberToLong(4294967301.0), Long(1, 5));
    // The sign is not carried into the high word, which stays 0.
    EXPECT_EQ(Long::numberToLong(-1), Long(0, 0xFFFFFFFF));
    // A double cannot hold 2^64 - 1 and rounds it to 2^64.
    EXPECT_EQ(Long(0xFFFFFFFF, 0xFFFFFFFF).toNumber(), 18446744073709551616.0);
    EXPECT_FALSE(Long::compare(Long(), Long()));
    EXPECT_TRUE(Long().isEqual(Long()));
}

TEST(Text16, CountsLikeTheServer)
{
    const std::string text = "a中😀b";  // 1 + 1 + 2 + 1 units
    EXPECT_EQ(text16::length(text), 5u);
    EXPECT_EQ(text16::cut(text, 1, 1), "中");
    EXPECT_EQ(text16::cut(text, 2, 1), "😀");  // never split
    EXPECT_EQ(text16::cut(text, 4), "b");
    // The place is counted in units, 1 + 1 + 2 = 4, where the byte offset would be 8.
    EXPECT_EQ(text16::find(text, "b"), 4u);
    EXPECT_EQ(text16::length("\xE4\xB8"), 2u);  // cut short: one unit a byte
}

TEST(Value, ReadsConvertAndNeverFail)
{
    Value none;
    EXPECT_TRUE(std::isnan(none.number()));
    EXPECT_EQ(none.integer(), 0);
    EXPECT_EQ(none["a"]["b"].text(), "");
    Value row = Value::map({{"name", "Ann"}, {5095, 12}});
    Value same = row;
    same.set("name", "Bea");
    EXPECT_EQ(row["name"].text(), "Bea");  // shared
    EXPECT_EQ(row[5095].text(), "12");
    EXPECT_EQ(Value("0x10").integer(), 16);
    struct Mail {
        int id;
    };
    EXPECT_EQ(Value::of(Mail{7}).as<Mail>().id, 7);
    EXPECT_THROW(row.as<Mail>(), std::runtime_error);
}

TEST(Bytes, AShortBufferFailsOnceAndForAll)
{
    Bytes bytes = Writer().s32(-2).text("中").id(Long(1, 2)).f32(0.5f).take();
    Reader reader(bytes);
    EXPECT_EQ(reader.s32(), -2);
    EXPECT_EQ(reader.text(), "中");
    EXPECT_EQ(reader.id(), Long(1, 2));
    EXPECT_EQ(reader.f32(), 0.5f);
    EXPECT_FALSE(reader.failed());
    EXPECT_EQ(reader.u8(), 0);
    EXPECT_TRUE(reader.failed());

    // The length claims 500 bytes and one follows. The failure sticks, so the 'x' is not handed
    // out by the next read either.
    Bytes cut = Writer().u16(500).u8('x').take();
    Reader lying(cut);
    EXPECT_EQ(lying.text(), "");
    EXPECT_EQ(lying.u8(), 0);  // what follows a failure is never read
}

TEST(Bytes, InflateIsCapped)
{
    Bytes zeros(100000), packed = deflate(zeros);
    EXPECT_EQ(inflate(packed), zeros);
    // The limit is one byte less than the content needs.
    EXPECT_THROW(inflate(packed, 99999), InflateError);
    packed.resize(packed.size() / 2);
    EXPECT_THROW(inflate(packed), InflateError);
}

namespace {
struct Listener : Object {
    void hear(int value) { sum += value; }
    void poke() { ++sum; }
    // Drops what may be the last reference to this object and then still writes to it, so the
    // caller has to keep it alive until the call returns.
    void leave()
    {
        self = nullptr;
        ++sum;
    }
    int sum = 0;
    Ref<Listener> self;
};
int freeCalls = 0;
void freeFunction(int) { ++freeCalls; }
}  // namespace

TEST(Callback, HasAnIdentityAndEndsWithItsObject)
{
    Signal<int> signal;
    auto listener = make<Listener>();
    signal.add({listener, &Listener::hear});
    signal.add({listener, &Listener::hear});  // the same one
    signal.add({listener, &Listener::poke});
    signal.add(freeFunction);
    signal(10);
    // hear counts once although it was added twice, and poke takes no argument though the signal
    // passes one: 10 + 1 = 11.
    EXPECT_EQ(listener->sum, 11);
    EXPECT_EQ(freeCalls, 1);
    signal.remove({listener, &Listener::hear});
    signal(10);
    EXPECT_EQ(listener->sum, 12);
    listener = nullptr;
    signal(10);  // nobody is there, and nothing happens
    EXPECT_EQ(freeCalls, 3);

    auto last = make<Listener>();
    WeakRef<Listener> seen = last;
    last->self = last;
    // Gives away the last reference from outside, so only the object's own self keeps it until
    // leave() clears that.
    signal.add({std::exchange(last, nullptr), &Listener::leave});
    signal(10);  // lives through its own call
    EXPECT_FALSE(seen);
}

TEST(Signal, MayChangeWhileItIsCalled)
{
    Signal<> signal;
    std::string order;
    // It needs a name, since remove() finds a callback by its identity.
    Callback<void()> second = [&] { order += "2"; };
    signal.add([&] {
        order += "1";
        signal.remove(second);
        signal.add([&] { order += "4"; });
    });
    signal.add(second);
    signal.add([&] { order += "3"; });
    signal();
    // A callback removed during a call is skipped in that same call, and one added waits for the
    // next.
    EXPECT_EQ(order, "13");
    signal.newestFirst();
    // The call in reverse order adds "431" to the text. The "4" that is added during it is again
    // left out.
    EXPECT_EQ(order, "13431");
}

TEST(Guard, ReportsAndGoesOn)
{
    std::string report;
    setErrorHandler([&](const std::string& title, const std::string& text) {
        report = title + ": " + text;
        // Were this handled too, the handler would call itself without end.
        reportError("again", "from inside");  // dropped
    });
    Ref<Listener> none;
    EXPECT_FALSE(guard("frame", [&] { none->poke(); }));
    EXPECT_EQ(report, "frame: empty reference");
    // The handler refers to a local variable, so it must not outlive the test.
    setErrorHandler(nullptr);
}
