/*
 * Reads single fields from a body and, when an outline is given, notes where each stood. The
 * position is taken before anything is read, so the span of a byte list includes its count.
 */
#include "core/net/Wire.h"

void WireReader::read(int32_t& value)
{
    const size_t begin = in_.position();
    value = in_.s32();
    note(WireField::number, begin);
}

void WireReader::read(double& value)
{
    const size_t begin = in_.position();
    value = in_.f32();
    note(WireField::real, begin);
}

void WireReader::read(std::string& value)
{
    const size_t begin = in_.position();
    value = in_.text();
    note(WireField::text, begin);
}

void WireReader::read(Long& value)
{
    const size_t begin = in_.position();
    value = in_.id();
    note(WireField::id, begin);
}

void WireReader::read(Bytes& bytes)
{
    const size_t begin = in_.position();
    const auto raw = in_.raw(count());
    bytes.assign(raw.begin(), raw.end());
    note(WireField::bytes, begin);
}

size_t WireReader::count()
{
    const int count = in_.s16();
    // A failed reader gives 0, so list() reads no entries after a negative count or on a body
    // already damaged.
    if (count < 0) in_.fail();
    return in_.failed() ? 0 : size_t(count);
}

void WireReader::note(WireField::Kind kind, size_t begin)
{
    if (outline_) outline_->push_back({kind, begin, in_.position()});
}
