#pragma once
#include <cstdint>

// Every way from the town into a feature, by the numbers of BuildConst. None looks at the company's level, and a
// number that is not known opens nothing.
namespace FunctionList {

// The number that was last given to any of the three, a bar's index too. Campaign, event and shop requests carry it.
inline int32_t functionID = 0;

void showFunction(int32_t id);  // of a building
void showMainBottomFunction(int32_t id);
void showMainMiddleFunction(int32_t id);

}  // namespace FunctionList
