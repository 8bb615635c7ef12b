#pragma once
#include "core/ui/panels/PanelView.h"
#include "layouts/change_name.h"

// A new name for the company, typed or drawn. Which names will do is the server's to say.
class ChangeNamePanel : public PromptPanel<ChangeNameBasePanel> {
public:
    void suggestName();

private:
    void configUI() override;
    void confirm();
};

class ChangeNameView : public PanelScreen<ChangeNamePanel> {
    void opened() override { panel().searchGroup_textInput->text(""); }
    void settled() override { panel().suggestName(); }
};
