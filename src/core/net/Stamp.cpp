#include "core/net/Stamp.h"

#include <ctime>

#include "core/net/Data.h"
#include "core/ui/panels/PanelView.h"
#include "engine/base/Clock.h"
#include "engine/base/Timer.h"

namespace Stamp {
namespace {

constexpr double pingMs = 10000, lateMs = 2000;

engine::Timer delayTimer, dayTimer;
int32_t TIME_DELTA = 0;  // seconds from the device's clock to the server's
int32_t date = 0;        // the day of the month that the screens show

void send() { Data::send(MessageType::CG_PING); }

std::tm local(double milliseconds)
{
    const auto seconds = std::time_t(std::floor(milliseconds / 1000));
    std::tm parts{};
    localtime_r(&seconds, &parts);
    return parts;
}

double serverNow() { return getServerNowSec() * 1000.0; }

// Begins late: the client's clock may be a second ahead of the server's, which would answer with the old day.
int32_t getCurrentDate() { return getDateByMilliseconds(serverNow() - lateMs); }

// Looks every second: a timer for midnight would be late on a device that has slept.
void watchDay()
{
    if (std::exchange(date, getCurrentDate()) != date) PanelView::refreshAll();
}

}  // namespace

void start()
{
    delayTimer.every(pingMs, send);
    send();
    date = getCurrentDate();
    dayTimer.every(1000, watchDay);
}

void stop()
{
    delayTimer.stop();
    dayTimer.stop();
}

void updateTimeDelta(int32_t serverNow) { TIME_DELTA = toInt(serverNow - engine::Clock::date() / 1000); }
int32_t getServerNowSec() { return toInt(engine::Clock::date() / 1000 + TIME_DELTA); }

int32_t getDay(double milliseconds) { return getDayByMilliseconds(milliseconds) - 1; }
int32_t getDayByMilliseconds(double milliseconds)
{
    const int sunday = 0, day = local(milliseconds).tm_wday;
    return day == sunday ? 7 : day;
}
int32_t getMonthByMilliseconds(double milliseconds) { return local(milliseconds).tm_mon + 1; }
int32_t getDateByMilliseconds(double milliseconds) { return local(milliseconds).tm_mday; }
int32_t getHourByMilliseconds(double milliseconds) { return local(milliseconds).tm_hour; }
int32_t getMinuteByMilliseconds(double milliseconds) { return local(milliseconds).tm_min; }

int32_t getCurrentDay() { return getDayByMilliseconds(serverNow()); }
int32_t getCurrentHour() { return getHourByMilliseconds(serverNow()); }
int32_t getCurrentMinute() { return getMinuteByMilliseconds(serverNow()); }

}  // namespace Stamp
