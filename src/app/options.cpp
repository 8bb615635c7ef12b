/*
 * Turns the command line into Options. Arguments are taken in pairs of name and value, and small
 * parsers check the values that are not plain text. After the loop the two folders get their
 * defaults and are tested on disk, so an Options returned from there names folders that can be
 * used. A wrong option, value or folder throws std::runtime_error with a sentence for the user; a
 * request for help returns before the folders are looked at.
 */
#include "app/options.h"

#include <SDL.h>
#include <fmt/format.h>
#include <unistd.h>

#include <charconv>
#include <chrono>
#include <cstdio>
#include <filesystem>
#include <stdexcept>

namespace {

constexpr const char* usage = R"(client [option value]...
  --assets DIR     the folder that holds "assets/"; else "content" beside the program
  --storage DIR    what the client keeps; else the user's folder for such data
  --size WxH       the window in pixels, for a phone also the device
  --stage WxH      the same, and the stage has that shape on a desktop too
  --as CODE        be AND, IOS, WIN, MAC or LNX
  --memory MB      of that phone; else 4096
  --wifi 0|1       whether it is on Wi-Fi; else it is
  --seed N         the same chance in every run
  --clock fast     frames as quickly as they can be drawn, each counting 33 ms
  --draw N         only one of N frames is drawn
  --serve DIR      have a development server of its own, with this world
  --overlay FILE   lay this over that world; may be repeated
  --date WHEN      with that server it is 2025-06-18T12:00 in China at the start, or this
  --pictures DIR   a script's pictures go there; "none": they are only checked
  --drive FILE     play this script, then end: 0 when every step held, else 1
  --rounds N       play what follows its step "round" so often; else once
  --help           tell this, and end)";

// The whole text has to be the number. from_chars stops at the first character it can't use, so
// the end is compared as well: "33" passes, while "33ms", " 33", "+33" and an empty text fail, as
// does a number too large for the type.
template <class Number> bool parse(std::string_view text, Number& number)
{
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    return error == std::errc() && end == text.data() + text.size();
}

bool parseSize(std::string_view text, int& width, int& height)
{
    // For "640x960" x is 3, so the parts are "640" and "960". "640x" fails on its empty second
    // part, and "0x960" on the range. The two numbers may be changed even when the result is
    // false.
    const size_t x = text.find('x');
    const auto possible = [](int pixels) { return pixels >= 1 && pixels <= 16384; };
    return x != text.npos && parse(text.substr(0, x), width) && parse(text.substr(x + 1), height) && possible(width) &&
           possible(height);
}

bool parseSwitch(std::string_view text, std::string_view on, std::string_view off, bool& isOn)
{
    // A text that is neither word leaves isOn false and returns false, so the caller can tell
    // "off" from a mistake.
    isOn = text == on;
    return isOn || text == off;
}

bool parseDate(const std::string& text, double& ms)
{
    using namespace std::chrono;
    int y, m, d, hour, minute;
    if (std::sscanf(text.c_str(), "%4d-%2d-%2dT%2d:%2d", &y, &m, &d, &hour, &minute) != 5) return false;
    const year_month_day day = year(y) / m / d;
    // The text is in China's time, eight hours ahead of UTC: 2025-06-18T12:00 becomes 04:00 UTC,
    // which is 1750219200000 ms. An hour below 8 gives a negative number here and lands on the day
    // before, as it should.
    ms = duration<double, std::milli>((sys_days(day) + hours(hour - 8) + minutes(minute)).time_since_epoch()).count();
    // Turns down days that the calendar lacks, such as 2025-02-30.
    return day.ok();
}

// A folder that SDL names, freed.
std::string folder(char* path)
{
    // SDL may return null, which becomes an empty text. The copy has to be made before the memory
    // is freed.
    std::string copy = path ? path : "";
    SDL_free(path);
    return copy;
}

}  // namespace

Options Options::read(int count, char** arguments)
{
    Options options;
    for (int i = 1; i < count; i += 2) {
        // A name at the very end gets an empty value. That is enough for --help, which is tested
        // first; any other known option then fails the check below the chain.
        const std::string_view name = arguments[i], value = i + 1 < count ? arguments[i + 1] : "";
        if (name == "--help" || name == "-h") {
            options.help = usage;
            return options;
        }
        // Stands for the options that take any text but an empty one. Those with a parser
        // overwrite it with their own verdict.
        bool fits = !value.empty();
        // --size and --stage write the same width and height, so the later of the two wins; only
        // --stage also sets anyShape.
        if (name == "--assets")
            options.assets = value;
        else if (name == "--storage")
            options.storage = value;
        else if (name == "--size")
            fits = parseSize(value, options.width, options.height);
        else if (name == "--stage")
            fits = options.anyShape = parseSize(value, options.width, options.height);
        else if (name == "--as")
            options.platform = value;
        else if (name == "--memory")
            fits = parse(value, options.memory);
        else if (name == "--wifi")
            fits = parseSwitch(value, "1", "0", options.wifi);
        else if (name == "--seed")
            fits = parse(value, options.seed.emplace());
        else if (name == "--clock")
            fits = parseSwitch(value, "fast", "real", options.fast);
        else if (name == "--draw")
            fits = parse(value, options.drawsEvery) && options.drawsEvery >= 1;
        else if (name == "--serve")
            options.serve = value;
        else if (name == "--overlay")
            options.overlays.emplace_back(value);
        else if (name == "--date")
            fits = parseDate(std::string(value), options.date);
        else if (name == "--pictures")
            options.pictures = value;
        else if (name == "--drive")
            options.drive = value;
        else if (name == "--rounds")
            fits = parse(value, options.rounds);
        else
            throw std::runtime_error(fmt::format("There is no option {}.\n\n{}", name, usage));
        if (!fits) throw std::runtime_error(fmt::format("{} does not take \"{}\".\n\n{}", name, value, usage));
    }
    // The path from SDL ends with a separator, so the folder's name can follow directly.
    if (options.assets.empty()) options.assets = folder(SDL_GetBasePath()) + "content";
    // Finding this one file shows early that the folder is the right one, instead of letting the
    // loading fail later.
    if (!std::filesystem::is_regular_file(options.assets + "/assets/Config.xml"))
        throw std::runtime_error("There is no \"assets/Config.xml\" in " + options.assets +
                                 ": --assets takes the folder that holds it.");
    if (options.storage.empty()) options.storage = folder(SDL_GetPrefPath("", "card-company"));
    std::error_code error;
    // With an error code it doesn't throw, and a folder that exists already is no error. Whether
    // it worked is decided by the next check, which also turns down a folder that can't be written
    // to.
    std::filesystem::create_directories(options.storage, error);
    if (!std::filesystem::is_directory(options.storage, error) || access(options.storage.c_str(), W_OK) != 0)
        throw std::runtime_error("The client can't keep its data in \"" + options.storage +
                                 "\": give another folder with --storage.");
    return options;
}
