/*
 * Starts and stops silent music made on the spot and counts two things: calls of the end callback
 * and log lines. Music reports its end while the loop turns, not from inside the call that starts
 * it. A file that cannot play makes the call return false and costs one log line, however often it
 * is asked for.
 */
#include "engine/system/Sound.h"

#include <gtest/gtest.h>

#include "devkit/Scratch.h"
#include "engine/base/Loop.h"
#include "engine/base/log.h"

using namespace engine;

namespace {

int lines = 0;

// MP3 frames without any sound, 26 ms each.
Bytes silence(int frames)
{
    Bytes file;
    for (int i = 0; i < frames; ++i) {
        file.insert(file.end(), {0xFF, 0xFB, 0x90, 0x00});
        // A frame is 4 header bytes and 413 zeros, 417 bytes in all; resize fills with zeros.
        file.resize(file.size() + 413);
    }
    return file;
}

}  // namespace

TEST(Sound, MusicEndsFromTheLoopAndWhatCannotPlayIsOneLogLine)
{
    const Scratch scratch;
    files::setRoots(scratch.folder, scratch.folder);
    const Path music(Root::storage, "music.mp3"), damaged(Root::storage, "damaged.mp3");
    ASSERT_TRUE(files::write(music, silence(4)));
    ASSERT_TRUE(files::write(damaged, Bytes(500, 'x')));
    setLog([](const std::string&) { ++lines; });

    int ends = 0;
    const auto end = [&] { ++ends; };
    ASSERT_TRUE(sound::playMusic(music, false, 0.5, end));
    sound::playEffect(music, 7);
    EXPECT_EQ(ends, 0);
    // The limit of 500 turns lets a missing end fail the test instead of hanging it.
    for (int i = 0; i < 500 && !ends; ++i) Loop::instance().turn();
    EXPECT_EQ(ends, 1);

    ASSERT_TRUE(sound::playMusic(music, true, 0.5, end));
    sound::stopMusic(0.1);
    ASSERT_TRUE(sound::playMusic(music, false, 0.5, end));  // at once, not after the fade
    sound::stopMusic();
    EXPECT_EQ(lines, 0);

    for (const Path& file : {damaged, Path(Root::storage, "missing.mp3"), Path(Root::storage, "../outside.mp3")}) {
        lines = 0;
        for (int again = 0; again < 2; ++again) {
            EXPECT_FALSE(sound::playMusic(file, false, 1, end));
            sound::playEffect(file, 1);
        }
        EXPECT_EQ(lines, 1) << file.name();
    }
    // These turns would bring a late callback from the replaced, stopped or refused music; the
    // count has to stay at 1.
    for (int i = 0; i < 3; ++i) Loop::instance().turn();
    EXPECT_EQ(ends, 1);
    setLog(nullptr);
}
