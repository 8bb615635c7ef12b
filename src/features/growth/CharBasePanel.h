#pragma once
#include "core/ui/controls/Page.h"
#include "layouts/char_base.h"
#include "model/secretaries.h"

class CharStatePanel;
class CharSkillPanel;

// The frame of the detail screen, with a pager for each tab. The attributes turn at once; equipment and skills are asked of
// the server, and slide when they have come. Until then the store's current secretary is the one whose page is seen.
class CharBasePanel : public CharBaseBasePanel {
public:
    void setStateData(Long secrId, Value haveSecrIdList);
    void setEquipData(Long secrId, const std::vector<SecrItemInfoData>& equipList, int32_t index);
    void setSkillData(Long secrId, const std::vector<SecrSkillInfoData>& skills);
    void requestList();  // of the secretary to whom the player has turned

    void updateshowCard();
    void updateSecrData();
    void bagChanged();
    void updateSkillData(Long secrId, int32_t index, const Value& skill);
    void counterChanged(int32_t key);  // CommonConst
    void leave();                      // ends all that runs or lies outside the panel

private:
    void configUI() override;
    void chooseTab(int32_t tab);  // a charPanelType of the store
    void markTabs();
    void chooseList(int32_t tab, bool isPaging);
    void showPager(const Pager& pager, const std::string& title);
    template <class Renderer> void showList(Ref<SpecialPage>& pager, int32_t tab, const Value& rows);

    Long turnedTo() const { return haveSecrIdList_[index_].id(); }
    void turnTo(Long id);
    void forgetRefusedTurn();
    void select();
    void turn(Pager::Move way);
    void stateTurned(int index);
    template <class Act> void eachStatePage(Act act);

    CharSkillPanel* curShowCharSkillPanel() const;
    void countDown();
    void tick();

    Ref<Page> charStatePage_;
    Ref<SpecialPage> charEquipmentPage_, charSkillPage_;
    Value haveSecrIdList_;
    int index_ = 0;
    bool isPlayEffect_ = false;  // the list that was asked for slides in
};
