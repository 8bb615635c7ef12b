/*
 * Fetches web addresses through curl and local files through the same callbacks, all driven by
 * poll() from the loop. A get() makes a State and puts it in the list of running ones; poll() lets
 * curl work, notes which transfers have ended, then looks at each web transfer and reads files
 * while time is left. finish() and fail() end a transfer through cancel(), which removes it from
 * the list and cuts its tie to the owner, before they tell the owner. So a callback can start the
 * next transfer on the same object.
 */
#include "engine/io/Transfer.h"

#include <curl/curl.h>
#include <fmt/format.h>

#include <algorithm>
#include <chrono>
#include <optional>

#include "engine/base/Clock.h"
#include "engine/base/Loop.h"

namespace engine {
namespace {

using Real = std::chrono::steady_clock;

constexpr long connectMs = 10000;
// Together with the next line this asks for 15000 bytes in every 30 seconds, or 500 bytes a
// second. The pace counts, not the whole time, so a large answer may take long.
constexpr double patienceMs = 30000;  // for each `leastBytes`
constexpr size_t leastBytes = 15000, mostBytes = 64 << 20;
constexpr auto readingTime = std::chrono::milliseconds(20);  // of a turn, for local files

CURLM* multi()
{
    static CURLM* handle = [] {
        curl_global_init(CURL_GLOBAL_DEFAULT);
        return curl_multi_init();
    }();
    return handle;
}

CURLSH* cookieJar()
{
    static CURLSH* jar = [] {
        CURLSH* share = curl_share_init();
        curl_share_setopt(share, CURLSHOPT_SHARE, CURL_LOCK_DATA_COOKIE);
        return share;
    }();
    return jar;
}

// Percent signs for all but letters, digits and the marks that are named.
std::string escaped(std::string_view text, std::string_view marks)
{
    std::string all;
    for (const char letter : text) {
        // The test for ASCII comes first because isalnum() must not be given a negative char. A
        // space becomes "%20", and a letter of two bytes in UTF-8 becomes two such groups.
        const bool stays = (uint8_t(letter) < 0x80 && std::isalnum(letter)) || marks.find(letter) != marks.npos;
        all += stays ? std::string(1, letter) : fmt::format("%{:02X}", uint8_t(letter));
    }
    return all;
}

}  // namespace

struct Transfer::State : std::enable_shared_from_this<State> {
    explicit State(Transfer* owner) : owner(owner) {}
    ~State() { curl_easy_cleanup(easy); }

    static std::vector<std::shared_ptr<State>>& running()
    {
        static auto& list = *new std::vector<std::shared_ptr<State>>;  // never destroyed: it may be used after main()
        return list;
    }

    void start()
    {
        running().push_back(shared_from_this());
        Loop::instance().poll.add(&State::poll);
    }

    void connect(const std::string& url)
    {
        easy = curl_easy_init();
        // "%" is among the marks here, so an address that is already encoded is not encoded twice.
        // encode() leaves it out, and there "50%" becomes "50%25".
        curl_easy_setopt(easy, CURLOPT_URL, escaped(url, "-._~/:?[]@!$&'()*+,;=%").c_str());
        curl_easy_setopt(easy, CURLOPT_PROTOCOLS_STR, "http,https");
        curl_easy_setopt(easy, CURLOPT_FOLLOWLOCATION, 1L);
        curl_easy_setopt(easy, CURLOPT_MAXREDIRS, 5L);
        // Makes an HTTP status of 400 or above a failure; otherwise the server's error page would
        // arrive as the content.
        curl_easy_setopt(easy, CURLOPT_FAILONERROR, 1L);
        curl_easy_setopt(easy, CURLOPT_CONNECTTIMEOUT_MS, connectMs);
        curl_easy_setopt(easy, CURLOPT_ERRORBUFFER, error);
        curl_easy_setopt(easy, CURLOPT_PRIVATE, this);
        curl_easy_setopt(easy, CURLOPT_WRITEDATA, this);
        curl_easy_setopt(easy, CURLOPT_WRITEFUNCTION, &State::receive);
        if (owner->usesCookies) {
            curl_easy_setopt(easy, CURLOPT_SHARE, cookieJar());
            curl_easy_setopt(easy, CURLOPT_COOKIEFILE, "");  // switches them on, without a file
        }
        if (url.starts_with("http://") || url.starts_with("https://"))
            curl_multi_add_handle(multi(), easy);
        else
            result = CURLE_UNSUPPORTED_PROTOCOL;
    }

    static size_t receive(char* data, size_t size, size_t count, State* state)
    {
        Bytes& bytes = state->bytes;
        const size_t before = bytes.size();
        if (before + size * count > mostBytes) return 0;  // which fails the transfer
        bytes.insert(bytes.end(), data, data + size * count);
        // Only a full step of `leastBytes` renews the patience: going from 14000 to 16000 bytes
        // passes 15000 and does, going from 16000 to 20000 does not.
        if (bytes.size() / leastBytes > before / leastBytes) state->advanced = Clock::now();
        return size * count;
    }

    static void poll()
    {
        if (running().empty()) return;
        int count = 0;
        curl_multi_perform(multi(), &count);
        // Results are only noted here and told afterwards, so no callback removes a handle while
        // curl's messages are being read.
        while (CURLMsg* news = curl_multi_info_read(multi(), &count)) {
            State* state = nullptr;
            curl_easy_getinfo(news->easy_handle, CURLINFO_PRIVATE, &state);
            state->result = news->data.result;
        }
        // Goes through a copy, because callbacks start and cancel transfers and so change the
        // list. The copy also keeps each State alive during its own look().
        for (const auto& state : std::vector(running()))
            if (state->easy) state->look();

        // One file after the other, also those that an answer asks for, while there is time in this turn.
        for (const auto end = Real::now() + readingTime; Real::now() < end;) {
            auto next =
                std::find_if(running().begin(), running().end(), [](const auto& state) { return state->file.has_value(); });
            if (next == running().end()) return;
            // This share keeps the State alive when cancel() drops the one in the list during
            // read().
            std::shared_ptr<State>(*next)->read();
        }
    }

    void look()
    {
        // A callback of an earlier transfer in the same round may have cancelled this one.
        if (!owner) return;
        // receive() is what causes this error when it takes no more bytes, and curl's own text
        // would not tell the reason.
        if (result == CURLE_WRITE_ERROR) return fail("the answer is too large");
        if (result && *result != CURLE_OK) return fail(*error ? error : curl_easy_strerror(*result));
        if (result) return finish();
        if (Clock::now() - advanced > patienceMs) return fail("the connection is too slow");
        curl_off_t total = 0;
        curl_easy_getinfo(easy, CURLINFO_CONTENT_LENGTH_DOWNLOAD_T, &total);
        // Without a length from the server the total is not above 0, and the only progress told is
        // the one in finish().
        if (total > 0 && bytes.size() > reported) progress(double(total));
    }

    void read()
    {
        auto content = files::read(*file);
        if (!content) return fail("cannot be read");
        bytes = std::move(*content);
        finish();
    }

    void progress(double total)
    {
        reported = bytes.size();
        guard("transfer", [this, total, tell = owner->onProgress] { tell(double(reported), total); });
    }

    void finish()
    {
        progress(double(bytes.size()));
        // The last progress callback may have cancelled the transfer, and then nothing more is
        // told.
        if (!owner) return;
        auto done = owner->onDone;
        // `bytes` stays valid after this, since poll() still holds a share of the State while the
        // callback runs.
        owner->cancel();
        guard("transfer", [&] { done(bytes); });
    }

    void fail(const std::string& why)
    {
        auto failed = owner->onFail;
        owner->cancel();
        guard("transfer", [&] { failed(why); });
    }

    Transfer* owner;  // null when it no longer wants to know
    std::optional<Path> file;
    CURL* easy = nullptr;
    char error[CURL_ERROR_SIZE] = "";
    std::optional<CURLcode> result;
    Bytes bytes;
    size_t reported = 0;
    double advanced = Clock::now();  // when the last `leastBytes` were full
    Loop::UnderWay underWay;
};

std::string Transfer::encode(std::string_view fileName) { return escaped(fileName, "-._~/"); }

void Transfer::get(const std::string& url)
{
    cancel();
    state_ = std::make_shared<State>(this);
    state_->connect(url);
    state_->start();
}

void Transfer::get(const Path& file)
{
    cancel();
    state_ = std::make_shared<State>(this);
    state_->file = file;
    state_->start();
}

void Transfer::cancel()
{
    auto state = std::exchange(state_, nullptr);
    if (!state) return;
    state->owner = nullptr;
    // The handle must leave curl's set before the State is freed, because curl writes to the State
    // through the pointers it was given.
    if (state->easy) curl_multi_remove_handle(multi(), state->easy);
    std::erase(State::running(), state);
}

}  // namespace engine
