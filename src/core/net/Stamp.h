#pragma once
#include "core/names.h"

// The server's clock, and the ping that keeps it right and the connection busy. The calendar is the
// device's own: what a player sees is local time. At its midnight the open screens are refreshed.
namespace Stamp {

void start();  // a ping now, and then every ten seconds
void stop();

void updateTimeDelta(int32_t serverNow);  // seconds since 1970, as the server just told
int32_t getServerNowSec();
inline double secondsUntil(double milliseconds) { return milliseconds / 1000 - getServerNowSec(); }  // below 0 when it is past

int32_t getDay(double milliseconds);                // Monday 0 ... Sunday 6
int32_t getDayByMilliseconds(double milliseconds);  // Monday 1 ... Sunday 7
int32_t getMonthByMilliseconds(double milliseconds);
int32_t getDateByMilliseconds(double milliseconds);
int32_t getHourByMilliseconds(double milliseconds);
int32_t getMinuteByMilliseconds(double milliseconds);

// By the server's clock.
int32_t getCurrentDay();  // Monday 1 ... Sunday 7
int32_t getCurrentHour();
int32_t getCurrentMinute();

}  // namespace Stamp
