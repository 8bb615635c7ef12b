#pragma once
#include "features/secr/BcCharCell.h"
#include "layouts/char_list.h"

class CharListPanel : public CharListBasePanel {
public:
    void setData();                                 // from the store: the first tab, from its top
    void updateData();                              // the same, where it stands
    int getSecrIndexByTempId(int32_t tmpId) const;  // twice her row, and one more on the right; -1 when she is in none

private:
    void configUI() override;
    void showCount();
    void fill(int tab);
    void addNextRow();

    std::vector<Value> rows_;
};
