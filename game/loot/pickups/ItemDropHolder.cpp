/*
 * Shows an item on the ground, moves it out of walls and hands it over to the hero's inventory.
 * Initialize stores the item, derives its text, lights and order from it, throws the body into the
 * air and starts ComeToPlayer. That routine decides in each physics step whether the item still
 * has to fly or may fall. Interact takes the item and switches the object off, and OnDisable then
 * lets go of the item and its pictures, so the next use has to begin with Initialize again.
 */
#include "game/loot/pickups/ItemDropHolder.h"

#include "engine/content/Describe.h"
#include "engine/graphics/Sprite.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/object/Geometry.h"
#include "engine/object/SceneObject.h"
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/sound/AudioClip.h"
#include "engine/time/Clock.h"
#include "engine/time/Routines.h"
#include "engine/time/World.h"
#include "game/characters/actors/Player.h"
#include "game/characters/classes/EquipmentType.h"
#include "game/characters/movement/PhysicalLayers.h"
#include "game/core/GlobalEvents.h"
#include "game/core/Localization.h"
#include "game/foundation/Delays.h"
#include "game/foundation/Rarity.h"
#include "game/foundation/Texts.h"
#include "game/items/ItemInstance.h"
#include "game/items/ObjectType.h"
#include "game/items/containers/PlayerItems.h"
#include "game/items/kinds/ChanceStoneItem.h"
#include "game/items/kinds/GemItem.h"
#include "game/items/kinds/ResourceItem.h"
#include "game/items/kinds/RuneItem.h"

namespace game {

ENGINE_CLASS(ItemDropEffects);
ENGINE_CLASS(ItemDropHolder);

namespace {

// Also true for subclasses of T, and for interfaces such as ILootBox.
template <class T>
bool Is(const Item& item) {
  return dynamic_cast<const T*>(&item) != nullptr;
}

// Starts from the rarity and adds a bonus for the kind of item and another for its subrarity. A
// gem whose rarity has the value 2 gets 3, and 6 if it is also Unique. A resource of the same
// rarity gets 5, so it comes before the plain gem.
int OrderOf(const Item& item) {
  int order = item.Rarity()->Value();
  if (Is<ChanceStoneItem>(item) || Is<GemItem>(item)) {
    order += 1;
  } else if (Is<ResourceItem>(item) || Is<RuneItem>(item) || Is<ILootBox>(item)) {
    order += 3;
  }
  const Subrarity subrarity = *item.Subrarity();
  return subrarity == Subrarity::Event || subrarity == Subrarity::Unique ? order + 3 : order;
}

}  // namespace

IInteractable::Data DescribeDrop(const Item& item) {
  auto* stack = dynamic_cast<const IStackable*>(&item);
  std::string name = item.LocalizedName();
  // A stack of 5 gets " x5" after its name. A single item shows only the name.
  if (stack && stack->Amount() > 1) name += Format(" x{0}", stack->Amount());
  return {name, GetColor(*item.Rarity()), item.Icon()};
}

void ItemDropEffects::Describe(engine::Description<ItemDropEffects>& d) {
  d.Field("rarityGlows", &ItemDropEffects::rarityGlows)
      .Field("raritySpinners", &ItemDropEffects::raritySpinners)
      .Field("subrarityGlowOverrides", &ItemDropEffects::subrarityGlowOverrides)
      .Field("subraritySpinnerOverrides", &ItemDropEffects::subraritySpinnerOverrides)
      .Field("dropSounds", &ItemDropEffects::dropSounds);
}

engine::Ref<engine::Sprite> ItemDropEffects::GetGlowFor(Rarity rarity, Subrarity subrarity) const {
  // An entry for the subrarity wins even if its sprite is null. Such an entry therefore takes the
  // light away instead of falling back to the rarity.
  auto* special = TryGetValue(subrarityGlowOverrides, subrarity);
  return special ? *special : GetValue(rarityGlows, rarity);
}

engine::Ref<engine::Sprite> ItemDropEffects::GetSpinnerFor(Rarity rarity,
                                                           Subrarity subrarity) const {
  auto* special = TryGetValue(subraritySpinnerOverrides, subrarity);
  return special ? *special : GetValue(raritySpinners, rarity);
}

engine::Ref<engine::AudioClip> ItemDropEffects::GetDropSound(const Item& item) const {
  for (const auto& [type, sound] : dropSounds) {
    if (type->Includes(item)) return sound;
  }
  return {};
}

void ItemDropHolder::Describe(engine::Description<ItemDropHolder>& d) {
  d.Needed("itemSpriteRenderer", &ItemDropHolder::itemSpriteRenderer)
      .Needed("glowSpriteRenderer", &ItemDropHolder::glowSpriteRenderer)
      .Needed("spinnerSpriteRenderer", &ItemDropHolder::spinnerSpriteRenderer)
      .Needed("collider", &ItemDropHolder::collider)
      .Needed("sortingGroup", &ItemDropHolder::sortingGroup)
      .Needed("rigidbody2D", &ItemDropHolder::rigidbody2D)
      .Needed("effects", &ItemDropHolder::effects);
}

int ItemDropHolder::Order() const { return sortingGroup->sortingOrder; }

void ItemDropHolder::Initialize(const std::shared_ptr<game::Item>& newItem,
                                engine::Vector2 position, engine::Vector2 flyOutVelocity) {
  constexpr float gravity = 30;
  constexpr float liesFor = 60;
  // Set the item first: DescribeDrop, Show and the callback below all read it.
  item = newItem;
  groundLoot.emplace([this] { return GroundLoot::Piles{{.item = item}}; });
  // The text is made once, here. A later change to the item's amount or name doesn't reach the
  // button.
  interactableData = DescribeDrop(*item);
  Show();
  rigidbody2D->SetKind(engine::BodyKind::Dynamic);
  rigidbody2D->SetVelocity(flyOutVelocity);
  rigidbody2D->SetGravityScale(gravity);
  Object().SetPosition(position);
  Object().SetActive(true);
  StartRoutine(ComeToPlayer());
  DisableAfter(*this, liesFor);
}

void ItemDropHolder::Show() {
  const Rarity rarity = *item->Rarity();
  const Subrarity subrarity = *item->Subrarity();
  auto* instance = dynamic_cast<ItemInstance*>(item.get());
  itemSpriteRenderer->SetSprite(instance ? instance->ItemAsset().DropIcon() : item->Icon());
  auto shine = [&](engine::SpriteRenderer& renderer, engine::Ref<engine::Sprite> sprite) {
    renderer.SetSprite(sprite);
    // Take only the colour from the rarity. The alpha stays as it is in the renderer, so the glow
    // and the spinner keep their own transparency.
    renderer.color = GetColor(rarity).WithAlpha(renderer.color.a);
  };
  shine(*glowSpriteRenderer, effects->GetGlowFor(rarity, subrarity));
  shine(*spinnerSpriteRenderer, effects->GetSpinnerFor(rarity, subrarity));
  // Set this both ways, because a reused object may still have its spinner switched off from an
  // item without one.
  spinnerSpriteRenderer->Object().SetActive(bool(spinnerSpriteRenderer->Sprite()));
  // Order returns this same number, so the drawing order and the order in which items are offered
  // can't differ.
  sortingGroup->sortingOrder = OrderOf(*item);
}

// Moves the item by one physics step only, so ComeToPlayer has to call it again in each step. With
// steps of 0.02 seconds, the item gets at most 200 * 0.02 = 4 units closer. The body stays
// kinematic afterwards, until someone changes it back.
void ItemDropHolder::FlyTo(const Player& player) {
  constexpr float speed = 200;
  // Make the body kinematic, so that the item can fly through walls and floors to the hero.
  rigidbody2D->SetKind(engine::BodyKind::Kinematic);
  rigidbody2D->MoveTo(engine::MoveTowards(Object().Position(), player.Object().Position(),
                                          speed * engine::Clock::StepDelta()));
}

engine::Routine ItemDropHolder::ComeToPlayer() {
  constexpr engine::Vector2 probe{1, 1};
  const engine::Ref<Player> player = Player::Current();
  // Puts the centre of the probe 1 above the lower edge of a collider that is centred on the
  // object. With a height of 4, the edge is at -2 and the offset is -1.
  const engine::Vector2 offset{0, 1 - collider->Size().y / 2};
  const auto& physics = World().Get<engine::Physics>();
  co_yield engine::NextStep{};
  while (!physics
              .OverlapBox(Object().Position() + offset, probe,
                          engine::Physics::Mask(PhysicalLayers::DefaultLayer),
                          engine::Triggers::Skip)
              .empty()) {
    // If the hero is gone, stop flying and let the item fall where it is.
    if (!player) break;
    FlyTo(*player);
    co_yield engine::NextStep{};
  }
  // FlyTo may have made the body kinematic, and a kinematic body would hang in the air instead of
  // falling.
  rigidbody2D->SetKind(engine::BodyKind::Dynamic);
  if (*item->Rarity() != Rarity::Special) co_return;
  co_yield engine::Seconds{1};
  // The hero may keep moving, so aim anew in each step. Arriving doesn't end the loop: the item
  // goes on following the hero.
  while (player) {
    FlyTo(*player);
    co_yield engine::NextStep{};
  }
}

void ItemDropHolder::Interact(Player& player) {
  // Keep a share of the item, because switching the object off at the end makes OnDisable clear
  // the member. An empty member means that the item was already taken, so a second call does
  // nothing.
  const std::shared_ptr<game::Item> taken = item;
  if (!taken) return;
  auto& inventory = PlayerItems::Of(player).Inventory();
  if (!inventory.TryAddItem(taken)) {
    // Other items stay on the ground when the inventory is full, and no pickup is announced. The
    // hero can try again while they lie there.
    if (*taken->Rarity() != Rarity::Special) return;
    // An item for a quest must not be lost because the inventory is full. It waits in the
    // inventory's overflow until there is room. It already counts for the quest, but the player
    // can't see it there, so show a message.
    inventory.ForceAddItem(taken);
    GlobalEvents::CallWarning(Format(Localize("WaitsForRoom"), taken->LocalizedName()));
  }
  GlobalEvents::CallItemPickedUp(*taken, Object().Position());
  Object().SetActive(false);
}

void ItemDropHolder::OnDisable() {
  // End this before clearing the item, because its callback reads the item.
  groundLoot.reset();
  // Without this, the switched-off object would keep the item alive and Interact could hand it out
  // again.
  item = nullptr;
  itemSpriteRenderer->SetSprite({});
  glowSpriteRenderer->SetSprite({});
  spinnerSpriteRenderer->SetSprite({});
}

}  // namespace game
