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

// How things look on the ground. What is special about one counts more than its rarity.
class ItemDropEffects : public engine::Asset {
 public:
  engine::Ref<engine::Sprite> GetGlowFor(Rarity rarity, Subrarity subrarity) const;
  engine::Ref<engine::Sprite> GetSpinnerFor(Rarity rarity, Subrarity subrarity) const;
  // None for a kind without one. Things fall silently, so nobody plays it.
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

// An item on the ground, for a minute. Gives itself back to its pool by switching off.
class ItemDropHolder : public engine::Component, public IWorldDrop {
 public:
  void Initialize(const std::shared_ptr<game::Item>& newItem, engine::Vector2 position,
                  engine::Vector2 flyOutVelocity);

  const std::shared_ptr<game::Item>& Item() const override { return item; }
  // What is worth more lies above the rest and comes first.
  int Order() const override;
  IInteractable::Data InteractableData() const override { return interactableData; }
  // Into the player's bag, if it has room.
  void Interact(Player& player) override;

  static void Describe(engine::Description<ItemDropHolder>& d);

 protected:
  void OnDisable() override;

 private:
  void Show();
  void FlyTo(const Player& player);
  // Out of walls and floors; then it may fall and lie. What a quest wants comes all the way: nobody
  // goes home without it.
  engine::Routine ComeToPlayer();

  engine::Ref<engine::SpriteRenderer> itemSpriteRenderer;
  engine::Ref<engine::SpriteRenderer> glowSpriteRenderer;
  engine::Ref<engine::SpriteRenderer> spinnerSpriteRenderer;
  // With which it lies on the ground.
  engine::Ref<engine::BoxCollider> collider;
  engine::Ref<engine::SortingGroup> sortingGroup;
  engine::Ref<engine::Body> rigidbody2D;
  engine::Ref<ItemDropEffects> effects;
  std::shared_ptr<game::Item> item;
  std::optional<GroundLoot> lying;
  IInteractable::Data interactableData;
};

}  // namespace game
