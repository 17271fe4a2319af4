#pragma once

#include <optional>

#include "engine/object/Component.h"
#include "engine/object/Geometry.h"
#include "engine/object/Ref.h"
#include "game/core/Instances.h"

namespace game {

class CharacterConfig;
class LocationAsset;

// Leads past the menu: into the game, or another scene, with a fresh character; or, in the game,
// into a location.
class QuickStart : public engine::Component {
 public:
  static void Describe(engine::Description<QuickStart>& d);

 protected:
  void Start() override;

 private:
  // Who plays; needed on the way into the game.
  engine::Ref<CharacterConfig> character;
  TemplateReference scene;  // none: the game
  engine::Ref<LocationAsset> location;
  std::optional<engine::Vector2> at;  // none: where one usually arrives
};

}  // namespace game
