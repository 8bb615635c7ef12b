#pragma once
#include <ctime>
#include <utility>

// The CPU time that a player's client would take too: that of the loop's thread, less the work of servers and scripts.
class ClientTime {
public:
    static double now() { return counts_ ? counted_ + thread() - since_ : counted_; }  // ms

    // While it lives, the time counts or does not. The innermost decides.
    explicit ClientTime(bool counts) : outer_(count(counts)) {}
    ClientTime(const ClientTime&) = delete;
    ~ClientTime() { count(outer_); }

private:
    static double thread()
    {
        timespec time;
        clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
        return double(time.tv_sec) * 1e3 + double(time.tv_nsec) / 1e6;
    }
    static bool count(bool counts)
    {
        const double at = thread();
        if (counts_) counted_ += at - since_;
        since_ = at;
        return std::exchange(counts_, counts);
    }

    static inline double counted_ = 0, since_ = 0;
    static inline bool counts_ = true;
    const bool outer_;
};
