#pragma once

#include <optional>

#include "engine/object/Component.h"
#include "engine/object/Geometry.h"
#include "engine/object/Ref.h"
#include "game/core/Instances.h"

namespace game {

class CharacterConfig;
class LocationAsset;

// Skips the main menu. Started without a game, it creates a new character and loads the game, or
// another scene. Within a running game it loads a location.
class QuickStart : public engine::Component {
 public:
  static void Describe(engine::Description<QuickStart>& d);

 protected:
  void Start() override;

 private:
  // The class of the new character. Needed only when no game is running.
  engine::Ref<CharacterConfig> character;
  TemplateReference scene;  // scene to load; the game itself when empty
  engine::Ref<LocationAsset> location;
  std::optional<engine::Vector2> at;  // where the hero appears; at the usual place when empty
};

}  // namespace game
