// Components that open a guide.
#pragma once

#include <string>
#include <vector>

#include "engine/content/AuthoredEvent.h"
#include "engine/object/Component.h"
#include "engine/object/Ref.h"
#include "engine/time/Routine.h"
#include "game/characters/actors/IPlayerView.h"
#include "game/characters/classes/EquipmentType.h"

namespace engine {
class Image;
}

namespace game {

class GuideAsset;

// Opens a guide. Events in content files (JSON) call its methods.
class GuideCaller : public engine::Component {
 public:
  void Call();
  // Opens the guide only if the player hasn't read it with this hero yet.
  void CallOnce();

  static void Describe(engine::Description<GuideCaller>& d);

 private:
  engine::Ref<GuideAsset> guideAsset;
};

// Opens a guide if the bag has armour but the hero wears none. Checks this each time the component
// is enabled, until it finds armour in the bag for the first time. If the hero wears armour already
// then, the guide never opens for this hero.
class InventoryGuideCaller : public GuideCaller {
 public:
  static void Describe(engine::Description<InventoryGuideCaller>& d);

 protected:
  void Awake() override;
  void OnEnable() override;

 private:
  void SaveShownAndDestroy();

  engine::Ref<Player> player;
  std::vector<EquipmentTypeEnum> typesToCheck{
      EquipmentTypeEnum::Helmet,    EquipmentTypeEnum::Pauldrons, EquipmentTypeEnum::Torso,
      EquipmentTypeEnum::Gauntlets, EquipmentTypeEnum::Pants,     EquipmentTypeEnum::Boots};
};

// Raises its event when the player touches this trigger for the first time, and then destroys its
// object. If an id is set, each hero triggers the event only once, even if the location is loaded
// again. But if the event opens a guide, it counts only when the player has closed the guide.
//
// The event waits until the player has landed and no monster is attacking: a guide that opens
// during a jump or a fight would interrupt the player.
class GuideTrigger : public engine::Component {
 public:
  engine::AuthoredEvent<> Event;

  static void Describe(engine::Description<GuideTrigger>& d);

 protected:
  void OnTriggerEnter(engine::Collider& other) override;

 private:
  engine::Routine CallWhenSafe(engine::Ref<Player> player);

  std::string id;
  bool isCalled = false;
};

// Shows an image while the player has gear in the bag, but wears none.
class InventoryGuide : public engine::Component, public IPlayerView {
 public:
  void Initialize(Player& newPlayer) override;

  static void Describe(engine::Description<InventoryGuide>& d);

 private:
  void OnInventoryChanged();

  engine::Ref<engine::Image> image;
  engine::Ref<Player> player;
};

}  // namespace game
