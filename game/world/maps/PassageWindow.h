#pragma once

#include "engine/object/Component.h"
#include "engine/object/Ref.h"

namespace engine {
class WorldText;
}

namespace game {

class LocationPassage;
class Player;

// Says where a passage leads, in the world, while the player stands in it.
class PassageWindow : public engine::Component {
 public:
  void OnClick();

  static void Describe(engine::Description<PassageWindow>& d);

 protected:
  void Awake() override;

 private:
  void Show();
  void Hide();
  void Fill();

  engine::Ref<LocationPassage> target;
  engine::Ref<engine::WorldText> NameText;
  engine::Ref<engine::WorldText> TypeText;
  engine::Ref<engine::WorldText> LvlText;
  bool touchedBefore = false;
};

}  // namespace game
