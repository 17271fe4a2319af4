#include "game/world/maps/MapUI.h"

#include <algorithm>

#include "engine/canvas/Image.h"
#include "engine/content/Assets.h"
#include "engine/content/Describe.h"
#include "engine/device/KeyValueStore.h"
#include "engine/object/SceneObject.h"
#include "engine/time/World.h"
#include "game/characters/actors/Player.h"
#include "game/core/Localization.h"
#include "game/core/SaveSystem.h"
#include "game/presentation/scenery/Stretching.h"
#include "game/presentation/sound/AudioManager.h"
#include "game/presentation/widgets/windows/UserInterface.h"
#include "game/world/locations/LocationManager.h"
#include "game/world/maps/IHasObjectives.h"
#include "game/world/maps/LocationWindow.h"
#include "game/world/maps/MapLineUI.h"
#include "game/world/maps/MapMarks.h"

namespace game {

ENGINE_CLASS(MapUI);

namespace {

// When the player closes the map, its position is saved under these keys. The position is the same
// for all heroes of the player.
constexpr const char* savedX = "Map1PositionX";
constexpr const char* savedY = "Map1PositionY";
constexpr engine::Vector2 firstPosition{-635, 445};

void PlaySound(engine::Ref<engine::AudioSource> AudioManager::*sound) {
  if (AudioManager* manager = AudioManager::Instance()) AudioManager::PlayOneShot(manager->*sound);
}

}  // namespace

void MapUI::Open() {
  if (!IsOpen()) Window::Open();
}

void MapUI::Initialize() {
  for (const auto& location : locationsUI) {
    location->Initialize(*content, [this](LocationAsset& asset) { OnLocationClicked(asset); });
  }
  for (const auto& line : linesUI) line->Initialize(*content);
  arrowHolder->Initialize(*content);
  const engine::KeyValueStore& settings = SaveSystem::Settings();
  content->Object().SetLocalPosition(
      {settings.GetFloat(savedX, firstPosition.x), settings.GetFloat(savedY, firstPosition.y)});
}

// Loads the large picture of the map in the background while the window fades in, so that no frame
// has to wait for it.
engine::Routine MapUI::ShowPicture() {
  const auto memory = World().Get<engine::Assets>().Prepare(*pictureTemplate.Get());
  while (!std::ranges::all_of(*memory, &engine::Resource::IsReady)) co_yield engine::NextFrame{};
  if (!IsOpen()) co_return;
  // If the map was closed a moment ago, the old picture is still there, fading out.
  if (picture) picture->Object().Destroy();
  picture = &pictureTemplate.Create(&content->Object());
  picture->Object().SetSiblingIndex(0);
}

void MapUI::OnOpened() {
  if (!std::exchange(initialized, true)) Initialize();
  StartRoutine(ShowPicture());
  const LocationManager& manager = *LocationManager::Instance();
  const auto* objectives = Player::Current()->Object().Get<IHasObjectives>();
  const auto toDo =
      objectives ? objectives->GetLocationBasesObjectives() : std::set<const LocationAsset*>();
  const Location* current = manager.CurrentLocation();
  note->SetKey(manager.IsHereOnlyOnce() ? "LostWhenLeft" : "HowToTravel");
  arrowHolder->Hide();
  for (const auto& location : locationsUI) {
    const LocationAsset& asset = location->LocationBase();
    location->ShowLvls();
    location->SetUnlocked(manager.IsVisited(asset));
    location->SetWithinReach(false);
    location->SetHasQuestObjectives(toDo.contains(&asset));
    if (!current || &current->Asset() != &asset) continue;
    location->SetArrowHolder(*arrowHolder);
    arrowHolder->Reveal();
  }
  ShowRoads();
  PlaySound(&AudioManager::OpenSound);
}

// Draws a road in ink if the hero has visited the locations at both of its ends. If the hero has
// visited only one of them, the road is drawn stroke by stroke each time the map opens, to show
// where to go next.
void MapUI::ShowRoads() {
  const LocationManager& manager = *LocationManager::Instance();
  for (const auto& line : linesUI) {
    auto* first = &line->First()->GetRequired<LocationUI>();
    auto* second = &line->Second()->GetRequired<LocationUI>();
    const bool isFirstKnown = manager.IsVisited(first->LocationBase());
    const bool isSecondKnown = manager.IsVisited(second->LocationBase());
    line->Show(isFirstKnown && isSecondKnown);
    if (isFirstKnown == isSecondKnown) continue;
    LocationUI* next = isFirstKnown ? second : first;
    if (!next->Object().ActiveSelf()) continue;  // a secret location that isn't on the map yet
    next->SetWithinReach(true);
    line->Write();
  }
}

void MapUI::OnClosed() {
  constexpr double fading = 1;
  if (picture) picture->Object().DestroyIn(fading);
  const engine::Vector2 position = content->Object().LocalPosition();
  SaveSystem::Settings().SetFloat(savedX, position.x);
  SaveSystem::Settings().SetFloat(savedY, position.y);
  PlaySound(&AudioManager::CloseSound);
}

void MapUI::OnLocationClicked(LocationAsset& location) {
  UserInterface::GetWindow<LocationWindow>()->OpenPUW(
      location, nullptr, "", [this](bool travels) { OnWindowClose(travels); });
}

void MapUI::OnWindowClose(bool travels) {
  if (travels) CloseMap();
}

void MapUI::Describe(engine::Description<MapUI>& d) {
  d.Base<Window>()
      .Needed("content", &MapUI::content)
      .Deferred("picture", &MapUI::pictureTemplate)
      .Needed("arrowHolder", &MapUI::arrowHolder)
      .Needed("note", &MapUI::note)
      .Field("locationsUI", &MapUI::locationsUI)
      .Field("linesUI", &MapUI::linesUI)
      .Method("OpenMap", &MapUI::Open)
      .Method("CloseMap", &MapUI::CloseMap);
}

}  // namespace game
