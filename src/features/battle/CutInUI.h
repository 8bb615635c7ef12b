#pragma once
#include "core/names.h"
#include "engine/display/Container.h"

// What is seen and heard of cut-ins: the darkened window, and on it one timeline after the other. Whose turn it is
// says the battle's clock. Touches go through to the controls.
class CutInUI : public engine::Container {
public:
    void play(const std::string& roleRes, const std::string& cutin, bool isMirror);  // an unknown key only darkens
    void end();
    void destroy() override;

private:
    void init() override;
    void removeClips();

    Ref<engine::Container> contentUI_;
    std::vector<int> clips_;
};
