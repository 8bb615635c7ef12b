#pragma once
#include "core/ui/panels/BasePanel.h"

// A dark sheet that hides what lies below from touches and tells of a finger lifted on it.
class MaskSprite : public engine::Container {
public:
    MaskSprite(double width, double height) : width_(width), height_(height) {}
    void init() override;
    Callback<void()> touchCallback;

private:
    double width_, height_;
};

// The open panels, in ascending type, with one dark mask directly below the topmost. A page closes
// every open panel, any other closes the open one of its own type.
class PanelLayer : public engine::Container {
public:
    void init() override;

    std::vector<Ref<BasePanel>> replacedBy(const BasePanel& panel) const;  // who has to go first, the topmost first
    void addView(const Ref<BasePanel>& panel);
    bool closeView(BasePanel* panel);  // takes it off at once; false when it is not open
    void closeAll();                   // asks each to close, the topmost first
    void addTop(uint32_t uid);         // counts as the topmost until the next one opens; it is drawn where it was

    bool hasShow(uint32_t uid) const { return searchBasePanelIndex(uid) >= 0; }
    int searchBasePanelIndex(uint32_t uid) const;
    Ref<BasePanel> top() const { return open_.empty() ? nullptr : open_.back(); }
    bool getIsTopPanelByType(PanelType type) const { return top() && top()->panelType() == type; }

private:
    void placeMask();
    void maskTapped();

    std::vector<Ref<BasePanel>> open_;
    Ref<MaskSprite> mask_;
};
