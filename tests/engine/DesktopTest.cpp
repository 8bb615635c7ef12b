/*
 * Checks the file dialogs and the trash without a real desktop. Shell scripts in a scratch folder
 * play the programs, note their arguments in the file `given` and print a prepared answer. The
 * tests install a script, call the function, let finish() drive the loop until the child processes
 * are gone, and compare the answer and the arguments.
 */
#include "engine/system/desktop.h"

#include <gtest/gtest.h>
#include <sys/wait.h>

#include <fstream>
#include <thread>

#include "devkit/Scratch.h"
#include "engine/base/Loop.h"

using namespace engine;

namespace {

// Scripts stand in for the desktop's programs, and are all that can be found.
struct Desktop : testing::Test, Scratch {
    // The old value is already saved in `path`, because member initialisers run before this body.
    Desktop() { setenv("PATH", folder.c_str(), 1); }
    ~Desktop() override { setenv("PATH", path.c_str(), 1); }

    // The script ends each argument with a bar, so `a` and `b c` are noted as "a|b c|", which
    // keeps spaces apart from borders. `prints` stands in single quotes and so must not contain
    // one.
    void install(const std::string& program, const std::string& prints, int status = 0)
    {
        std::ofstream(folder + "/" + program)
            << "#!/bin/sh\nprintf '%s|' \"$@\" > " << folder << "/given\nprintf '%s' '" << prints << "'\nexit " << status << "\n";
        std::filesystem::permissions(folder + "/" + program, std::filesystem::perms::owner_all);
    }
    Path in(const std::string& name) const { return Path(Root::absolute, folder) / name; }
    std::string given() const { return files::readText(in("given")).value_or("nothing"); }

    // Until no program is left to be waited for.
    static void finish()
    {
        siginfo_t child;
        // WNOWAIT only looks and leaves the child to be collected by the code under test. WNOHANG
        // gives 0 while children still run; once there are none, waitid() fails and the loop ends.
        for (int i = 0; i < 10000 && waitid(P_ALL, 0, &child, WEXITED | WNOHANG | WNOWAIT) == 0; ++i) {
            Loop::instance().step(0.03);
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
    }

    const std::string path = std::getenv("PATH");
};

}  // namespace

TEST_F(Desktop, ADialogAnswersLaterWithWhatWasChosen)
{
    using desktop::Pick;
    struct {
        const char *why, *program, *prints;
        int status;
        Pick pick;
        const char *chosen, *argument;
    } rows[] = {
        {"no program", "other", "/a\n", 0, Pick::file, "", "nothing"},
        {"the second best program", "kdialog", "/a b\n", 0, Pick::folder, "/a b;", "--getexistingdirectory|"},
        {"no shell reads the title", "zenity", "/a\n", 0, Pick::file, "/a;", "--title=$(id); x|"},
        {"several", "zenity", "/a\n/b/c\n", 0, Pick::files, "/a;/b/c;", "--multiple|"},
        {"cancelled", "zenity", "/a\n", 1, Pick::file, "", "--file-filter=*.png|"},
        {"a name with a line break", "zenity", "/a\n/b\n", 0, Pick::file, "", ""},
        {"a name that would be read as another", "zenity", "/a\\b\n", 0, Pick::file, "", ""},
    };
    // Installed scripts stay for the rows that follow, so the order counts: "nothing" can be
    // expected only before a first run, and kdialog is tried before zenity, which is preferred, is
    // there.
    for (auto& row : rows) {
        install(row.program, row.prints, row.status);
        std::string chosen;
        auto note = [&](const std::vector<Path>& paths) {
            for (const Path& one : paths) chosen += one.full() + ";";
        };
        desktop::browseForOpen(note, row.pick, {.title = "$(id); x", .typeFilter = "*.png"});
        // The answer must not come during the call itself, only later from the loop.
        EXPECT_EQ(chosen, "") << row.why;
        finish();
        EXPECT_EQ(chosen, row.chosen) << row.why;
        EXPECT_NE(given().find(row.argument), std::string::npos) << row.why << ": " << given();
    }

    install("zenity", folder + "/saved\n");
    desktop::browseAndSave({'o', 'k'}, {.defaultPath = in("")});
    finish();
    // The default path is a folder, and its closing slash must reach the program.
    EXPECT_EQ(given(), "--file-selection|--title=保存文件|--save|--confirm-overwrite|--filename=" + folder + "/|");
    EXPECT_EQ(files::readText(in("saved")), "ok");
}

TEST_F(Desktop, TheTrashTakesWhatExistsAndSaysWhenItCannot)
{
    // The name begins with a dash and holds a space: the `--` in front keeps it from being read as
    // an option, and it must arrive as one argument.
    files::write(in("-a b"), {});
    EXPECT_FALSE(desktop::moveToTrash(in("-a b")));  // there is no trash
    install("gio", "");
    EXPECT_FALSE(desktop::moveToTrash(in("absent")));
    EXPECT_FALSE(desktop::moveToTrash(Path(Root::absolute, "")));
    // For a file that is not there, or an empty path, the program must not even be started.
    EXPECT_EQ(given(), "nothing");
    EXPECT_TRUE(desktop::moveToTrash(in("-a b")));
    EXPECT_EQ(given(), "trash|--|" + folder + "/-a b|");
    install("gio", "", 1);
    EXPECT_FALSE(desktop::moveToTrash(in("-a b")));
}
