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

// The screens of the player's own things, and of those who work on them: a few panels side by side,
// mostly the bag and what belongs to it. The game stands still meanwhile, and what was changed is
// saved when they close. A panel is a child of this canvas, and is opened by its name.
class CharCanvasManager : public Window,
                          public IPlayerView,
                          public SceneSingleton<CharCanvasManager> {
 public:
  void Initialize(Player& player) override;

  void OpenBag();
  void OpenMap();
  // Where there is room for one of them only.
  void SwapInventoryAndEquipment();
  // The bag on the right, and beside it the panel of that name.
  engine::SceneObject& OpenPanel(const std::string& name);
  // For who has something to tell it: OpenPanel<CraftingUI>("CraftPanel").Open(table).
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
  // A journey may have begun in here.
  void OnPlaceLeft(Location&) { Close(); }

  engine::Ref<EquipmentUI> equipmentUI;
  engine::Ref<ItemContainerUI> inventoryUI;
  engine::Ref<engine::AudioClip> openSound;
  engine::Ref<engine::AudioClip> closeSound;
  // From the middle.
  engine::Vector2 leftPosition{-155, -15};
  engine::Vector2 rightPosition{155, -15};
};

// Lets things in the world open one of these panels.
class CharCanvasCaller : public engine::Component {
 public:
  void OpenPanel(const std::string& name);

  static void Describe(engine::Description<CharCanvasCaller>& d);
};

}  // namespace game
