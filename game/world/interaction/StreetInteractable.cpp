// Objects in streets and yards in which the hero can find something.
#include "engine/content/AuthoredEvent.h"
#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "engine/physics/Collider.h"
#include "game/characters/actors/Player.h"
#include "game/loot/DropManager.h"
#include "game/world/interaction/InteractableLook.h"
#include "game/world/locations/LocationHooks.h"
#include "game/world/locations/RealmEntity.h"

namespace game {
namespace {

// An object that the hero can search once. Gives as much loot as a monster of the same level.
class StreetInteractable : public engine::Component,
                           public IInteractable,
                           public INeedLocationLevel,
                           public IHasDrop {
 public:
  int Order() const override { return 9; }
  bool IsPickup() const override { return true; }
  IInteractable::Data InteractableData() const override { return data.Show(); }
  void Interact(Player&) override {
    // Switched off before the event and the drops, so that the object can't be used again while
    // they run. Nothing in this class switches it back on.
    collider->SetEnabled(false);
    RealmEntity::RestAfterUse(Object());
    InteractEvent();
    const engine::Vector2 from = spawnPoint->Position();
    DropManager::DropGold(currencyDropPower, lvl, from);
    DropManager::DropCrystals(currencyDropPower, lvl, from);
    // itemDropQuantity acts here on the default items, and in AddDrop on the chance of each added
    // drop. Drops listed in the content files keep their own chance.
    DropManager::DropDefaultItems(itemDropQuantity, itemDropQuality, lvl, from);
    DropManager::DropItems(drops, lvl, from);
  }

  // Location::SetLevels spreads the level range over each group separately. Objects of group 2 are
  // therefore graded among themselves, and adding members to another group doesn't change their
  // levels.
  int LvlGroup() const override { return 2; }
  void SetLvl(int newLvl) override { lvl = newLvl; }
  void AddDrop(const std::vector<Drop>& more) override {
    // Each drop is taken by value, because IncreaseChance changes it and the caller's list has to
    // stay as it is for the next receiver. The drops are appended, so a second call with the same
    // list would add them again.
    for (Drop each : more) {
      each.IncreaseChance(itemDropQuantity);
      drops.push_back(each);
    }
  }

  static void Describe(engine::Description<StreetInteractable>& d) {
    d.Field("lvl", &StreetInteractable::lvl)
        .Field("currencyDropPower", &StreetInteractable::currencyDropPower)
        .Field("itemDropQuantity", &StreetInteractable::itemDropQuantity)
        .Field("itemDropQuality", &StreetInteractable::itemDropQuality)
        .Needed("spawnPoint", &StreetInteractable::spawnPoint)
        .Needed("collider", &StreetInteractable::collider)
        .Needed("data", &StreetInteractable::data)
        .Field("drops", &StreetInteractable::drops)
        .Field("InteractEvent", &StreetInteractable::InteractEvent);
  }

 private:
  // Starting value, or the one from the content files. It holds until SetLvl replaces it when the
  // location hands out its levels.
  int lvl = 1;
  float currencyDropPower = 1;
  float itemDropQuantity = 1;
  float itemDropQuality = 1;
  engine::Ref<engine::SceneObject> spawnPoint;
  engine::Ref<engine::Collider> collider;
  InteractableLook data;
  std::vector<Drop> drops;
  engine::AuthoredEvent<> InteractEvent;
};
ENGINE_CLASS(StreetInteractable);

}  // namespace
}  // namespace game
