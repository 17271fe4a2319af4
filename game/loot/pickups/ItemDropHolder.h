#pragma once

#include <optional>

#include "engine/content/Asset.h"
#include "engine/object/Component.h"
#include "engine/object/Geometry.h"
#include "engine/object/Ref.h"
#include "engine/time/Routine.h"
#include "game/foundation/collections/SerializablePair.h"
#include "game/loot/GroundLoot.h"
#include "game/loot/pickups/IWorldDrop.h"

namespace engine {
class AudioClip;
class Body;
class BoxCollider;
class SortingGroup;
class SpriteRenderer;
}  // namespace engine

namespace game {

class ObjectType;
enum class Rarity : int;
enum class Subrarity : int;

// The lights and sounds of items on the ground. The light depends on the item's rarity. Some
// subrarities, such as Unique, have a light of their own instead.
class ItemDropEffects : public engine::Asset {
 public:
  engine::Ref<engine::Sprite> GetGlowFor(Rarity rarity, Subrarity subrarity) const;
  engine::Ref<engine::Sprite> GetSpinnerFor(Rarity rarity, Subrarity subrarity) const;
  // Null if the kind of item has no sound. Currently unused: items drop silently.
  engine::Ref<engine::AudioClip> GetDropSound(const Item& item) const;

  static void Describe(engine::Description<ItemDropEffects>& d);

 private:
  template <class Key>
  using Pictures = SerializablePairs<Key, engine::Ref<engine::Sprite>>;

  Pictures<Rarity> rarityGlows;
  Pictures<Rarity> raritySpinners;
  Pictures<Subrarity> subrarityGlowOverrides;
  Pictures<Subrarity> subraritySpinnerOverrides;
  SerializablePairs<engine::Ref<ObjectType>, engine::Ref<engine::AudioClip>> dropSounds;
};

// An item on the ground. Disappears after a while by switching itself off, which returns it to its
// pool.
class ItemDropHolder : public engine::Component, public IWorldDrop {
 public:
  void Initialize(const std::shared_ptr<game::Item>& newItem, engine::Vector2 position,
                  engine::Vector2 flyOutVelocity);

  const std::shared_ptr<game::Item>& Item() const override { return item; }
  // More valuable items have a higher order. They are drawn in front, and are offered first when
  // the hero can reach several items.
  int Order() const override;
  IInteractable::Data InteractableData() const override { return interactableData; }
  // Moves the item into the hero's inventory if there is room.
  void Interact(Player& player) override;

  static void Describe(engine::Description<ItemDropHolder>& d);

 protected:
  void OnDisable() override;

 private:
  void Show();
  void FlyTo(const Player& player);
  // Moves the item towards the hero until it is no longer inside a wall or a floor, and then lets
  // it fall. An item for a quest flies all the way to the hero, so that it can't be missed.
  engine::Routine ComeToPlayer();

  engine::Ref<engine::SpriteRenderer> itemSpriteRenderer;
  engine::Ref<engine::SpriteRenderer> glowSpriteRenderer;
  engine::Ref<engine::SpriteRenderer> spinnerSpriteRenderer;
  // The collider with which the item rests on the ground.
  engine::Ref<engine::BoxCollider> collider;
  engine::Ref<engine::SortingGroup> sortingGroup;
  engine::Ref<engine::Body> rigidbody2D;
  engine::Ref<ItemDropEffects> effects;
  std::shared_ptr<game::Item> item;
  std::optional<GroundLoot> groundLoot;
  IInteractable::Data interactableData;
};

}  // namespace game
