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

// Windows and templates of the game scene that other code needs.
struct Panels {
  engine::Ref<WorldCanvas> worldCanvas;
  engine::Ref<NameCreation> nameWindow;
  // Object templates for the bars above the heads of monsters, bosses and friendly characters.
  engine::TemplateOf<UpperBars> UpperBarsTemplate;
  engine::TemplateOf<UpperBars> UpperBarsBossTemplate;
  engine::TemplateOf<UpperBars> UpperBarsFriendlyTemplate;

  static void Describe(engine::Description<Panels>& d);
};

// The user interface of the game scene. Initialize connects it with the hero, once, when the scene
// starts. GameUI also leads to the town and to the menu, and offers ways to continue when the hero
// has died.
class GameUI : public engine::Component, public SceneSingleton<GameUI> {
 public:
  // Call this only while Instance() isn't null.
  static game::Panels Panels() { return Instance()->panels; }

  engine::AuthoredEvent<Player&> initializeEvent;

  void Initialize(Player& newPlayer);

  // These functions open and close the pause panel.
  void Open();
  void Close();
  // These functions ask the player first, and then leave for the menu or for the town.
  void Menu();
  void Town();
  void OpenLeaderBoard();
  // Tells the player about something new in the game: adds the text with this key to a list of
  // news, and opens a window with the whole list. Does nothing if the list already contains this
  // text.
  void ShowChange(const std::string& changeTranslationKey);

  static void Describe(engine::Description<GameUI>& d);

 private:
  void OnDeath();
  void OnResurrect();
  void AfterDeath();

  engine::Ref<Player> player;
  engine::Ref<Window> pausePanel;
  engine::Ref<engine::Button> townButton;  // on the pause panel; disabled in town
  engine::Ref<PlayerBars> playerBars;
  engine::Ref<InteractorUI> interactorUI;
  engine::Ref<PlayerControls> playerControls;
  game::Panels panels;
  // Shown while the hero is dead. It covers all controls that a dead hero can't use.
  engine::Ref<engine::SceneObject> deadOverlay;
  engine::Ref<ReviveScript> reviveScript;
  engine::Ref<GameOverScript> gameOverScript;
  engine::Ref<PopupWindow> changesWindow;
  // Asks the player to rate the game. When Town is called for the first time in this scene, it may
  // open this window instead of leading to the town.
  engine::Ref<RateGame> rateGame;
  bool triedRating = false;
  std::vector<std::string> cachedChangeKeys;
};

}  // namespace game
