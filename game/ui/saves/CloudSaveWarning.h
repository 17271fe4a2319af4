#pragma once

#include <string>

#include "engine/object/Component.h"
#include "engine/object/Ref.h"

namespace engine {
class Label;
}

namespace game {

// If the heroes aren't safe in the cloud, says why. Only players who have turned on automatic cloud
// saves see this text.
class CloudSaveWarning : public engine::Component {
 public:
  static void Describe(engine::Description<CloudSaveWarning>& d);

 protected:
  void Awake() override { Show(); }
  void Update() override { Show(); }

 private:
  void Show();

  engine::Ref<engine::Label> label;
};

}  // namespace game
