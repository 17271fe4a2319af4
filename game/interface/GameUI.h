#pragma once

#include "engine/content/AuthoredEvent.h"
#include "engine/content/Template.h"
#include "engine/object/Component.h"
#include "engine/object/Ref.h"
#include "game/foundation/GameTime.h"

namespace game {

class GameOverScript;
class InteractorUI;
class NameCreation;
class Player;
class PlayerBars;
class PlayerControls;
class ReviveScript;
class UIAnimator;
class UpperBars;
class WorldCanvas;

// The windows of the game scene, for whoever opens them.
struct Panels {
  engine::Ref<WorldCanvas> worldCanvas;
  engine::Ref<NameCreation> nameWindow;
  // Above monsters, bosses and friends.
  engine::TemplateOf<UpperBars> UpperBarsTemplate;
  engine::TemplateOf<UpperBars> UpperBarsBossTemplate;
  engine::TemplateOf<UpperBars> UpperBarsFriendlyTemplate;

  static void Describe(engine::Description<Panels>& d);
};

// The interface of the game scene. Initialize binds all of it to the player, once, before play
// begins. It offers a dead player a way back, and leads out to the menu.
class GameUI : public engine::Component, public IPauseCaller {
 public:
  // Null in scenes without one.
  static GameUI* Instance();
  // Needs an instance.
  static game::Panels Panels() { return Instance()->panels; }

  engine::AuthoredEvent<Player&> initializeEvent;

  void Initialize(Player& newPlayer);

  // The pause panel. The game stands still while it is open.
  void Open();
  void Close();
  // Both ask first.
  void Menu();
  void Town();

  static void Describe(engine::Description<GameUI>& d);

 protected:
  void OnDestroy() override;

 private:
  // Without a sound of its own: for buttons that click by themselves.
  void GoOn();
  void OnDeath();
  void OnResurrect();
  void AfterDeath();

  engine::Ref<Player> player;
  engine::Ref<UIAnimator> pausePanel;
  engine::Ref<PlayerBars> playerBars;
  engine::Ref<InteractorUI> interactorUI;
  engine::Ref<PlayerControls> playerControls;
  game::Panels panels;
  // Shown while the player lies dead, over everything that only the living use.
  engine::Ref<engine::SceneObject> deadOverlay;
  engine::Ref<ReviveScript> reviveScript;
  engine::Ref<GameOverScript> gameOverScript;
};

}  // namespace game
