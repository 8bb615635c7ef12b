#pragma once
#include <vector>

#include "core/names.h"

// A wire layout is written once, beside its record, as a generic lambda that names the fields in wire
// order. The client reads by it, the development server writes by it:
//
//     inline constexpr auto stageLayout = [](auto& wire, auto& stage) {
//         wire(stage.icon, stage.name, stage.chapterId);
//         wire.list(stage.prizes, prizeLayout);
//     };
//     auto stages = WireReader(in).list<StageInfoData>(stageLayout);
//
// int32_t is 4 bytes, double a 32-bit real, a text has a 16-bit count of bytes, Long is 8 bytes, and a
// list has a signed 16-bit count: of records by their layout, or of numbers, texts, ids or bytes. A
// count below 0 fails the reader.

// What stands in lists without a layout.
template <class Field>
concept Listed = std::is_same_v<Field, int32_t> || std::is_same_v<Field, std::string> || std::is_same_v<Field, Long>;

// Where the fields of a body stand, each after those within it: for a fuzzer that changes one and leaves the rest readable.
struct WireField {
    enum Kind { number, real, text, id, bytes, list, entry } kind;
    size_t begin, end;
};
using Outline = std::vector<WireField>;

class WireReader {
public:
    explicit WireReader(Reader& in, Outline* outline = nullptr) : in_(in), outline_(outline) {}

    template <class... Fields> void operator()(Fields&... fields) { (read(fields), ...); }
    template <class Record, class Layout> void record(Record& record, Layout layout) { layout(*this, record); }
    template <class Record, class Layout> void list(std::vector<Record>& records, Layout layout)
    {
        const size_t begin = in_.position();
        records.clear();
        for (size_t left = count(); left > 0 && !in_.failed(); --left) {
            const size_t entry = in_.position();
            layout(*this, records.emplace_back());
            note(WireField::entry, entry);
        }
        note(WireField::list, begin);
    }
    template <class Record, class Layout> std::vector<Record> list(Layout layout)
    {
        std::vector<Record> records;
        list(records, layout);
        return records;
    }
    // One field.
    void read(int32_t& value);
    void read(double& value);
    void read(std::string& value);
    void read(Long& value);
    void read(Bytes& bytes);
    template <Listed Field> void read(std::vector<Field>& fields)
    {
        list(fields, [](WireReader& wire, Field& field) { wire.read(field); });
    }
    template <class Record, class Layout> void read(Record& one, Layout layout) { record(one, layout); }
    template <class Record, class Layout> void read(std::vector<Record>& all, Layout layout) { list(all, layout); }

private:
    size_t count();
    void note(WireField::Kind kind, size_t begin);

    Reader& in_;
    Outline* outline_;
};

// A record, or a list of records, with its layout: how both are given to what sends messages.
template <class Value, class Layout> struct LaidOut {
    const Value& value;
    Layout layout;
};
template <class Value, class Layout> LaidOut<Value, Layout> with(const Value& value, Layout layout) { return {value, layout}; }

class WireWriter {
public:
    explicit WireWriter(Writer& out) : out_(out) {}

    template <class... Fields> void operator()(const Fields&... fields) { (write(fields), ...); }
    template <class Record, class Layout> void record(const Record& record, Layout layout) { layout(*this, record); }
    template <class Record, class Layout> void list(const std::vector<Record>& records, Layout layout)
    {
        count(records.size());
        for (const Record& record : records) layout(*this, record);
    }
    // One field.
    void write(int32_t value) { out_.s32(value); }
    void write(double value) { out_.f32(float(value)); }
    void write(std::string_view value) { out_.text(value); }
    void write(Long value) { out_.id(value); }
    template <Listed Field> void write(const std::vector<Field>& fields)
    {
        list(fields, [](WireWriter& wire, const Field& field) { wire.write(field); });
    }
    void write(const Bytes& bytes)
    {
        count(bytes.size());
        out_.raw(bytes);
    }
    template <class Record, class Layout> void write(const LaidOut<Record, Layout>& one) { record(one.value, one.layout); }
    template <class Record, class Layout> void write(const LaidOut<std::vector<Record>, Layout>& all)
    {
        list(all.value, all.layout);
    }

private:
    void count(size_t size)
    {
        if (size > 0x7FFF) throw std::length_error("a list of " + std::to_string(size) + " entries is too long to send");
        out_.s16(int16_t(size));
    }

    Writer& out_;
};
