// What opens a guide.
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

// Lets content open a guide.
class GuideCaller : public engine::Component {
 public:
  void Call();
  // For whoever plays this character, only the first time.
  void CallOnce();

  static void Describe(engine::Description<GuideCaller>& d);

 private:
  engine::Ref<GuideAsset> guideAsset;
};

// Does so by itself, once for each character, when there is armour in the bag and none is worn. It
// looks whenever it is enabled.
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

// Raises its event the first time that the player comes by, and is gone. One with an id does so
// once for each character. Who leaps past lands first: a card in the middle of it makes one forget
// where to. And whoever is hunted gets rid of that first.
class GuideTrigger : public engine::Component {
 public:
  engine::AuthoredEvent<> Event;

  static void Describe(engine::Description<GuideTrigger>& d);

 protected:
  void OnTriggerEnter(engine::Collider& other) override;

 private:
  engine::Routine CallInPeace(engine::Ref<Player> player);

  std::string id;
  bool isCalled = false;
};

// Lights up when the player carries gear and wears nothing at all.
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
