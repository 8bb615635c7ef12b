// A battle record of another player: as it comes, and as the JSON that it unpacks to.
#include "engine/base/log.h"
#include "features/fight/BattleReportDataParse.h"

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size)
{
    engine::setLog([](const std::string&) {});
    BattleReportDataParse::analysisBattleReport({data, size});
    BattleReportDataParse::analysisBattleReport(engine::deflate({data, size}, 1));
    return 0;
}
