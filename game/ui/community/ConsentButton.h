#pragma once

#include "engine/object/Component.h"

namespace game {

// Lets the player look again at whether he allows films that earn something. Hidden where nobody
// asks him that.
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
