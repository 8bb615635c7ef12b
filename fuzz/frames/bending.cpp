/*
 * Spoils server messages in their values while keeping them readable. The survey for a message's
 * id turns its body into an outline of fields with their begin and end; chosen fields get odd
 * bytes of their own kind, and the bytes around them stay. The number called how selects the odd
 * value, so the same dice bend a message the same way. Texts and lists may change their length and
 * move what follows, so each bend takes a new outline.
 */
#include <algorithm>
#include <limits>

#include "core/net/Data.h"
#include "fuzz/frames/Message.h"

namespace {

using Span = std::span<const uint8_t>;

// Any how is valid, as it wraps round the choices, but the list must not be empty.
template <class Choice> Choice pick(size_t how, std::initializer_list<Choice> choices)
{
    return choices.begin()[how % choices.size()];
}

Bytes oddNumber(int64_t was, size_t how)
{
    // Calculated in 64 bits, so that was + 1 and -was cannot overflow; the cast below wraps them
    // to 32.
    const auto odd = pick<int64_t>(how, {0, -1, 1, 2, 3, 7, 13, 100, 9999, 1 << 24, was + 1, was - 1, -was});
    const int64_t extreme = how % 2 == 0 ? INT32_MAX : INT32_MIN;
    // Two in five are extremes: 6 gives INT32_MAX, while 7 gives the choice at index 7, which is
    // 100.
    return Writer().s32(int32_t(how % 5 < 2 ? extreme : odd)).take();
}

Bytes oddReal(float was, size_t how)
{
    using Limits = std::numeric_limits<float>;
    return Writer().f32(pick(how, {0.f, -1.f, 1e-30f, 3e9f, 1e30f, Limits::infinity(), Limits::quiet_NaN(), was * 100})).take();
}

Bytes oddId(uint64_t was, size_t how)
{
    return Writer().id(Long(pick<uint64_t>(how, {0, 1, was + 1, was * 1000, INT64_MAX, 1ull << 63, UINT64_MAX}))).take();
}

Bytes oddText(const std::string& was, size_t how)
{
    // Cut by bytes, so a character of several bytes may be split. "30,20" gives "30" and ",20".
    const std::string half = was.substr(0, was.size() / 2), line(3000, 'W');
    return Writer()
        .text(pick<std::string>(how,
                                {"", "x", "0", "-1", "99999999999", ",", "1,2,,-3", "|", "a|b", "../..", "{0}%s\n\n", "\xFF\xC0",
                                 "<font size='9999'><a href='event:'>&", half, was.substr(half.size()), was + "," + half, line}))
        .take();
}

Bytes oddBytes(Span was, size_t how)
{
    Bytes odd(was.begin(), was.end());
    // Either cut short, with 128 leaving half, or changed at scattered places: 3 adds 3 to the
    // bytes at 3, 13, 23 and so on. A field of at most how bytes then stays as it was.
    if (how % 4 == 0) odd.resize(odd.size() * how / 256);
    for (size_t at = how; how % 4 != 0 && at < odd.size(); at += 1 + how * how) odd[at] = uint8_t(odd[at] + how);
    return Writer().s16(int16_t(odd.size())).raw(odd).take();
}

Bytes oddList(std::vector<Span> entries, size_t how)
{
    // A copy to choose from, since the cases change entries itself.
    const std::vector<Span> was = entries;
    switch (was.empty() ? 0 : how % 6) {
    case 0: entries.clear(); break;
    case 1: entries = {was[how / 6 % was.size()]}; break;
    case 2: entries.erase(entries.begin() + ptrdiff_t(how / 6 % was.size())); break;
    case 3: entries.insert(entries.end(), was.begin(), was.end()); break;
    case 4: std::ranges::reverse(entries); break;
    // Repeats the last entry: 5 adds one, 227 adds 38.
    case 5: entries.resize(was.size() + 1 + how / 6, was.back()); break;
    }
    Writer out;
    out.s16(int16_t(entries.size()));
    for (Span entry : entries) out.raw(entry);
    return out.take();
}

Span bytesOf(const WireField& field, Span body) { return body.subspan(field.begin, field.end - field.begin); }

std::vector<Span> entriesOf(const WireField& list, const Outline& outline, Span body)
{
    std::vector<Span> entries;
    // Past the count of two bytes. Only an entry that begins where the last one ended belongs to
    // this list, which passes over the entries of lists nested inside. A list from 10 to 20 with
    // two entries of four bytes is found at 12 and 16, and ends at 20.
    size_t next = list.begin + 2;
    for (const WireField& field : outline) {
        if (field.kind != WireField::entry || field.begin != next || next == list.end) continue;
        entries.push_back(bytesOf(field, body));
        next = field.end;
    }
    return entries;
}

Bytes oddField(const WireField& field, const Outline& outline, Span body, size_t how)
{
    Reader was(bytesOf(field, body));
    switch (field.kind) {
    case WireField::number: return oddNumber(was.s32(), how);
    case WireField::real: return oddReal(was.f32(), how);
    case WireField::id: return oddId(was.id().bits(), how);
    case WireField::text: return oddText(was.text(), how);
    case WireField::bytes: return oddBytes(was.raw(was.u16()), how);
    // Only lists get here, as neither caller passes an entry.
    default: return oddList(entriesOf(field, outline, body), how);
    }
}

Outline outlineOf(const Message& message)
{
    Reader in(message.body);
    return surveys().at(message.id)(in);
}

// The kind is chosen first, or the few lists of a long message would be lost among its numbers.
void bendOne(Message& message, std::mt19937& dice)
{
    using enum WireField::Kind;
    const size_t kind = dice(), place = dice(), how = dice() % 256;
    const Outline outline = outlineOf(message);
    // Numbers and lists stand here twice to be chosen more often. If the message has no field of
    // the chosen kind, the next ones are tried in turn.
    const WireField::Kind kinds[] = {number, list, text, number, id, real, bytes, list};
    Outline alike;
    for (size_t tried = 0; tried < std::size(kinds) && alike.empty(); ++tried)
        for (const WireField& field : outline)
            if (field.kind == kinds[(kind + tried) % std::size(kinds)]) alike.push_back(field);
    if (alike.empty()) return;

    const Span body = message.body;
    const WireField field = alike[place % alike.size()];
    // From 232 on, how - 231 is the distance to the neighbour, 1 to 24: with three alike and the
    // second chosen, 232 takes the third. A list keeps its own bytes then, since another's entries
    // may have a different layout.
    Writer out;
    out.raw(body.first(field.begin));
    if (how >= 232)  // the value of a neighbour: sound, and in the wrong place
        out.raw(bytesOf(field.kind == list ? field : alike[(place + how - 231) % alike.size()], body));
    else
        out.raw(oddField(field, outline, body, how));
    out.raw(body.subspan(field.end));
    // The frame's length has 16 bits and counts four bytes besides the body. A bend that would
    // exceed it is dropped.
    if (out.bytes().size() + 4 <= 0xFFFF) message.body = out.take();
}

// A sum overflows only when its parts are large together, so half of the time they all become the same.
void bendNumbers(Message& message, std::mt19937& dice)
{
    // One number in rarity is changed, on average. An even same is shared by them all, and halved
    // first, or how would always be even: 12 becomes 6, which makes each chosen 32-bit integer
    // INT32_MAX.
    const size_t rarity = 1 + dice() % 8, same = dice();
    const Outline outline = outlineOf(message);
    for (const WireField& field : outline) {
        const bool isNumber = field.kind == WireField::number || field.kind == WireField::real || field.kind == WireField::id;
        if (!isNumber || dice() % rarity != 0) continue;
        const Bytes odd = oddField(field, outline, message.body, same % 2 == 0 ? same / 2 : dice());
        // Overwrites in place, so an odd value must be as long as the old one; that keeps the
        // outline valid throughout the loop.
        std::ranges::copy(odd, message.body.data() + field.begin);
    }
}

}  // namespace

const std::map<MessageType, Survey>& surveys()
{
    static const auto all = [] {
        std::map<MessageType, Survey> byId;
        // If two features survey the same id, the first one stays.
        for (const ServerMessage& feature : Data::serverMessages())
            byId.insert(feature.surveys().begin(), feature.surveys().end());
        return byId;
    }();
    return all;
}

Message bent(Message message, std::mt19937& dice)
{
    const bool isStorm = dice() % 2 == 0;
    // Without a storm there are one to three bends, with one none to two. The storm comes last, so
    // it also reaches the entries that bends have added.
    for (size_t bends = dice() % 3 + !isStorm; bends > 0; --bends) bendOne(message, dice);
    if (isStorm) bendNumbers(message, dice);
    return message;
}
