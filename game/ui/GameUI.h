#pragma once

#include <string>
#include <vector>

#include "engine/content/AuthoredEvent.h"
#include "engine/content/Template.h"
#include "engine/object/Component.h"
#include "engine/object/Ref.h"
#include "game/foundation/Singleton.h"

namespace engine {
class Button;
}

namespace game {

class GameOverScript;
class InteractorUI;
class NameCreation;
class Player;
class PlayerBars;
class PlayerControls;
class PopupWindow;
class RateGame;
class ReviveScript;
class UpperBars;
class Window;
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
class GameUI : public engine::Component, public SceneSingleton<GameUI> {
 public:
  // Needs an instance.
  static game::Panels Panels() { return Instance()->panels; }

  engine::AuthoredEvent<Player&> initializeEvent;

  void Initialize(Player& newPlayer);

  // The pause panel.
  void Open();
  void Close();
  // Both ask first.
  void Menu();
  void Town();
  void OpenLeaderBoard();
  // Tells what is new, with all that was told since the game began. Only once for each key.
  void ShowChange(const std::string& changeTranslationKey);

  static void Describe(engine::Description<GameUI>& d);

 private:
  void OnDeath();
  void OnResurrect();
  void AfterDeath();

  engine::Ref<Player> player;
  engine::Ref<Window> pausePanel;
  engine::Ref<engine::Button> townButton;  // in there; leads nowhere in town
  engine::Ref<PlayerBars> playerBars;
  engine::Ref<InteractorUI> interactorUI;
  engine::Ref<PlayerControls> playerControls;
  game::Panels panels;
  // Shown while the player lies dead, over everything that only the living use.
  engine::Ref<engine::SceneObject> deadOverlay;
  engine::Ref<ReviveScript> reviveScript;
  engine::Ref<GameOverScript> gameOverScript;
  engine::Ref<PopupWindow> changesWindow;
  // Offered once, to who leaves for the town.
  engine::Ref<RateGame> rateGame;
  bool triedRating = false;
  std::vector<std::string> cachedChangeKeys;
};

}  // namespace game
