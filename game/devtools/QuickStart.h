#pragma once

#include <optional>

#include "engine/object/Component.h"
#include "engine/object/Geometry.h"
#include "engine/object/Ref.h"
#include "game/core/Instances.h"

namespace game {

class CharacterConfig;
class LocationAsset;

// Lets a developer skip the main menu. If no game is running, creates a new character and loads the
// game or another scene. If a game is running, loads a location.
class QuickStart : public engine::Component {
 public:
  static void Describe(engine::Description<QuickStart>& d);

 protected:
  void Start() override;

 private:
  // The class of the new character. Needed only when no game is running.
  engine::Ref<CharacterConfig> character;
  TemplateReference scene;  // the scene to load; by default the scene of the game
  engine::Ref<LocationAsset> location;
  // The position where the hero appears. If this is empty, the hero appears at the location's usual
  // start.
  std::optional<engine::Vector2> at;
};

}  // namespace game
