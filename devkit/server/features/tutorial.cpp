#include "devkit/server/features/battle.h"

namespace {

// Which guides a company has been through, and the battle with which a new one begins.
class Tutorial : public Feature {
public:
    Tutorial(DevServer& server, const Element& world) : Feature(server)
    {
        for (const Element& start : world.children("company")) start.putOff();  // it may name one that is founded later
        on(CG_GUIDE_WAVES, [&server, waves = Battles::readWaves(catalogue, world)](Company& company, std::vector<int32_t> ids) {
            require(ids.size() <= waves.size(), "没有这场战斗");
            Encounter lesson;
            for (int32_t id : ids) {
                const auto wave = std::ranges::find(waves, id, &Wave::id);
                require(wave != waves.end(), "没有这场战斗");
                lesson.waves.push_back(*wave);
            }
            server.feature<Battles>().start(company, std::move(lesson));
        });
        on(CG_FLAG_UPDATE, [](Company& company, std::string guide) {
            require(guide.size() <= 10, "没有这段教程");
            company.guidesDone += (company.guidesDone.empty() ? "" : ",") + guide;
        });
    }

    void found(Company& company, const Element& start) override { company.guidesDone = start.text("done", ""); }
};
FEATURE(Tutorial, "tutorial")

}  // namespace
