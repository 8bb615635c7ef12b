#include "engine/base/log.h"

#include <cstdio>

namespace engine {
namespace {

void toStandardError(const std::string& line) { std::fprintf(stderr, "%s\n", line.c_str()); }

void (*sink)(const std::string&) = toStandardError;

}  // namespace

void log(const std::string& line) { sink(line); }
void setLog(void (*newSink)(const std::string&)) { sink = newSink ? newSink : toStandardError; }

}  // namespace engine
