/*
 * Shows the player's item screens as groups of named windows inside one common window. Initialize
 * must run first: it publishes the instance and binds the bag and the equipment to the player. A
 * screen starts with BeginGroup, which hides all of the windows, and then shows and places the
 * ones it needs. Closing saves the item containers that have changed. CharCanvasCaller passes
 * requests from content on to the shared instance.
 */
#include "game/interface/character/CharCanvasManager.h"

#include "engine/canvas/RectTransform.h"
#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "engine/sound/AudioClip.h"
#include "game/characters/actors/Player.h"
#include "game/foundation/collections/Lists.h"
#include "game/interface/character/EquipmentUI.h"
#include "game/items/containers/PlayerItems.h"
#include "game/items/equipment/Equipment.h"
#include "game/items/screens/ItemContainerUI.h"
#include "game/presentation/interface/windows/UserInterface.h"
#include "game/presentation/sound/AudioManager.h"
#include "game/world/locations/LocationManager.h"

namespace game {

ENGINE_CLASS(CharCanvasManager);
ENGINE_CLASS(CharCanvasCaller);

namespace {

engine::Ref<CharCanvasManager> instance;

}  // namespace

void CharCanvasManager::NamedWindow::Describe(engine::Description<NamedWindow>& d) {
  d.Needed("Name", &NamedWindow::Name).Needed("Object", &NamedWindow::Object);
}

void CharCanvasManager::Describe(engine::Description<CharCanvasManager>& d) {
  d.Base<Window>()
      .Needed("windows", &CharCanvasManager::windows)
      .Needed("equipmentUI", &CharCanvasManager::equipmentUI)
      .Needed("inventoryUI", &CharCanvasManager::inventoryUI)
      .Needed("sharedStorageUI", &CharCanvasManager::sharedStorageUI)
      .Needed("personalStorageUI", &CharCanvasManager::personalStorageUI)
      .Field("openSound", &CharCanvasManager::openSound)
      .Field("closeSound", &CharCanvasManager::closeSound)
      .Field("leftPosition", &CharCanvasManager::leftPosition)
      .Field("rightPosition", &CharCanvasManager::rightPosition)
      .Method("Initialize", &CharCanvasManager::Initialize)
      .Method("OpenBag", &CharCanvasManager::OpenBag)
      .Method("SwapInventoryAndEquipment", &CharCanvasManager::SwapInventoryAndEquipment);
}

CharCanvasManager* CharCanvasManager::Instance() { return instance.Get(); }

void CharCanvasManager::OnDestroy() {
  // A newer manager may have taken the place already; the older one must not clear it when it
  // goes.
  if (instance == this) instance = nullptr;
}

void CharCanvasManager::Initialize(Player& player) {
  instance = this;
  owner = &player;
  // Equipment must sit on the player's own object, since the result is dereferenced at once.
  equipmentUI->Initialize(*player.Object().Get<Equipment>(), player);
  inventoryUI->Initialize(PlayerItems::Of(player).Inventory());
  ItemSlot::SplitAskedEvent.Add(this, &CharCanvasManager::AskHowMany);
  if (auto* places = LocationManager::Instance()) {
    places->BeforeLocationUnloaded.Add(this, &CharCanvasManager::OnPlaceLeft);
  }
}

void CharCanvasManager::AskHowMany(ItemSlot& from, ItemSlot& to) {
  if (auto* window = UserInterface::GetWindow<MoveItemsWindow>()) window->Open(from, to);
}

engine::RectTransform* CharCanvasManager::GetWindow(const std::string& name) const {
  auto* found = TryFind(windows, [&](const NamedWindow& each) { return each.Name == name; });
  return found ? found->Object.Get() : nullptr;
}

// The name must be one that `windows` lists, as GetWindow gives null for others and the result is
// used unchecked.
engine::RectTransform& CharCanvasManager::OpenWindow(const std::string& name) {
  engine::RectTransform& window = *GetWindow(name);
  window.Object().SetActive(true);
  return window;
}

// Hides what the last group left open, so that a screen consists of just the windows opened after
// this call.
void CharCanvasManager::BeginGroup() {
  for (const NamedWindow& each : windows) each.Object->Object().SetActive(false);
  Open();
  if (openSound) AudioManager::Play(openSound);
}

void CharCanvasManager::OpenBag() {
  BeginGroup();
  OpenWindow("HeroPanel");
  OpenWindow("Inventory").SetAnchoredPosition(rightPosition);
  OpenWindow("Equipment").SetAnchoredPosition(leftPosition);
}

void CharCanvasManager::SwapInventoryAndEquipment() {
  // Returns whether it has swapped, which the last line relies on: with the bag shown, the first
  // call hides it and shows the equipment, and `||` then skips the second call, which would turn
  // it back at once. When neither is shown, nothing happens.
  auto swap = [this](const char* from, const char* to) {
    engine::RectTransform& shown = *GetWindow(from);
    if (!shown.Object().IsActive()) return false;
    shown.Object().SetActive(false);
    OpenWindow(to).SetAnchoredPosition(rightPosition);
    return true;
  };
  swap("Inventory", "Equipment") || swap("Equipment", "Inventory");
}

void CharCanvasManager::OpenBeside(const std::string& name) {
  BeginGroup();
  OpenWindow("Inventory").SetAnchoredPosition(rightPosition);
  OpenWindow(name);
}

void CharCanvasManager::OpenStorage(const std::string& name, ItemContainerUI& view,
                                    const std::function<ItemContainer&()>& storage) {
  // The view is bound on the first opening only. The storage comes as a function, so that it isn't
  // fetched again for a view that has its container.
  if (!view.Container()) view.Initialize(storage());
  OpenBeside(name);
}

void CharCanvasManager::OpenSharedStorage() {
  OpenStorage("SharedStoragePanel", *sharedStorageUI,
              [this]() -> ItemContainer& { return PlayerItems::Of(*owner).SharedStorage(); });
}

void CharCanvasManager::OpenPersonalStorage() {
  OpenStorage("PersonalStoragePanel", *personalStorageUI,
              [this]() -> ItemContainer& { return PlayerItems::Of(*owner).PersonalStorage(); });
}

void CharCanvasManager::OnClosed() {
  if (closeSound) AudioManager::Play(closeSound);
  // Before Initialize there is no owner, and so nothing to save.
  if (owner) PlayerItems::Of(*owner).SaveItemContainersIfDirty();
}

void CharCanvasCaller::Describe(engine::Description<CharCanvasCaller>& d) {
  d.Method("OpenSharedStorage", &CharCanvasCaller::OpenSharedStorage)
      .Method("OpenPersonalStorage", &CharCanvasCaller::OpenPersonalStorage)
      .Method("OpenGemInsert", &CharCanvasCaller::OpenGemInsert);
}

// Does nothing while there is no instance, so content needn't check for one; the two below do the
// same.
void CharCanvasCaller::OpenSharedStorage() {
  if (instance) instance->OpenSharedStorage();
}
void CharCanvasCaller::OpenPersonalStorage() {
  if (instance) instance->OpenPersonalStorage();
}
void CharCanvasCaller::OpenGemInsert() {
  if (instance) instance->OpenGemInsert();
}

}  // namespace game
