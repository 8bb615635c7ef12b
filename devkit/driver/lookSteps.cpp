/*
 * Builds the script steps that look at the screen: they wait for components, compare texts and
 * take pictures. A state that may still come is reported with NotYet, one that ends the attempt
 * with runtime_error. Between steps, run.unseen holds the paths that gone steps name, and run.kept
 * the description that same compares with.
 */
#include <fmt/format.h>

#include <filesystem>
#include <regex>

#include "devkit/driver/components.h"
#include "devkit/driver/inspection.h"
#include "devkit/driver/steps.h"
#include "engine/display/Container.h"

namespace script {
namespace {

Action waitStep(Run&, Words& words)
{
    return once([path = words.word()] { need(path); });
}

Action goneStep(Run& run, Words& words)
{
    const std::string path = words.word();
    // Noted when the step is built, not when it is played. A path still listed once nothing is
    // found fails, so a misspelt one does not pass as gone.
    run.unseen.insert(path);
    return once([&run, path] {
        if (findOnScreen(path)) throw NotYet("It is still there.");
        if (run.unseen.contains(path)) throw std::runtime_error("No layout has that path, and it was never on screen.");
    });
}

Action expectStep(Run&, Words& words)
{
    const std::string path = words.word();
    return once([path, pattern = words.rest()] {
        const std::string shown = textOf(need(path));
        if (!fitsPattern(shown, pattern)) throw NotYet("It shows \"" + shown + "\".");
    });
}

// Looks once and fails at once if the text is there; it does not wait for it to vanish.
Action absentStep(Run&, Words& words)
{
    return once([text = words.rest()] {
        if (describeScreen().find(text) != std::string::npos) throw std::runtime_error("It can be read.");
    });
}

std::string looksOf(const std::string& path)
{
    // Running clocks would make two looks differ: 12:05 and 1:02:33 both become 00:00.
    static const std::regex countdown("[0-9]+(:[0-9]{2})+");
    awaitTransitions();
    auto* panel = dynamic_cast<engine::Container*>(&need(path));
    if (!panel) throw std::runtime_error("There is nothing within it.");
    return std::regex_replace(describe(*panel), countdown, "00:00");
}

// There is one place for this, so a later keep replaces the former.
Action keepStep(Run& run, Words& words)
{
    return once([&run, path = words.word()] { run.kept = looksOf(path); });
}

Action sameStep(Run& run, Words& words)
{
    return once([&run, path = words.word()] {
        if (const std::string now = looksOf(path); now != run.kept)
            throw NotYet("It looked otherwise:\n" + run.kept + "\nand now:\n" + now);
    });
}

// Without a savePicture function nothing is written, and the step still passes.
void takePicture(Run& run, const std::string& file)
{
    if (run.savePicture && !run.savePicture(file)) throw std::runtime_error("The picture could not be written.");
}

Action shotStep(Run& run, Words& words)
{
    // What flies in by a tween of its own has a second to arrive.
    return [&run, file = words.word(), frames = 0]() mutable {
        awaitTransitions();
        // Looks at frames 2, 12, 22 and 32. Faults at the first three only mean another try; those
        // at 32 are final.
        if (++frames % 10 != 2) return false;  // the first lays out what the transition's end has changed
        std::string faults;
        for (const std::string& fault : layoutFaults())
            if (!run.allows(fault)) faults += (faults.empty() ? "" : "\n") + fault;
        if (!faults.empty() && frames < 30) return false;
        // Comes before the throw, so that a faulty screen is in the picture too.
        takePicture(run, file);
        if (!faults.empty()) throw std::runtime_error(faults);
        return true;
    };
}

Action shotsStep(Run& run, Words& words)
{
    const std::string stem = std::filesystem::path(words.word()).replace_extension();
    const double count = words.number(), gap = words.number();
    // The first picture is taken without a gap. From "fight.png" come fight-01.png, fight-02.png
    // and so on; the count is checked after each, so there is at least one.
    return [&run, stem, count, gap, taken = 0, waiting = pause(0)]() mutable {
        if (!waiting()) return false;
        takePicture(run, fmt::format("{}-{:02}.png", stem, ++taken));
        waiting = pause(gap);
        waiting();  // counts from this frame
        return taken >= count;
    };
}

}  // namespace

// The whole text must fit, and a star stands for any run of characters, even none. For "abc" and
// "a*c" the rest "bc" fails against "c", then "c" fits.
bool fitsPattern(std::string_view text, std::string_view pattern)
{
    const size_t star = pattern.find('*');
    if (star == pattern.npos) return text == pattern;
    if (!text.starts_with(pattern.substr(0, star))) return false;
    for (size_t from = star; from <= text.size(); ++from)
        if (fitsPattern(text.substr(from), pattern.substr(star + 1))) return true;
    return false;
}

// Other steps and the monkey write lines with these names, so renaming one breaks them.
Steps lookSteps()
{
    return {
        {"wait", waitStep},     {"gone", goneStep},   {"expect", expectStep},
        {"absent", absentStep}, {"keep", keepStep},   {"same", sameStep},
        {"shot", shotStep},     {"shots", shotsStep}, {"sleep", [](Run&, Words& words) { return pause(words.number()); }},
    };
}

}  // namespace script
