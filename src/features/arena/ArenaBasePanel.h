/*
 * Declares the arena's page and the block for one opponent. Each block keeps its own copy of the
 * company it shows, which its button and its head use when they are tapped.
 */
#pragma once
#include "layouts/arena_base.h"
#include "model/units.h"
#include "widgets/Team.h"

// One opponent. Its head opens the company's tip.
class ArenaEnemyProxy : public ArenaEnemyBaseProxy {
public:
    using ArenaEnemyBaseProxy::ArenaEnemyBaseProxy;
    void init() override;
    void setData(const CompanyInfoData& company);

private:
    // As last given to setData(), which compares its id to notice a change of opponent.
    CompanyInfoData data_;
    Ref<SecretaryHeadProxy> face_;
};

class ArenaBasePanel : public ArenaBaseBasePanel {
public:
    void setData(int32_t curRank, const std::vector<CompanyInfoData>& companys);
    void updateDeploy();
    bool updateRedDot();  // whether it has just lit up
    void updateMainChanceTxt(int32_t left, int32_t total);
    void updateCD(double seconds);

private:
    void configUI() override;
    void openRecords();

    // Made once in configUI(), in the order of the blocks.
    std::vector<Ref<ArenaEnemyProxy>> enemyList_;
    Ref<Team> defence_;
};
