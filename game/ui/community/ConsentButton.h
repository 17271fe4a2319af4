#pragma once

#include "engine/object/Component.h"

namespace game {

// Lets the player change their consent to ads. Hidden while the ad service offers no form for this.
class ConsentButton : public engine::Component {
 public:
  void OnClick();

  static void Describe(engine::Description<ConsentButton>& d);

 protected:
  void Awake() override;

 private:
  void Show();
};

}  // namespace game
