#pragma once

#include "engine/object/Component.h"
#include "engine/object/Ref.h"

namespace game {

class Links;
class RateWindow;

// Asks an experienced player now and then, when he travels on, to rate the game: the more seldom,
// the more often he has refused. Never where there is no store.
class RateCaller : public engine::Component {
 public:
  void OnBeforeLocationUnloaded();
  void RequestRefused();
  void RequestAccepted();
  // As if he had never been asked.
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
