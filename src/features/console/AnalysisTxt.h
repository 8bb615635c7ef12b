#pragma once
#include <map>

#include "core/load/FileList.h"
#include "features/fight/FighterData.h"

// Reads the design tables of "assets/test/table/" into fighters with their skills. docs/console.md has their form.
class AnalysisTxt : public engine::Object {
public:
    using Texts = std::map<std::string, std::string>;  // by the file's name without its extension

    void reload();
    Callback<void()> loadCallback;  // not when a file is missing
    void analysisData(Texts texts);

    std::map<int32_t, FighterData> FighterDict;  // by id; made anew by each load

private:
    Ref<FileList> batch_;
    Texts texts_;
};
