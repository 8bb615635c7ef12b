/*
 * Checks what the device keeps for the player and plays to him: values in LocalStore, the sound
 * switch read from it, and the music of SoundManager. The music test writes its own sound files
 * and drives a manual clock together with the loop, so that fades can be measured without waiting.
 */
#include "PackageTest.h"
#include "core/res/Resource.h"
#include "core/sound/SoundManager.h"
#include "core/sys/Global.h"
#include "core/sys/LocalStore.h"

using namespace engine;

using Device = PackageTest;

TEST_F(Device, ValuesComeBackAsTheyWereStored)
{
    // Mixes text and number keys, a 64-bit number, nested containers and null, since the kinds
    // have to survive storing as well as the contents.
    Value formations =
        Value::map({{"000000000000000a", Value::list({Long(1, 2), "中", 3, 0.5, true, nullptr})}, {5, Value::map()}});
    LocalStore::setObject("formations", formations);
    LocalStore::setString("name", "中文");
    Value stored = LocalStore::getObject("formations");
    EXPECT_EQ(stored["000000000000000a"].items(), formations["000000000000000a"].items());
    EXPECT_EQ(stored[5].kind(), Value::Kind::map);
    EXPECT_EQ(LocalStore::getString("name"), "中文");

    struct Record {};
    // A value that cannot be stored must be refused before the old one is touched; the two entries
    // stored earlier are still there.
    EXPECT_THROW(LocalStore::setObject("formations", Value::map({{"a", Value::of(Record())}})), std::invalid_argument);
    EXPECT_EQ(LocalStore::getObject("formations").size(), 2u);

    // Read as paths, these keys would name the store's own folder. Writing and removing them must
    // leave the other entries alone.
    for (const char* nobodysKey : {"", ".", "x/.."}) {
        LocalStore::setString(nobodysKey, "x");
        LocalStore::removeItem(nobodysKey);
    }
    EXPECT_EQ(LocalStore::getString("name"), "中文");

    LocalStore::clear();
    EXPECT_EQ(LocalStore::getString("name"), "");
    EXPECT_TRUE(LocalStore::getObject("formations").isNone());
    // Clearing must leave a store that can be written again.
    LocalStore::setString("name", "again");
    EXPECT_EQ(LocalStore::getString("name"), "again");
}

TEST_F(Device, SoundIsOnUntilThePlayerSaysOtherwise)
{
    // A missing entry counts as on; "0" turns the sound off.
    EXPECT_TRUE(Global::isSound());
    LocalStore::setString(SoundManager::KEY_MUSIC, "0");
    EXPECT_FALSE(Global::isSound());
    LocalStore::setString(SoundManager::KEY_MUSIC, "1");
    EXPECT_TRUE(Global::isSound());
}

TEST_F(Device, MusicFadesIntoTheNextPiece)
{
    // Ten seconds of MP3 frames without any sound.
    Bytes silence;
    for (int i = 0; i < 400; ++i) {
        silence.insert(silence.end(), {0xFF, 0xFB, 0x90, 0x00});
        // Fills the frame with zeros: 4 bytes of header and 413 more make 417.
        silence.resize(silence.size() + 413);
    }
    for (const char* name : {"town.mp3", "battle.mp3"})
        ASSERT_TRUE(files::write(Path(Root::app, "assets/update/zh_CN/sound") / name, silence));
    // The language is part of the sound folder, so it has to match the path written above.
    Resource::settings.LANGUAGE = "zh_CN";
    Clock::Manual clock;
    auto volumeAfter = [&](int ms) {
        for (; ms > 0; ms -= 100) {
            // The clock moves before the step, so each frame sees 100 ms more than the last.
            clock.advance(100);
            Loop::instance().step(0.1);
        }
        return SoundManager::musicVolume();
    };

    SoundManager::playMusic("town.mp3");
    EXPECT_EQ(volumeAfter(200), 0.7);
    SoundManager::playMusic("town.mp3");  // plays already
    // Asking for the piece that is playing starts no fade, which would have shown as 0.5 by now.
    EXPECT_EQ(volumeAfter(200), 0.7);
    SoundManager::playMusic("battle.mp3");
    // The fade takes 0.1 in 100 ms: 0.7 - 0.3 = 0.4. At that pace the old piece is silent after
    // 700 ms, and at 900 ms the volume is 0.7 again for the new one. Repeated subtraction is not
    // exact, hence the tolerance.
    EXPECT_NEAR(volumeAfter(300), 0.4, 1e-9);
    EXPECT_EQ(volumeAfter(600), 0.7);
    SoundManager::playMusic("battle.mp3");
    EXPECT_EQ(volumeAfter(200), 0.7);

    SoundManager::soundOff(true);
    // Asked for while the sound is off, the piece stays silent but is remembered for when it comes
    // back on.
    SoundManager::playMusic("town.mp3");
    SoundManager::musicVolume(-1);
    EXPECT_EQ(volumeAfter(1000), 0);
    SoundManager::soundOff(false);
    EXPECT_NEAR(volumeAfter(300), 0.4, 1e-9);  // what was asked for meanwhile begins after a silent fade
    EXPECT_EQ(volumeAfter(600), 0.7);
    // No fade follows, which proves that town.mp3 is the piece now playing.
    SoundManager::playMusic("town.mp3");
    EXPECT_EQ(volumeAfter(200), 0.7);
    SoundManager::soundOff(true);
}
