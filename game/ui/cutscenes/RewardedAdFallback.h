#pragma once

#include <vector>

#include "engine/object/Component.h"
#include "engine/object/Ref.h"
#include "engine/time/Routine.h"
#include "engine/time/Task.h"

namespace game {

class CutsceneAsset;
class CutscenePlayer;

// Shows a short story where players of other devices watch an ad for a reward. Used on devices that
// have no ads. The game is paused meanwhile, and each picture stays for a fixed time.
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
