#pragma once
#include "devkit/server/features/battle.h"
#include "features/pve/PveStageInfoData.h"

// What the stage detail shows, a party fights and a ticket sweeps: a stage of the campaign, or of an event. In a world
// file; what a stage does not say of `map`, `clears`, `stamina`, `exp`, `coins` and `training`, the element around it does:
//
//     <stage id="5" name="…" desc="…" icon="key_tiger" map="chapter_1" stamina="6" exp="12" coins="400" training="60"
//            drops="tie" finds="wallet pen_1" level="4"><wave enemies="drake"/></stage>
struct CampaignStage : PveStageInfoData {
    CampaignStage(const Catalogue& catalogue, const Element& from, const Element& around);

    std::string name, desc, bg;
    int32_t chapter = 0, difficulty = 1;
    int32_t cost = 0;    // stamina
    int32_t clears = 0;  // a day; 0 without limit
    std::vector<Wave> waves;
    Spoils spoils;
    Goods drops, finds;  // always, and by chance

    // The rules of who holds it. All may be left out.
    std::function<void(Company&)> admit;          // refuses who may not enter
    std::function<int32_t(Company&)> clearsLeft;  // in place of its own `clears`
    std::function<void(Company&)> cleared;        // by a win or a sweep
};

// The chapters, and all requests about a stage. The halls and the tower join from their constructors:
//
//     server.feature<Campaign>().add(std::move(stage));
//     server.feature<Campaign>().tellTower = [this](Company& company) { company.tell(GC_CHAPTER, ...); };
class Campaign : public Feature {
public:
    Campaign(DevServer& server, const Element& world);

    void add(CampaignStage stage);
    const CampaignStage& stage(int32_t id) const;                      // or a Refusal
    int32_t reachedStage(Company& company, int32_t difficulty) const;  // the next to win
    void tellStage(Company& company, int32_t id);
    std::function<void(Company&)> tellTower;  // answers the request for its chapter

    void found(Company& company, const Element& start) override;
    void newDay(Company& company) override;
    void whereToGet(Company& company, ItemInfoData& item) override;
    void bought(Company& company, int32_t key, int32_t stageId) override;

private:
    void readChapter(const Element& from);
    void winUpTo(Company& company, int32_t id) const;
    const CampaignStage& enter(Company& company, int32_t id) const;
    Goods rollDrops(const CampaignStage& stage);
    int32_t sweepsAtOnce(Company& company, const CampaignStage& stage) const;

    void tellChapter(Company& company, int32_t id, int32_t difficulty) const;
    void fight(Company& company, const CampaignStage& stage, const std::vector<Long>& ids);
    void sweep(Company& company, const CampaignStage& stage, int32_t times);

    std::map<int32_t, CampaignStage> stages_;
    std::map<int32_t, std::vector<ChapterData>> chapters_;  // by difficulty, from the first
    std::map<int32_t, int32_t> after_;                      // by stage: one of the other difficulty that comes first
    std::multimap<int32_t, int32_t> sources_;               // by item: the key stages that drop it
    int32_t ticket_, mostSweeps_, findPercent_;
};
