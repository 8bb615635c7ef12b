/*
 * Passes game events to the analytics extension, to the log, or to a waiting list, depending on a
 * mode that choose() sets from the settings. tell() is the common gate: it queues while the mode
 * is undecided, logs when silent, and otherwise logs and forwards. init() configures and starts
 * the service, and does so only once the mode is known to be service.
 */
#include "features/platform/Analytics.h"

#include "core/log/Log.h"
#include "core/res/Resource.h"
#include "features/platform/extensions.h"

namespace Analytics {
namespace {

constexpr int secondsBetweenUploads = 60;

enum { undecided, silent, service } mode = undecided;
std::vector<std::pair<std::string, std::vector<Value>>> early;  // before the decision

void callService(const std::string& function, const std::vector<Value>& arguments = {})
{
    // Without an extension the call is dropped quietly.
    if (callExtension) callExtension("analytics", function, arguments);
}

}  // namespace

void choose()
{
    mode = Resource::settings.ANALYTICS == "analytics" ? service : silent;
    // The mode must be set first, or tell() would queue these events again. The exchange empties
    // the list, so a second choose() does not repeat them.
    for (const auto& [event, values] : std::exchange(early, {})) tell(event, values);
}

void init()
{
    const std::string channel = Resource::Const.child("ANALYTICS_CHANNEL").text();
    if (mode != service) return Log::debug("analytics channel", channel);
    callService("reportAfterLogin");
    callService("debug", {Resource::settings.DEBUG});
    callService("uploadInterval", {secondsBetweenUploads});
    Log::error("analytics channel", channel);
    callService("start", {Resource::Const.child("ANALYTICS_ID").text(), channel});  // a key, which is not logged
    callService("upload");
}

void reportError(const std::string& title, const std::string& text)
{
    Log::error(title + " --- " + text);
    tell("reportError", {title, text});
}

void tell(const std::string& event, const std::vector<Value>& values)
{
    if (mode == undecided) {
        early.emplace_back(event, values);
        return;
    }
    if (mode == silent) return Log::console("analytics " + event);
    Log::debug("analytics " + event, Value::list(values));
    callService(event, values);
}

void task_begin(const std::string& taskId, int32_t type)
{
    // Types 1 to 4 pass; 0 or 5 sends nothing.
    if (type >= TASK_TYPE_GuideLine && type <= TASK_TYPE_Activity) tell("task_begin", {taskId, type});
}

void paymentSuccess(const std::string& orderId, const std::string& iapId, double currencyAmount, const std::string& currencyType,
                    const std::string& paymentType)
{
    tell("paymentSuccess", {orderId, iapId, currencyAmount, currencyType, paymentType});
    // Sends the payment off at once instead of leaving it to the upload interval.
    if (mode == service) callService("upload");
}

}  // namespace Analytics
