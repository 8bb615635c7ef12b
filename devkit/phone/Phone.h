#pragma once

// Stands in for what a phone's package adds to the client: the publisher's SDK, which knows one user, the functions of
// the device, and the analytics service. Whatever is called is written to the log. The yes-or-no question of the phone
// appears above everything, as "phone_question" with "yes" and "no".
struct Phone {
    double memory = 4096;  // megabytes
    bool wifi = true;

    void start() const;
};
