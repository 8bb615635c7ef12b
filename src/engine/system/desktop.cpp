/*
 * Starts the desktop's helper programs and turns what they print into paths. A dialog goes through
 * showDialog, which builds the command lines, starts the first program it can and puts it into
 * openDialogs. From then on pollDialogs looks at that list from the loop, and hands the chosen
 * paths to the callback once a program has ended well. The trash uses the same Program class but
 * waits for the end. Where device::isMobile() holds, no program is started, and folder() has no
 * answer.
 */
#include "engine/system/desktop.h"

#include <fcntl.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cstdlib>
#include <list>
#include <sstream>

#include "engine/base/Loop.h"
#include "engine/base/log.h"
#include "engine/system/device.h"

extern char** environ;

namespace engine::desktop {
namespace {

using Command = std::vector<std::string>;

// Another program, with what it prints.
class Program {
public:
    // Leaves id_ at 0 when nothing could be started, which is what started() reads. The command is
    // taken by value because the argument pointers lead into its strings, which must live until
    // posix_spawnp returns.
    explicit Program(Command command)
    {
        int ends[2];
        if (device::isMobile() || pipe(ends) != 0) return;
        // Other programs started meanwhile must not inherit the pipe. The copy that adddup2 puts
        // on the child's standard output does not carry this flag, so that one stays open.
        for (int end : ends) fcntl(end, F_SETFD, FD_CLOEXEC);
        output_ = ends[0];
        // A read with nothing to fetch then fails at once instead of holding up the frame. The
        // child's end keeps blocking as usual.
        fcntl(output_, F_SETFL, O_NONBLOCK);

        std::vector<char*> arguments;
        for (std::string& argument : command) arguments.push_back(argument.data());
        // The argument list has no length; the null pointer ends it.
        arguments.push_back(nullptr);
        posix_spawn_file_actions_t actions;
        posix_spawn_file_actions_init(&actions);
        posix_spawn_file_actions_adddup2(&actions, ends[1], STDOUT_FILENO);
        // The name is looked up in PATH. After a failure the id holds nothing to rely on, so it is
        // set back to 0.
        if (posix_spawnp(&id_, arguments[0], &actions, nullptr, arguments.data(), environ) != 0) id_ = 0;
        posix_spawn_file_actions_destroy(&actions);
        // The child has its own copy. The destructor closes just output_, so this end would
        // otherwise stay open.
        close(ends[1]);
    }
    Program(const Program&) = delete;
    ~Program()
    {
        if (output_ >= 0) close(output_);
    }

    bool started() const { return id_ != 0; }

    // Whether it did well; nothing while it runs.
    std::optional<bool> outcome(bool wait)
    {
        int status = 0;
        // Asked before reading: once the program has ended, all that it printed is already in the
        // pipe, and the loop below fetches the rest. The other way round, words printed between
        // the two calls would be lost.
        const pid_t ended = waitpid(id_, &status, wait ? 0 : WNOHANG);
        char piece[4096];
        for (ssize_t size; (size = read(output_, piece, sizeof piece)) > 0;) printed.append(piece, size_t(size));
        if (ended == 0) return {};
        // A status of 0 means a normal end with exit code 0. A cancelled dialog ends with another
        // code and so counts as false, as does a failed waitpid, which gives -1.
        return ended == id_ && status == 0;
    }

    // Grows with each call of outcome(), and is complete once that has given an answer.
    std::string printed;

private:
    pid_t id_ = 0;
    int output_ = -1;
};

// The program is held by pointer because a Program cannot be copied or moved, while a Dialog has
// to be moved out of the list.
struct Dialog {
    std::unique_ptr<Program> program;
    bool picksMany;
    Callback<void(const std::vector<Path>&)> onSelect;
};
auto& openDialogs = *new std::list<Dialog>;  // never freed: the callbacks may hold what is gone at exit

// One to a line. A name that a Path would read as another file's is no choice.
std::vector<Path> chosen(const Dialog& dialog)
{
    std::vector<Path> paths;
    std::istringstream lines(dialog.program->printed);
    for (std::string line; std::getline(lines, line);) {
        paths.emplace_back(Root::absolute, line);
        // One bad line voids the whole choice. A single file named "a", line end, "b" is printed
        // as two lines, and the second is more than a dialog for one file may give.
        if (paths.back().full() != line || (paths.size() > 1 && !dialog.picksMany)) {
            log("the name of a chosen file cannot be used");
            return {};
        }
    }
    return paths;
}

void pollDialogs()
{
    for (auto dialog = openDialogs.begin(); dialog != openDialogs.end(); ++dialog) {
        const std::optional<bool> confirmed = dialog->program->outcome(false);
        if (!confirmed) continue;
        // Taken out of the list before the callback runs, so the callback may open another dialog.
        // The local keeps the callback itself alive during its call.
        const Dialog closed = std::move(*dialog);
        openDialogs.erase(dialog);
        if (!*confirmed) return;
        if (const std::vector<Path> paths = chosen(closed); !paths.empty()) closed.onSelect(paths);
        return;  // the callback may have changed the list; the others have the next frame
    }
}

// The slash at the end makes a dialog open inside the folder; without it the last name would be
// taken for a file in the folder above.
std::string startOf(const Browse& how)
{
    if (!how.defaultPath) return "";
    return how.defaultPath->full() + (files::isFolder(*how.defaultPath) ? "/" : "");
}

// Without a pick, they ask where to save.
Command zenity(std::optional<Pick> pick, const Browse& how)
{
    // Title, filter and start are joined to their options with "=", so that a text beginning with
    // dashes remains a value.
    Command command = {"zenity", "--file-selection", "--title=" + how.title};
    if (!pick) command.insert(command.end(), {"--save", "--confirm-overwrite"});
    // chosen() reads one path to a line, so the separator has to be a line end.
    if (pick == Pick::files) command.insert(command.end(), {"--multiple", "--separator=\n"});
    if (pick == Pick::folder) command.push_back("--directory");
    if (how.defaultPath) command.push_back("--filename=" + startOf(how));
    if (!how.typeFilter.empty()) command.push_back("--file-filter=" + how.typeFilter);
    return command;
}

Command kdialog(std::optional<Pick> pick, const Browse& how)
{
    const char* kind = !pick ? "--getsavefilename" : pick == Pick::folder ? "--getexistingdirectory" : "--getopenfilename";
    Command command = {"kdialog", "--title=" + how.title, kind};
    if (pick == Pick::files) command.insert(command.end(), {"--multiple", "--separate-output"});
    // The start and the filter are told apart by their order. Without the "." a filter would be
    // read as the place to start. After "--" nothing counts as an option.
    command.insert(command.end(), {"--", how.defaultPath ? startOf(how) : "."});
    if (!how.typeFilter.empty()) command.push_back(how.typeFilter);
    return command;
}

void showDialog(std::optional<Pick> pick, const Browse& how, Callback<void(const std::vector<Path>&)> onSelect)
{
    for (const Command& command : {zenity(pick, how), kdialog(pick, how)}) {
        auto program = std::make_unique<Program>(command);
        if (!program->started()) continue;
        // The callback is moved away here, which is fine inside the loop because the function
        // returns two lines on.
        openDialogs.push_back({std::move(program), pick == Pick::files, std::move(onSelect)});
        Loop::instance().poll.add(&pollDialogs);
        return;
    }
    log("there is no program for file dialogs");
}

}  // namespace

// Its name is in the user's language, and stands in a line like XDG_DESKTOP_DIR="$HOME/桌面".
std::optional<Path> folder()
{
    const char* home = std::getenv("HOME");
    if (device::isMobile() || !home) return {};
    const char* config = std::getenv("XDG_CONFIG_HOME");
    // An empty XDG_CONFIG_HOME counts as unset.
    const Path settings = config && *config ? Path(Root::absolute, config) : Path(Root::absolute, home) / ".config";
    const std::string_view key = "XDG_DESKTOP_DIR=\"", inHome = "$HOME";
    std::istringstream lines(files::readText(settings / "user-dirs.dirs").value_or(""));
    for (std::string line; std::getline(lines, line);) {
        if (!line.starts_with(key)) continue;
        // The key, 17 bytes with its quote, is cut off in front. In the line above, the closing
        // quote is at 29, so 12 bytes remain: "$HOME/桌面". With no closing quote rfind finds the
        // opening one at 16, the count wraps round to a huge number, and the rest of the line is
        // taken.
        std::string name = line.substr(key.size(), line.rfind('"') - key.size());
        if (name.starts_with(inHome)) name.replace(0, inHome.size(), home);
        return Path(Root::absolute, name);
    }
    // Reached when the settings cannot be read or have no such line.
    return Path(Root::absolute, home) / "Desktop";
}

bool moveToTrash(const Path& path)
{
    if (path.isRoot() || !files::exists(path)) return false;
    Program trash({"gio", "trash", "--", path.full()});
    // Blocks the caller until the program has ended, so the answer tells whether the move was
    // done.
    if (trash.started()) return trash.outcome(true) == true;
    log("there is no program for the trash");
    return false;
}

void browseForOpen(Callback<void(const std::vector<Path>&)> onSelect, Pick pick, Browse how)
{
    if (how.title.empty()) how.title = "浏览文件";
    showDialog(pick, how, std::move(onSelect));
}

void browseForSave(Callback<void(const Path&)> onSelect, Browse how)
{
    if (how.title.empty()) how.title = "保存文件";
    if (!how.defaultPath) how.defaultPath = Path(Root::app, "");
    // The empty pick asks for a save dialog. front() is there because pollDialogs does not call
    // back with an empty list.
    showDialog({}, how, [onSelect](const std::vector<Path>& paths) { onSelect(paths.front()); });
}

void browseAndSave(Bytes data, Browse how)
{
    // The dialog answers in a later frame, so the callback has to own the bytes.
    browseForSave([data = std::move(data)](const Path& path) { files::write(path, data); }, std::move(how));
}

}  // namespace engine::desktop
