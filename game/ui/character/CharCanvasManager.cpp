/*
 * Builds each screen from the child panels of one canvas. OpenBag and OpenPanel first call
 * BeginGroup, which hides what the previous screen has left and opens the window, and then show
 * and place the panels they need. Positions are set on each opening, because the same panel can
 * stand on different sides. Initialize connects the panels to the hero and has to run before the
 * bag or the equipment can show anything of the hero's.
 */
#include "game/ui/character/CharCanvasManager.h"

#include <stdexcept>

#include "engine/canvas/Button.h"
#include "engine/canvas/RectTransform.h"
#include "engine/content/Describe.h"
#include "engine/sound/AudioClip.h"
#include "game/characters/actors/Player.h"
#include "game/items/containers/PlayerItems.h"
#include "game/items/equipment/Equipment.h"
#include "game/items/screens/ItemContainerUI.h"
#include "game/presentation/sound/AudioManager.h"
#include "game/presentation/widgets/windows/UserInterface.h"
#include "game/ui/character/EquipmentUI.h"
#include "game/world/locations/LocationManager.h"
#include "game/world/maps/MapCaller.h"

namespace game {

ENGINE_CLASS(CharCanvasManager);
ENGINE_CLASS(CharCanvasCaller);

void CharCanvasManager::Describe(engine::Description<CharCanvasManager>& d) {
  d.Base<Window>()
      .Needed("equipmentUI", &CharCanvasManager::equipmentUI)
      .Needed("inventoryUI", &CharCanvasManager::inventoryUI)
      .Field("openSound", &CharCanvasManager::openSound)
      .Field("closeSound", &CharCanvasManager::closeSound)
      .Field("leftPosition", &CharCanvasManager::leftPosition)
      .Field("rightPosition", &CharCanvasManager::rightPosition)
      .Method("OpenBag", &CharCanvasManager::OpenBag)
      .Method("OpenMap", &CharCanvasManager::OpenMap)
      .Method("SwapInventoryAndEquipment", &CharCanvasManager::SwapInventoryAndEquipment);
}

void CharCanvasManager::Initialize(Player& player) {
  BecomeInstance();
  equipmentUI->Initialize(Equipment::Of(player), player);
  inventoryUI->Initialize(PlayerItems::Of(player).Inventory());
  ItemSlot::SplitAskedEvent.Add(this, &CharCanvasManager::AskHowMany);
  // Without a LocationManager the screen still works, but isn't closed when the hero leaves a
  // place.
  if (auto* places = LocationManager::Instance()) {
    places->BeforeLocationUnloaded.Add(this, &CharCanvasManager::OnPlaceLeft);
  }
}

void CharCanvasManager::AskHowMany(ItemSlot& from, ItemSlot& to) {
  if (auto* window = UserInterface::GetWindow<MoveItemsWindow>()) window->Open(from, to);
}

engine::SceneObject& CharCanvasManager::ShowPanel(const std::string& name) {
  engine::SceneObject* panel = Object().Find(name);
  // Names come from callers as plain text, so a misspelled one is reported here and not passed on
  // as a null panel.
  if (!panel) throw std::invalid_argument("No panel is called " + name);
  panel->SetActive(true);
  return *panel;
}

void CharCanvasManager::PlaceAt(const std::string& name, engine::Vector2 position) {
  // Also makes the panel visible, so callers don't need ShowPanel as well.
  ShowPanel(name).GetOrAdd<engine::RectTransform>().SetAnchoredPosition(position);
}

// Has to run before ShowPanel and PlaceAt, because it would hide the panels that they have shown.
void CharCanvasManager::BeginGroup() {
  // Hide all panels, but neither the close button nor the windows that open above the panels.
  for (engine::SceneObject* each : Object().Children()) {
    if (!each->Get<engine::Button>() && !each->Get<Window>()) each->SetActive(false);
    if (auto* things = each->Get<ItemContainerUI>()) things->LeaveEmptyPage();
  }
  Open();
  if (openSound) AudioManager::Play(openSound);
}

void CharCanvasManager::OpenBag() {
  BeginGroup();
  // This panel is only shown and keeps its own position, unlike the two below.
  ShowPanel("HeroPanel");
  PlaceAt("Inventory", rightPosition);
  // SwapInventoryAndEquipment may have moved this panel to the right, so it is put back on the
  // left.
  PlaceAt("Equipment", leftPosition);
}

void CharCanvasManager::OpenMap() {
  if (auto* map = UserInterface::GetWindow<IWorldMap>()) map->Open();
}

void CharCanvasManager::SwapInventoryAndEquipment() {
  // Hides `from` and shows `to` on the right. Returns false, without changing anything, if `from`
  // isn't visible.
  auto swap = [this](const char* from, const char* to) {
    engine::SceneObject& shown = *Object().Find(from);
    if (!shown.IsActive()) return false;
    shown.SetActive(false);
    PlaceAt(to, rightPosition);
    return true;
  };
  // The second swap runs only if the first did nothing. Otherwise it would undo the first at once.
  // If both panels are visible, the bag is hidden and the equipment moves to the right. If neither
  // is, nothing happens.
  swap("Inventory", "Equipment") || swap("Equipment", "Inventory");
}

engine::SceneObject& CharCanvasManager::OpenPanel(const std::string& name) {
  BeginGroup();
  PlaceAt("Inventory", rightPosition);
  // The panel appears at the position it already has, since only the bag is placed here.
  return ShowPanel(name);
}

void CharCanvasManager::OnClosed() {
  if (closeSound) AudioManager::Play(closeSound);
}

void CharCanvasCaller::Describe(engine::Description<CharCanvasCaller>& d) {
  d.Method("OpenPanel", &CharCanvasCaller::OpenPanel);
}

void CharCanvasCaller::OpenPanel(const std::string& name) {
  // Does nothing in a scene without a CharCanvasManager. The returned panel isn't needed here.
  if (auto* canvases = CharCanvasManager::Instance()) canvases->OpenPanel(name);
}

}  // namespace game
