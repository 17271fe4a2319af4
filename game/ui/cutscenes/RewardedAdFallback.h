#pragma once

#include <vector>

#include "engine/object/Component.h"
#include "engine/object/Ref.h"
#include "engine/time/Routine.h"
#include "engine/time/Task.h"

namespace game {

class CutsceneAsset;
class CutscenePlayer;

// On devices that have no ads, shows a short story in place of an ad that the player would watch
// for a reward. Meanwhile the game is paused. Each picture stays for secondsForPicture.
class RewardedAdFallback : public engine::Component {
 public:
  static void Describe(engine::Description<RewardedAdFallback>& d);

 protected:
  void Awake() override;
  void OnDestroy() override;

 private:
  engine::Task<bool> Play();
  engine::Routine Tell(const CutsceneAsset* story, engine::Task<bool>::Source watched);

  engine::Ref<CutscenePlayer> player;
  std::vector<engine::Ref<CutsceneAsset>> stories;
  float secondsForPicture = 5;
  std::size_t next = 0;
};

}  // namespace game
