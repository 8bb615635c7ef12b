#pragma once
#include <memory>
#include <string>

#include "engine/base/Callback.h"
#include "engine/io/Files.h"

namespace engine {

// Fetches one file or address whole. All answers come from the loop, never from inside get(). Status
// 400 and above, a short body, one beyond 64 MB, and fewer than 15,000 bytes in 30 s are failures.
//
//     transfer_.onDone = {this, &Slot::loaded};
//     transfer_.onFail = {this, &Slot::failed};
//     transfer_.get("http://127.0.0.1:8080/serverlist.xml");
//     transfer_.get(Path(Root::app, "assets/Config.xml"));
class Transfer {
public:
    Transfer() = default;
    Transfer(const Transfer&) = delete;
    ~Transfer() { cancel(); }

    static std::string encode(std::string_view fileName);  // as a part of an address, in which "?" and "%" have a meaning

    bool usesCookies = true;           // those that all transfers of this run share
    void get(const std::string& url);  // http and https, also when redirected; replaces what is running
    void get(const Path& file);
    void cancel();  // nothing is reported
    bool running() const { return state_ != nullptr; }

    Callback<void(double loaded, double total)> onProgress;  // at least once, with loaded = total, before the end
    Callback<void(Bytes& bytes)> onDone;                     // may be moved from
    Callback<void(const std::string& why)> onFail;

private:
    struct State;
    std::shared_ptr<State> state_;
};

}  // namespace engine
