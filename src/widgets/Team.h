#pragma once
#include "widgets/heads.h"

// The six places of a party: 0 to 2 in front, 3 to 5 behind. Each shows a head, or that it is empty, as all do at first.
//
//     team_ = make<Team>(*teamGroup, "base_defencer");  // <Group use="team_row" name="team_group"/>
//     team_->showInOrder(company.secrs);
class Team : public engine::Object {
public:
    static constexpr int32_t SLOTS = 6;

    // The heads are the group's children `head` + slot. A team that can be edited has marks, `empty` + slot, and takes taps.
    Team(Group& group, const std::string& head, const std::string& empty = "");

    void show(int32_t slot, const Value& record);  // whatever a head shows, or {}; a slot outside the six is ignored
    void clear();
    void showMembers(const std::vector<Value>& members);  // of a formation, each at her LOCATE
    void showInOrder(const std::vector<PveCharterInfoData>& units);

    std::vector<Ref<SecretaryBattleHeadProxy>> heads;
    std::vector<Ref<EmptySecretaryHeadProxy>> empties;
    Callback<void(int32_t slot)> onTap;
};
