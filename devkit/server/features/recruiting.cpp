#include "devkit/server/Feature.h"

namespace {

// Hiring a secretary for her fragments and gold. The answer is the data list that tells of her change.
class Recruiting : public Feature {
public:
    Recruiting(DevServer& server, const Element&) : Feature(server)
    {
        on(CG_SECR_JOB, [](Company& company, Long id) {
            const Secretary& candidate = company.candidate(id);
            require(!candidate.hired, "这位秘书已经入职");
            const SecrInfoData terms = company.secretaryRecord(candidate);
            company.take({pieces(candidate.person->fragment, terms.jobNeedFrags), coins(terms.jobNeedMoneyCnt)});
            company.give({{CurrencyConst::SECRETARY, candidate.person->id, 1}});
        });
    }
};
FEATURE(Recruiting, "recruiting")

}  // namespace
