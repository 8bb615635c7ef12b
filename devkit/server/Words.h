#pragma once
#include <sstream>
#include <stdexcept>

// What follows the name of a console command. A word that is missing or no number ends it, and its usage is shown.
class Words {
public:
    explicit Words(const std::string& line) : in_(line) {}

    std::string word() { return next<std::string>(); }
    int32_t number() { return next<int32_t>(); }
    int32_t number(int32_t fallback) { return more() ? number() : fallback; }
    bool more() { return !(in_ >> std::ws).eof(); }
    std::string rest()
    {
        std::string text;
        std::getline(in_ >> std::ws, text);
        return text;
    }
    template <class Word> Word next()
    {
        Word word;
        if (!(in_ >> word)) throw std::invalid_argument("something is missing");
        return word;
    }

private:
    std::istringstream in_;
};
