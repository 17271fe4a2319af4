#pragma once

#include <optional>
#include <vector>

#include "engine/content/AuthoredEvent.h"
#include "engine/object/Component.h"
#include "engine/object/Ref.h"
#include "engine/time/Task.h"
#include "game/core/Instances.h"
#include "game/foundation/Class.h"

namespace game {

class CutsceneAsset;
class GameTimer;
class Location;
class Player;

// Starts the game scene: creates the hero from the template of its class, tells a new hero the
// opening story, and passes the hero on to the rest of the scene.
class GameStarter : public engine::Component {
 public:
  static void Describe(engine::Description<GameStarter>& d);

 protected:
  void Awake() override;

 private:
  struct ClassStruct {
    game::Class charClass = Class::None;
    ComponentReference<Player> charReference;
    static void Describe(engine::Description<ClassStruct>& d);
  };

  static engine::Task<> Run(engine::Ref<GameStarter> self);
  // Empty if this version of the game doesn't have the class.
  std::optional<ComponentReference<Player>> GetReference(game::Class charClass) const;
  // Tells a new hero the opening story. For other heroes, prepares to repeat a story that the
  // player has left before its end.
  void TryShowStartGameCutscene(const Player& player);
  void OnArrived(Location& location);

  std::vector<ClassStruct> classStruct;
  engine::Ref<CutsceneAsset> startCutscene;
  engine::Ref<GameTimer> gameTimer;
  engine::AuthoredEvent<Player&> playerLoadedEvent;
};

}  // namespace game
