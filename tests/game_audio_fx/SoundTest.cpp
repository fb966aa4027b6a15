/*
 * Exercises the one SoundManager of a running game: music, volumes and groups of effects. Loads
 * answer through callbacks some frames later, so the tests count answers and wait for them before
 * they look at what plays. Requests are ranked by when they were made, not by when their loading
 * ends.
 */
#include "engine/audio/Audio.h"
#include "game/audio_fx/SoundManager.h"
#include "tests/GameTest.h"

namespace {

class SoundTest : public GameTest {
 protected:
  SoundTest() { loadContent(); }
  static SoundManager& sound() { return *SoundManager::Instance(); }
};

TEST_F(SoundTest, SpeaksBeforeAnyDownloadAndSurvivesScenes) {
  EXPECT_TRUE(sound().isBGM(5));
  SoundManager* first = &sound();
  // A second manager made from the prefab must not replace the first, and one tagged object must
  // be left after the change of scene.
  Template("Prefabs/SoundManager").instantiate();
  Orvane::AppManager::getInstance().changeScene("Stage");
  player.wait(3);
  EXPECT_EQ(&sound(), first);
  EXPECT_EQ(world().allTagged("SoundManager").size(), 1u);
}

// Two scenes request their music at the same time: the later one plays, and both are loaded.
TEST_F(SoundTest, LaterMusicWins) {
  int answers = 0;
  sound().BGMLoad(SoundManager::M_8MyPage1_0, [&answers] { ++answers; });
  sound().BGMLoad(SoundManager::M_2FIELD, [&answers] { ++answers; });
  player.waitFor("both", [&answers] { return answers == 2; });
  player.wait(60);  // until the fade has ended
  EXPECT_EQ(sound().playing(), SoundManager::M_2FIELD);
  EXPECT_TRUE(sound().isBGM(SoundManager::M_8MyPage1_0));
  // The stop follows in the same frame, while track 5 is still waiting for its fade.
  sound().FadePlayBGM(5);
  sound().StopBGM();
  player.wait(60);
  EXPECT_EQ(sound().playing(), -1) << "a stop also ends what was waiting";
  sound().BGMLoad(SoundManager::M_9Thinking, [&answers] { ++answers; });
  // Requested after M_9Thinking but playable at once. When the slower load arrives, it must not
  // push track 5 aside.
  sound().PlayBGM(5);
  player.waitFor("the third", [&answers] { return answers == 3; });
  player.wait(60);
  EXPECT_EQ(sound().playing(), 5) << "what was there at once is later, too";
}

TEST_F(SoundTest, VolumesReachTheOptions) {
  sound().SEVolume(0.2f);
  sound().BgmVolumeEffect(0.1f);
  EXPECT_FLOAT_EQ(game().userOptionInfo.SEvolume(), 0.2f);
  // The effect volume of 0.1 leaves the player's own setting where it was.
  EXPECT_FLOAT_EQ(sound().BgmVolume(), 0.5f);
  sound().Mute(true);
  EXPECT_TRUE(game().userOptionInfo.mute);
  EXPECT_TRUE(sound().isMute());
}

TEST_F(SoundTest, GroupsLoadAndGo) {
  int answers = 0;
  sound().LoadSE(SoundManager::Mode::Fiald, {}, true);
  sound().LoadSE(SoundManager::Mode::Battle, [&answers] { ++answers; });
  sound().LoadSE("", [&answers] { ++answers; });
  EXPECT_EQ(answers, 1) << "nothing to load";
  player.waitFor(
      "the group", [&answers] { return answers == 2; }, 900);
  EXPECT_GE(sound().PlayEditableSE("SE-29BUTTON_TAP2", true), 0);
  // An unknown name gives -1, a playing sound a number from 0 up.
  EXPECT_EQ(sound().PlayEditableSE("SE-0NOTHING", false), -1);
}

}  // namespace
