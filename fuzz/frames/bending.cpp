#include <algorithm>
#include <limits>

#include "core/net/Data.h"
#include "fuzz/frames/Message.h"

namespace {

using Span = std::span<const uint8_t>;

template <class Choice> Choice pick(size_t how, std::initializer_list<Choice> choices)
{
    return choices.begin()[how % choices.size()];
}

Bytes oddNumber(int64_t was, size_t how)
{
    const auto odd =
        pick<int64_t>(how, {0, -1, 1, 2, 3, 7, 13, 100, 9999, 1 << 24, INT32_MAX, INT32_MIN, was + 1, was - 1, -was});
    return Writer().s32(int32_t(odd)).take();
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
    if (how % 4 == 0) odd.resize(odd.size() * how / 256);
    for (size_t at = how; how % 4 != 0 && at < odd.size(); at += 1 + how * how) odd[at] = uint8_t(odd[at] + how);
    return Writer().s16(int16_t(odd.size())).raw(odd).take();
}

Bytes oddList(std::vector<Span> entries, size_t how)
{
    const std::vector<Span> was = entries;
    switch (was.empty() ? 0 : how % 6) {
    case 0: entries.clear(); break;
    case 1: entries = {was[how / 6 % was.size()]}; break;
    case 2: entries.erase(entries.begin() + ptrdiff_t(how / 6 % was.size())); break;
    case 3: entries.insert(entries.end(), was.begin(), was.end()); break;
    case 4: std::ranges::reverse(entries); break;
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
    default: return oddList(entriesOf(field, outline, body), how);
    }
}

}  // namespace

const std::map<MessageType, Survey>& surveys()
{
    static const auto all = [] {
        std::map<MessageType, Survey> byId;
        for (const ServerMessage& feature : Data::serverMessages())
            byId.insert(feature.surveys().begin(), feature.surveys().end());
        return byId;
    }();
    return all;
}

// The kind is chosen first, or the few lists of a long message would be lost among its numbers.
void bend(Message& message, Bend bend)
{
    using enum WireField::Kind;
    Reader in(message.body);
    const Outline outline = surveys().at(message.id)(in);
    const WireField::Kind kinds[] = {number, list, text, number, id, real, bytes, list};
    Outline alike;
    for (size_t tried = 0; tried < std::size(kinds) && alike.empty(); ++tried)
        for (const WireField& field : outline)
            if (field.kind == kinds[(bend.kind + tried) % std::size(kinds)]) alike.push_back(field);
    if (alike.empty()) return;

    const Span body = message.body;
    const WireField field = alike[bend.field % alike.size()];
    Writer out;
    out.raw(body.first(field.begin));
    if (bend.how >= 232)  // the value of a neighbour: sound, and in the wrong place
        out.raw(bytesOf(field.kind == list ? field : alike[(bend.field + bend.how - 231) % alike.size()], body));
    else
        out.raw(oddField(field, outline, body, bend.how));
    out.raw(body.subspan(field.end));
    if (out.bytes().size() + 4 <= 0xFFFF) message.body = out.take();
}
