#pragma once

#include <string>

#include "engine/object/Geometry.h"
#include "engine/object/SceneObject.h"
#include "game/characters/actors/IPlayerView.h"
#include "game/foundation/Singleton.h"
#include "game/presentation/widgets/windows/Window.h"

namespace engine {
class AudioClip;
class RectTransform;
}  // namespace engine

namespace game {

class AutoCollectPanel;
class EquipmentUI;
class ItemContainerUI;
class ItemSlot;
class Location;
class Player;

// Opens the screens for the hero's items, such as the bag, and the screens of NPCs who work on
// items, such as the smith. A screen consists of a few panels side by side, usually with the bag
// among them. While a screen is open, the game is paused. When the screen closes, changes are
// saved. Each panel is a child of this canvas, and is opened by its name.
class CharCanvasManager : public Window,
                          public IPlayerView,
                          public SceneSingleton<CharCanvasManager> {
 public:
  void Initialize(Player& player) override;

  void OpenBag();
  void OpenMap();
  // Shows the equipment in place of the bag, or the bag in place of the equipment. Used on screens
  // that have room for only one of them.
  void SwapInventoryAndEquipment();
  // Opens a screen with the bag on the right, and the panel of this name beside it.
  engine::SceneObject& OpenPanel(const std::string& name);
  // Like the function above, but returns the panel's component of type T, so that the caller can
  // use it: OpenPanel<CraftingUI>("CraftPanel").Open(table).
  template <class T>
  T& OpenPanel(const std::string& name) {
    return *OpenPanel(name).template Get<T>();
  }

  static void Describe(engine::Description<CharCanvasManager>& d);

 protected:
  void OnClosed() override;

 private:
  engine::SceneObject& ShowPanel(const std::string& name);
  void PlaceAt(const std::string& name, engine::Vector2 position);
  void BeginGroup();
  void AskHowMany(ItemSlot& from, ItemSlot& to);
  // Closes the screen when the hero leaves the location. It can be open at that time, because a
  // journey can begin on one of its panels.
  void OnPlaceLeft(Location&) { Close(); }

  engine::Ref<EquipmentUI> equipmentUI;
  engine::Ref<ItemContainerUI> inventoryUI;
  engine::Ref<engine::AudioClip> openSound;
  engine::Ref<engine::AudioClip> closeSound;
  // Where panels are placed, relative to the middle of the canvas.
  engine::Vector2 leftPosition{-155, -15};
  engine::Vector2 rightPosition{155, -15};
};

// Lets objects in the world open a panel of the CharCanvasManager.
class CharCanvasCaller : public engine::Component {
 public:
  void OpenPanel(const std::string& name);

  static void Describe(engine::Description<CharCanvasCaller>& d);
};

}  // namespace game
