#include "game/ui/GameStarter.h"

#include <stdexcept>

#include "engine/content/Describe.h"
#include "engine/device/KeyValueStore.h"
#include "engine/object/Log.h"
#include "engine/object/SceneObject.h"
#include "engine/time/World.h"
#include "game/characters/actors/Player.h"
#include "game/core/CharacterDatabase.h"
#include "game/core/GameTimer.h"
#include "game/core/Localization.h"
#include "game/core/SaveKey.h"
#include "game/core/SaveSystem.h"
#include "game/foundation/FrameHelpers.h"
#include "game/foundation/Pools.h"
#include "game/items/equipment/Equipment.h"
#include "game/presentation/camera/Camera2DFollow.h"
#include "game/presentation/scenes/SceneLoader.h"
#include "game/presentation/widgets/fades/ScreenFade.h"
#include "game/presentation/widgets/windows/GenericWindows.h"
#include "game/presentation/widgets/windows/PopupWindow.h"
#include "game/presentation/widgets/windows/UserInterface.h"
#include "game/ui/cutscenes/CutscenePlayer.h"
#include "game/world/locations/LocationManager.h"

namespace game {

ENGINE_CLASS(GameStarter);

namespace {

// The key under which the saves note that a hero has been told the opening story. Without this
// note, a player who leaves the game before the first fight would see the story again.
const SaveKey openingToldKey("OpeningTold", SaveKey::Kind::Number);

}  // namespace

void GameStarter::Awake() { Run(this); }

engine::Task<> GameStarter::Run(engine::Ref<GameStarter> self) {
  SceneLoader::Instance()->ScreenFade().ForceFullFadeIn();
  self->gameTimer->Initialize();
  // Wait until all other objects of the scene are awake.
  co_await self->World().NextPoll();
  if (!self) co_return;
  auto charClass = engine::ByName<Class>(CharacterDatabase::CurrentCharClass(), true);
  std::optional<ComponentReference<Player>> reference =
      self->GetReference(charClass.value_or(Class::None));
  try {
    if (!reference) throw std::runtime_error("this version doesn't know the hero's class");
    if (!Pooler::Instance()) {
      throw std::runtime_error("the object pool (Pooler) is missing or damaged");
    }
    Player* player = co_await reference->GetComponent();
    if (!self) co_return;
    if (!player) throw std::runtime_error("\"" + reference->key + "\" has no Player component");
    if (!player->IsWhole() || !player->ActiveSkillsManager() ||
        !player->Object().Get<Equipment>()) {
      player->Object().SetActive(false);
      throw std::runtime_error("a part of the hero is missing or damaged");
    }
    self->TryShowStartGameCutscene(*player);
    if (auto* camera = self->Object().Scene().FindFirst<Camera2DFollow>()) {
      camera->Initialize(player->Object());
    }
    self->playerLoadedEvent.CallOrThrow(*player);
    co_return;
  } catch (const std::exception& error) {
    engine::LogError(std::string("the game can't start: ") + error.what());
  }
  // Remove the black cover from the screen, and go back to the menu.
  SceneLoader::Instance()->ScreenFade().StartFadeOut();
  SceneLoader::Instance()->LoadMenu();
  // This scene and its windows are about to be destroyed, so the message has to wait for the menu.
  while (self) co_await engine::World::Current().NextPoll();
  auto* windows = engine::World::Current().scene.FindFirst<GenericWindows>();
  if (!windows) co_return;
  std::string heading = Localize("HeroNotPlayable");
  std::string reason = Localize(reference ? "GameDamaged" : "ClassUnknown");
  std::string button = Localize("Okay");
  windows->GetDefaultWindow().Open(heading, reason, button);
}

std::optional<ComponentReference<Player>> GameStarter::GetReference(game::Class charClass) const {
  for (const ClassStruct& each : classStruct) {
    if (each.charClass == charClass) return each.charReference;
  }
  return std::nullopt;
}

void GameStarter::TryShowStartGameCutscene(const Player& player) {
  const bool isNew = player.Lvl() == 1 && player.Levels().CurrentExp() == 0 &&
                     SaveSystem::Settings().GetInt(openingToldKey.Of(player.Id())) == 0;
  auto* window = UserInterface::GetWindow<CutscenePlayer>();
  if (startCutscene && isNew && window) {
    SaveSystem::Settings().SetInt(openingToldKey.Of(player.Id()), 1);
    window->Tell(*startCutscene);
  } else if (auto* locations = LocationManager::Instance()) {
    locations->AfterLocationLoaded.Add(this, &GameStarter::OnArrived);
  }
}

void GameStarter::OnArrived(Location&) {
  LocationManager::Instance()->AfterLocationLoaded.Remove(this, &GameStarter::OnArrived);
  // Wait for the end of the frame: the location still starts its own music in this frame, which
  // would replace the music of the story.
  if (auto* window = UserInterface::GetWindow<CutscenePlayer>()) {
    WaitTillNextFrame::Add({window, &CutscenePlayer::TellAgain});
  }
}

void GameStarter::Describe(engine::Description<GameStarter>& d) {
  d.Field("classStruct", &GameStarter::classStruct)
      .Field("startCutscene", &GameStarter::startCutscene)
      .Field("gameTimer", &GameStarter::gameTimer)
      .Field("playerLoadedEvent", &GameStarter::playerLoadedEvent);
}

void GameStarter::ClassStruct::Describe(engine::Description<ClassStruct>& d) {
  d.Field("charClass", &ClassStruct::charClass).Field("charReference", &ClassStruct::charReference);
}

}  // namespace game
