#pragma once

// The program's one clock. Tests put their own in place and advance it, so that no test sleeps.

namespace engine {

class Clock {
public:
    static double now();          // milliseconds since the program started, with fractions
    static double date();         // milliseconds since 1970-01-01 UTC
    static void date(double ms);  // it goes on from there

    // From here on time moves only by advance(). Ends when the object goes.
    class Manual {
    public:
        explicit Manual(double now = 0, double date = 1.6e12);
        Manual(const Manual&) = delete;
        ~Manual();
        void advance(double ms);

    private:
        friend class Clock;
        double now_, date_;
        Manual* before_;
    };

private:
    static Manual* manual_;
};

}  // namespace engine
