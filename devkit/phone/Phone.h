#pragma once
#include <string>
#include <vector>

// Stands in for what a phone's package adds to the client: the publisher's SDK, which knows "ann" and switches between her
// and "eve", the functions of the device, and the analytics service. Whatever is called is written down. The yes-or-no
// question of the phone appears above everything, as "phone_question" with "yes" and "no".
struct Phone {
    double memory = 4096;  // megabytes
    bool wifi = true;

    void start() const;

    static void configure(const std::string& setting, const std::string& text);  // of "Config.xml", as an update would
    static void tell(const std::string& code, const std::string& level);         // as on a phone, it arrives later
    static inline std::vector<std::string> calls;                                // "stage_fail 12 reason"; never with a key
};
