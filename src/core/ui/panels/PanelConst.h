#pragma once
#include <cstdint>

enum class PanelType {
    page = 1,    // closes every open panel
    dialog = 2,  // over a page
    prompt = 3,  // over a dialog: confirmations, pickers, rewards
    notice = 4   // above all
};

enum class PanelEffect { none = 0, slide = 1, zoom = 2 };

namespace PanelConst {
inline constexpr uint32_t PANEL_LOGIN = 100, PANEL_COMPANY = 101, PANEL_MISSION = 102, PANEL_STAGE_MAP = 103,
                          PANEL_STAGE_INFO = 104, PANEL_STAGE_PARTY = 105, PANEL_CHAR_SELECT = 106, PANEL_PIECE_COMPOUND = 107;
}
