#include "devkit/server/Feature.h"

namespace {

// Which guides a company has been through.
class Tutorial : public Feature {
public:
    Tutorial(DevServer& server, const Element&) : Feature(server)
    {
        on(CG_FLAG_UPDATE, [](Company& company, std::string guide) {
            require(guide.size() <= 10, "没有这段教程");
            company.guidesDone += (company.guidesDone.empty() ? "" : ",") + guide;
        });
    }

    void found(Company& company, const Element& start) override { company.guidesDone = start.text("done", ""); }
};
FEATURE(Tutorial, "tutorial")

}  // namespace
