#pragma once
#include <cstdint>

struct MapPlace;

// Every way from the town into a feature, by the numbers of BuildConst. None looks at the company's level, and a
// number that is not known opens nothing.
namespace FunctionList {

// The number of the last way that was taken, a bar's index too. Campaign, event and shop requests carry it. Only these set it.
inline int32_t functionID = 0;

void showFunction(int32_t id);                           // of a building
void showStageMap(const MapPlace& place, int32_t back);  // the campaign's building, at that place: PveController::enterMap
void showMainBottomFunction(int32_t id);
void showMainMiddleFunction(int32_t id);

}  // namespace FunctionList
