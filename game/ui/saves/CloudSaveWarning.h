#pragma once

#include <string>

#include "engine/object/Component.h"
#include "engine/object/Ref.h"

namespace engine {
class Label;
}

namespace game {

// Says why the heroes aren't safe in the cloud, to whoever counts on it.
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
