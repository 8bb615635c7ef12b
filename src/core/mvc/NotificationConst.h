#pragma once
#include <cstdint>

// Beside each name stand its arguments, in the order of notify(name, args...) and of note.args.
// X[] is a vector of X, {a, b} one record with these fields.
namespace NotificationConst {

enum : uint32_t {
    NOTIFY_UPDATE_STAGE_PARTY = 1000,           // a secretary's record or "kong" for nobody, its row, false
    BATTLE_EXIT,                                // nothing
    UPDATE_HUMAN_DATA,                          // nothing
    BAGITEM_CLICK,                              // its cell's index; the stack is the body
    NOTIFY_SKILL_GRADE,                         // row, the new SecrSkillInfoData, whose it is
    SAVE_SECR_DATA_COMPLETE,                    // the message's first SecrInfoData, if it has one
    OPEN_STATE_DATA_PANEL,                      // secretary id, description, KeyValuePairFloatData[]
    UPDATE_SECR_DATA_COMPLETE,                  // nothing
    OPEN_CHAR_STATE_UP_ITEM_PANEL,              // secretary id, ItemInfoData[]
    OPEN_BAG_PANEL,                             // nothing
    UPDATE_CHAR_STATE_SECR_ITEM,                // slot, its ItemInfoData
    OPEN_COMPOUND_PANEL,                        // cost in gold, ItemInfoData[] to craft, ItemInfoData[] needed
    OPEN_MAIL,                                  // MailInfoData
    SELECT_PIECE_ITEM,                          // its cell's index; the stack is the body
    OPEN_SHOP,                                  // OpenShop
    UPDATE_SHOP,                                // shop id, the slot that is sold out
    NOTIFY_UPDATE_BUILD_INFO_DATA,              // LoginFunctionInfoData
    NOTIFY_OPEN_SIGN_PANEL,                     // SignMonth
    NOTIFY_UPDATE_SIGN_PANEL,                   // day from 1, its entry
    NOTIFY_OPEN_TASK_PANEL,                     // the missions, sorted
    NOTIFY_OPEN_DAILY_TASK_PANEL,               // the daily tasks, sorted; true for a change, which opens nothing
    BATTLE_GC_RESULT,                           // no arguments; the RecordResultInfo is the body
    NOTIFY_OPEN_LUCK_DRAW_PANEL,                // the store's rewardList
    NOTIFY_GO_ON_SHOW_GIVE_SECR_EFFECT,         // nothing
    NOTIFY_USE_ITEM_SECR_UP_LEVEL,              // items used so far, experience of each, the item's uuid
    NOTIFY_USE_ITEM_SECR_UP_LEVEL_COMPLETE,     // items used in all, experience of each, the item's uuid
    NOTIFY_OPEN_ANGEL_INVEST_PANEL,             // RaidweekInfoData[]
    NOTIFY_OPEN_ANGEL_INVEST_DIFFICULTY_PANEL,  // EventDifficulties
    NOTIFY_ARENA_LOOK_REPLAY,                   // the ArenaRecordInfoData
    NOTIFY_OPEN_SKY_SCRAPERSTAGE_INFO_PANEL,    // one record: the floor's preview with its enemies
    NOTIFY_UPDATE_STAGE_MAP,                    // nothing
    NOTIFY_PVP_DEPLOY_COMPLETE,                 // nothing
    ARENA_CHANGE,                               // the opponent's CompanyInfoData
    NOTIFY_SELECT_ICON,                         // the texture's name
    NOTIFY_OPEN_GUILD_APPLY_PANEL,              // {memberCnt, memberCntMax, members}
    NOTIFY_OPEN_GUILD_LOG_PANEL,                // LogInfoData[]
    CHAT_LOOK_PLAYERINFO,                       // ChatMsgData
    NOTIFY_OPEN_GUILD_MEMBER_PANEL,             // {memberCnt, memberCntMax, members}
    NOTIFY_CLOSE_SELECT_ICON_PANEL,             // nothing
    NOTIFY_OPEN_GUILD_OPTION_PANEL,             // {iconList, gtype, reqLvlMin, reqLvlMax, reqLvl}
    NOTIFY_OPEN_GUILD_VISIT_BONUS_PANEL,        // {remianCnt, maxCnt, rewards}
    NOTIFY_OPEN_GUILD_VISIT_PANEL,              // RewardSimpleInfoData[]
    NOTIFY_OPEN_PANEL_EFFECT_COMPLETE,          // no arguments; the panel is the body
    NOTIFY_HIDE_PANEL_EFFECT_COMPLETE,          // no arguments; the panel is the body
    NOTIFY_OPEN_MIDAS_PANEL,                    // {cur, max, diamond, gold}
    CHAT_PRIVATE_CLICKCOMPANY,                  // ChatMsgData
    CHAT_HAVE_UNREAD_MESSAGE,                   // whether there is one
    CHAT_PRIVATE_SPONSOR,                       // no arguments; the partner's ChatMsgData is the body
    UPDATE_REF_MESSAGE,                         // the counter's key, of CommonConst
    NOTIFY_SELECT_BC_G_LIST_CELL,               // row, the group's name
    NOTIFY_SELECT_BC_S_LIST_CELL,               // the server's entry
    NOTIFY_SELECT_BC_N_LIST_CELL,               // the saved role's entry
    NOTIFY_SELECT_LAST_LOGIN,                   // nothing
    NOTIFY_OPEN_CHARGE_PANEL,                   // {vipLevel, vipExpCur, vipExpMax, scale, vipLevelMax, charges}
    NOTIFY_NEW_EVENT_CLIENT,                    // a red dot's key, of NewEventConst; its value
    NOTIFY_NEW_EVENT_SERVER,                    // LoginCommonInfoData[]
    GUIDE_VIEW_COMPLETE,                        // nothing
    UPDATE_CHARGE,                              // VIP level, its experience, what the next level needs
    UPDATE_STAGE_MAP_REMAIN,                    // clears left
    NOTIFY_ORVIK_BG_REMOVE,                     // nothing
    LOGIN_COMPELETE,                            // nothing
    BACK_CONNECT_LOGIN,                         // nothing
    CHANGER_BORDER,                             // no arguments; the border's id is the body
    NOTIFY_OPEN_CHANGE_FACE,                    // IconOrBorderInfoData[]
    NOTIFY_UPDATE_ENCHANT_BASE_PANEL,           // a secretary's record
    NOTIFY_UPDATE_ENCHANT_PROGRESS,             // "add_item" or "remove_item", ItemInfoData, pieces now chosen
    NOTIFY_UPDATE_ENCHANT_PANEL,                // the slot's ItemInfoData
};

}  // namespace NotificationConst
