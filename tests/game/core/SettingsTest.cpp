/*
 * Checks how settings travel between the store, the objects that hold them and the things they act
 * on, such as the mixer and the frame rate. A test typically puts raw values into the store,
 * restarts the program and reads the settings back, so what survives must have been stored. Audio
 * and control settings wait for SaveIfDirty, while ScreenShake is written as soon as its value
 * changes.
 */
#include "engine/content/Describe.h"
#include "engine/device/Files.h"
#include "engine/sound/AudioMixer.h"
#include "game/core/GameSettings.h"
#include "game/core/SavedRecords.h"
#include "game/core/Seeds.h"
#include "game/core/Settings.h"
#include "tests/game/core/CoreTest.h"

namespace game {
namespace {

class SettingsTest : public CoreTest {
 protected:
  SettingsTest() {
    AddContent("mixer", "{'$class': 'AudioMixer'}");
    AddContent("settings", R"({'$class': 'GameSettings', 'audioMixer': 'mixer',
        'defaultControlsConfig': {'JumpButton': [-99, 33]}})");
  }
  // Restarts the program and loads its settings.
  void Begin() {
    Restart();
    Content().Get<GameSettings>("settings")->Initialize();
  }
  // The mixer holds decibels, not the factor from 0 to 1 that the settings use: 1 gives 0, 0.5
  // gives about -6.02 and 0 gives minus infinity.
  float Decibels(const char* name) {
    return Content().Get<engine::AudioMixer>("mixer")->Volume(name);
  }
};

}  // namespace

TEST_F(SettingsTest, AreCorrectedWhenTheyAreRead) {
  struct Case {
    const char* key;
    int stored;
    int (*read)();
    int expected;
  };
  // Numbers outside a range move to its nearest end: 20 frames become 30, and 100,000 become 9999.
  // LanguageIndex follows another rule, since 2 falls back to 0 while the larger 9 is kept.
  const Case cases[] = {
      {"TargetFps", 20, [] { return GameSettings::Other().TargetFps.Value(); }, 30},
      {"TargetFps", 100'000, [] { return GameSettings::Other().TargetFps.Value(); }, 9999},
      {"IdleDps", 1, [] { return GameSettings::Other().ResetIdleDps.Value(); }, 3},
      {"IdleDps", 60, [] { return GameSettings::Other().ResetIdleDps.Value(); }, 15},
      {"MovementControl", 7, [] { return GameSettings::Controls().MovementControl.Value(); }, 1},
      {"MovementControl", -2, [] { return GameSettings::Controls().MovementControl.Value(); }, 0},
      {"ShowFPS", 5, [] { return int(GameSettings::Other().ShowFps.Value()); }, 1},
      {"CloudAutoSave", 7, [] { return int(Services::CloudAutoSave.Value()); }, 1},
      {"LanguageIndex", 2, [] { return int(Settings::CurrentLanguage.Value()); }, 0},
      {"LanguageIndex", 9, [] { return int(Settings::CurrentLanguage.Value()); }, 9},
  };
  for (const Case& each : cases) {
    Store().SetInt(each.key, each.stored);
    Begin();
    EXPECT_EQ(each.read(), each.expected) << each.key << " " << each.stored;
  }
}

TEST_F(SettingsTest, ApplyAtOnceAndAreSavedOnRequest) {
  Store().SetFloat("MusicVolume", 0);
  Begin();
  AudioSettings& audio = GameSettings::Audio();
  EXPECT_TRUE(std::isinf(Decibels("MusicVolume")));
  EXPECT_EQ(Decibels("SoundVolume"), 0);
  // Without the stored value, a needless write by SaveIfDirty would bring the key back and be
  // noticed.
  Store().Delete("SoundVolume");
  audio.SaveIfDirty();
  EXPECT_FALSE(Store().Has("SoundVolume"));  // reading the settings must not count as a change
  // The volume is already 1, and asking for 1.5 doesn't count as a change, so there is still
  // nothing to save.
  audio.SetSoundVolume(1.5f);
  audio.SaveIfDirty();
  EXPECT_FALSE(Store().Has("SoundVolume"));
  audio.SetSoundVolume(0.5f);
  EXPECT_NEAR(Decibels("SoundVolume"), -6.02f, 0.01f);

  GameSettings::Other().TargetFps.SetValue(90);
  EXPECT_EQ(world->frameRate, 90);
  // The 0.5 reached the mixer but was never saved, so the restart brings the volume back to 1.
  Begin();
  EXPECT_EQ(GameSettings::Audio().SoundVolume(), 1);
  GameSettings::Audio().SetSoundVolume(0.5f);
  GameSettings::Audio().SaveIfDirty();
  Begin();
  EXPECT_EQ(GameSettings::Audio().SoundVolume(), 0.5f);
}

TEST_F(SettingsTest, ApplyTheBaseSettingsOnlyOnce) {
  Store().SetFloat("ControlsOpacity", 0.5f);
  Begin();
  // The first start overwrites even a value that was already stored: the opacity goes from 0.5 to
  // 1. The second start leaves the 0 below alone.
  EXPECT_EQ(Store().GetInt("DivideAsk"), 1);
  EXPECT_EQ(Store().GetFloat("ControlsOpacity"), 1);
  Store().SetInt("DivideAsk", 0);
  Begin();
  EXPECT_EQ(Store().GetInt("DivideAsk"), 0);
}

TEST_F(SettingsTest, RememberWhereControlsWerePut) {
  Begin();
  auto id = ControlElementId::JumpButton;
  const ControlElementData home{1, {-99, 33}}, moved{1.5f, {-120, 40}};
  EXPECT_EQ(GameSettings::Controls().GetControlElementData(id), home);
  // The fixture's configuration has no entry for this control, so it gets default data.
  EXPECT_EQ(GameSettings::Controls().GetControlElementData(ControlElementId::SliderMove),
            ControlElementData());
  GameSettings::Controls().SetControlElement(id, moved);
  GameSettings::Controls().SaveIfDirty();
  Begin();
  EXPECT_EQ(GameSettings::Controls().GetControlElementData(id), moved);
  // Putting a control back to its default removes its entry instead of storing a copy, so the list
  // in the file ends up empty. The file is read directly, so the store has to be synced to disk
  // first.
  GameSettings::Controls().SetControlElement(id, home);
  GameSettings::Controls().SaveIfDirty();
  Store().SyncToDisk();
  EXPECT_THAT(*engine::ReadFile(folder.path / "OverriddenControlElements.qvx"),
              testing::StartsWith(R"({"Objects":[])"));
}

TEST_F(SettingsTest, RaiseTheirEventBeforeTheyAreSaved) {
  struct Listener : engine::Tracked {
    int heard = 0;
    // Starts as true so that false can only come from the event, which shows that listeners
    // already see the new value.
    bool seen = true;
    void OnChange() {
      ++heard;
      seen = Settings::ScreenShake;
    }
  } listener;
  Settings::ScreenShake.Changed.Add(&listener, &Listener::OnChange);
  // ScreenShake is true to begin with, so this neither raises the event nor writes the key. Only
  // the change to false does.
  Settings::ScreenShake.SetValue(true);
  EXPECT_FALSE(Store().Has("ScreenShake"));
  Settings::ScreenShake.SetValue(false);
  EXPECT_EQ(listener.heard, 1);
  EXPECT_FALSE(listener.seen);
  EXPECT_TRUE(Store().Has("ScreenShake"));
  Restart();
  EXPECT_FALSE(Settings::ScreenShake);
}

TEST_F(SettingsTest, KeepSeeds) {
  Seeds::SetData({{"present_seed", 5}, {"no seed", 6}});
  Restart();
  EXPECT_EQ(Seeds::GetSeed("present_seed"), 5);
  // The unknown key was dropped by SetData: it reads as 0, not 6, and adds nothing to the fixed
  // list of 11.
  EXPECT_EQ(Seeds::GetSeed("no seed"), 0);
  EXPECT_EQ(Seeds::GetSeedsData().size(), 11u);
  EXPECT_EQ(Seeds::GetSeedsData()[6].key, "present_seed");
  EXPECT_FALSE(Store().Has("GemChestSeed"));  // a random seed isn't saved until it is set
}

}  // namespace game
