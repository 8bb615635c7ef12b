#pragma once
#include "layouts/char_selectsky.h"

class CharSelectPanel : public PromptPanel<CharSelectskyBasePanel> {
public:
    void setData();                                 // from the store: the first tab, from its top
    int getSecrIndexByTempId(int32_t tmpId) const;  // the empty place is 0; -1 when the tab does not show her

private:
    void configUI() override;
    void fill(int tab);
};
