#pragma once
#include <map>

#include "core/names.h"

namespace SkillCutInConst {

const std::map<std::string, Xml>& cutinDict();  // the timelines, by the key that a skill names

}  // namespace SkillCutInConst
