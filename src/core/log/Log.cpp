#include "core/log/Log.h"

#include <cstdio>

namespace Log {
namespace {

std::string text(const Value& value);

template <class List> std::string join(const List& values)
{
    std::string line;
    for (const Value& value : values) {
        if (&value != &*values.begin()) line += ',';
        line += text(value);
    }
    return line;
}

std::string text(const Value& value) { return value.kind() == Value::Kind::list ? join(value.items()) : value.text(); }

}  // namespace

void write(Level, std::initializer_list<Value> values) { console(join(values)); }

void console(const std::string& line) { std::fprintf(stderr, "%s\n", line.c_str()); }

}  // namespace Log
