#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/canvas/PointerEvents.h"
#include "engine/object/Color.h"
#include "engine/object/Component.h"
#include "engine/object/Ref.h"

namespace engine {
class Image;
class Label;
class Sprite;
}  // namespace engine

namespace game {

class Item;
class ItemHolder;
class ItemSocket;
class ItemSocketContainer;
class ItemTranslation;
class SoundGroup;

// Shows one socket for a gem or a rune. The player drops an item into it, and takes the item out
// again with a tap. One more ItemSocketUI after the last socket offers to add a new socket.
class ItemSocketUI : public engine::Component, public engine::IDrop, public engine::IPointerClick {
 public:
  // Shows a socket. Without one, hides this object.
  void SetTranslation(ItemSocketContainer* container, ItemSocket* shown);
  // Offers to add a new socket for this price.
  void SetTranslation(ItemSocketContainer& container, std::function<void()> unlock,
                      const std::string& price);

  void OnDrop(const engine::PointerEvent& event) override;
  void OnPointerClick(const engine::PointerEvent&) override;

  static void Describe(engine::Description<ItemSocketUI>& d);

 private:
  void Show();
  void Insert(const std::shared_ptr<Item>& piece);
  void AskToExtract();
  void Extract();

  engine::Ref<engine::Image> frameImage;
  engine::Ref<ItemTranslation> itemTranslation;
  engine::Ref<engine::SceneObject> lockedSign;
  engine::Ref<engine::Label> textLabel;
  engine::Ref<SoundGroup> insertSounds;
  engine::Ref<SoundGroup> extractSounds;
  std::string emptySlotTextKey;
  std::function<void()> unlockAction;
  std::string priceText;
  engine::Ref<ItemSocketContainer> home;
  engine::Ref<ItemSocket> slot;
};

// The jeweller's workbench, on which players put gems and runes into equipment.
class GemInsertionUI : public engine::Component, public engine::IDrop {
 public:
  // Called when the player drops equipment beside the slot for it. Puts the equipment into the slot
  // anyway.
  void OnDrop(const engine::PointerEvent& event) override;

  static void Describe(engine::Description<GemInsertionUI>& d);

 protected:
  void Awake() override;

 private:
  void OnSetArmor(const std::shared_ptr<Item>& dropped);
  void UpdateUI();
  void ShowSockets(ItemSocketContainer* container,
                   const std::vector<engine::Ref<ItemSocketUI>>& views);
  void AskToUnlock(ItemSocketContainer& container);

  engine::Ref<engine::SceneObject> infoBlock;
  engine::Ref<engine::SceneObject> practicalBlock;
  engine::Ref<engine::Label> itemNameLabel;
  engine::Ref<engine::Label> itemLevelLabel;
  engine::Ref<ItemHolder> equipmentHolder;
  std::vector<engine::Ref<ItemSocketUI>> gemSockets;
  std::vector<engine::Ref<ItemSocketUI>> runeSockets;
  std::shared_ptr<Item> item;
};

}  // namespace game
