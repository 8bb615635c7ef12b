#pragma once
#include "core/log/Log.h"
#include "core/mvc/Core.h"

// The developer's console. It knows no commands yet.
class TestMain : public engine::Object {
public:
    static TestMain& Instance() { return Core::createObject<TestMain>(); }
    void clientDebugCmd(const std::vector<std::string>& words) { Log::info("console", words.at(0)); }
};
