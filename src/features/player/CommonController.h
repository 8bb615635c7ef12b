#pragma once
#include <map>

#include "core/mvc/IController.h"
#include "model/items.h"
#include "model/login.h"
#include "model/properties.h"

// What the server says whatever the player is doing: dialogs, changed properties, rewards, red dots, and
// counters of what is left, with the countdown to the next point of stamina.
class CommonController : public IController {
public:
    void init() override;
    void destory() override;

    enum { ALERT_TEXT, ALERT_DIALOG, ALERT_COST_CONFIRM, ALERT_SHOP_SHOW, ALERT_BROADCOST };  // how a dialog is shown

    void gc_dialog_message(int32_t showType, const std::string& content, int32_t option, const std::string& tag);
    void gc_property_int(Long roleUUID, const std::vector<KeyValuePairData>& properties);
    void gc_property_str(Long roleUUID, const std::vector<KeyValuePairStrData>& properties);
    void gc_ref_message(int32_t key, int32_t remian, int32_t max, Long time) { updateRefMessage(key, remian, max, time); }
    void gc_reward_message(const std::vector<RewardSimpleInfoData>& rewards, int32_t flag);
    void gc_ping(int32_t time);
    void gc_notice_list(const std::vector<LoginCommonInfoData>& notices);

    // What is counted, by a key of CommonConst. A record is made once and then kept up to date.
    struct RefMessage {
        int32_t remian = 0, max = 0;
        Long time;
    };
    void updateRefMessage(int32_t key, int32_t remian, int32_t max, Long time);
    const RefMessage* getRefMessage(int32_t key) const;  // null when nothing was told
    RefMessage phyBuys() const;                          // of stamina, today

    // Red dots, by a key of NewEventConst: 1 shows one.
    int32_t getNoticeState(int32_t key) const;
    void setNoticeState(int32_t key, int32_t value);  // 0 also tells the server that it was seen

    double replyOnePhyTime = 0, replyAllPhyTime = 0;  // seconds to the next point of stamina, and to the last

private:
    void countPhyDown(Long nextPoint);
    void tickPhy();

    std::map<int32_t, RefMessage> counters_;
    std::map<int32_t, int32_t> notices_;
};
