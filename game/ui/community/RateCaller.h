#pragma once

#include "engine/object/Component.h"
#include "engine/object/Ref.h"

namespace game {

class Links;
class RateWindow;

// Sometimes asks an experienced player to rate the game, when the hero leaves a location. The more
// often the player has refused, the less likely is the question. It is never asked if the game
// isn't in any store.
class RateCaller : public engine::Component {
 public:
  void OnBeforeLocationUnloaded();
  void RequestRefused();
  void RequestAccepted();
  // Resets everything, as if the player had never been asked.
  static void Resset();

  static void Describe(engine::Description<RateCaller>& d);

 protected:
  void Start() override;

 private:
  static bool IfTimeAllows();

  engine::Ref<RateWindow> rateWindow;
  engine::Ref<Links> links;
  static inline bool requestedDuringSession = false;
};

}  // namespace game
