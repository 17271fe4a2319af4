/*
 * Tests that opening and closing the pause window each start the clip "Button" exactly once, by
 * counting the clips that the audio system reports.
 */
#include "engine/sound/AudioClip.h"
#include "engine/sound/AudioSource.h"
#include "engine/sound/AudioSystem.h"
#include "game/ui/GameUI.h"
#include "tests/game/RealGame.h"

namespace game {
namespace {

class Pauses : public RealGameTest {};

TEST_F(Pauses, PlayOneClickSoundWhenTheyBeginAndEnd) {
  struct Ear : engine::Tracked {
    int clicks = 0;
    void Hear(const engine::AudioSource&, const engine::AudioClip& clip, float) {
      clicks += clip.File().stem() == "Button";
    }
  } ear;
  app.world.Get<engine::AudioSystem>().Started.Add(&ear, &Ear::Hear);
  GameUI::Instance()->Open();
  // Reading the counter also sets it back to 0, so the last check counts only the closing.
  EXPECT_EQ(std::exchange(ear.clicks, 0), 1);
  Run(0.5);
  GameUI::Instance()->Close();
  EXPECT_EQ(ear.clicks, 1);
}

}  // namespace
}  // namespace game
