/*
 * Runs one pooled drop from Spawn to OnPoolEnd. Spawn fills in the item, sprites, place and timer,
 * and activates the object last. Update calls Release when the time is up, and Interact does so
 * when the inventory has taken the item. OnPoolEnd then empties the holder for its next use.
 */
#include "game/loot/deprecated/CustomDropHolder.h"

#include "engine/content/Describe.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/object/SceneObject.h"
#include "engine/physics/Body.h"
#include "engine/time/Clock.h"
#include "game/characters/actors/Player.h"
#include "game/items/containers/PlayerItems.h"

namespace game {

ENGINE_CLASS(CustomDropHolder);

void CustomDropHolder::Describe(engine::Description<CustomDropHolder>& d) {
  d.Needed("modelRenderer", &CustomDropHolder::modelRenderer)
      .Needed("lightRenderer", &CustomDropHolder::lightRenderer)
      .Needed("rigidbody", &CustomDropHolder::rigidbody);
}

void CustomDropHolder::Spawn(const std::shared_ptr<game::Item>& newItem,
                             engine::Ref<engine::Sprite> worldModel,
                             engine::Ref<engine::Sprite> worldLight, engine::Vector2 worldPosition,
                             engine::SceneObject* parent) {
  item = newItem;
  // The lambda reads the member at each call instead of keeping a copy, so item must be set before
  // this line.
  groundLoot.emplace([this] { return GroundLoot::Piles{{.item = item}}; });
  modelRenderer->SetSprite(worldModel);
  lightRenderer->SetSprite(worldLight);
  Object().SetParent(parent);
  Object().SetPosition(worldPosition);
  interactableData = DescribeDrop(*item);
  lifeTimeTimer = 60;
  Object().SetActive(true);
}

void CustomDropHolder::SetVelocity(engine::Vector2 flyOutVelocity) {
  rigidbody->SetVelocity(flyOutVelocity);
}

void CustomDropHolder::Update() {
  lifeTimeTimer -= Time().Delta();
  if (lifeTimeTimer <= 0) Release();
}

void CustomDropHolder::Interact(Player& player) {
  // This copy keeps the item alive even if the member is cleared during the call. If the inventory
  // refuses the item, the drop stays on the ground.
  const std::shared_ptr<game::Item> taken = item;
  if (taken && PlayerItems::Of(player).Inventory().TryAddItem(taken)) Release();
}

void CustomDropHolder::OnPoolEnd() {
  // Goes first, so that the lambda from Spawn can't report a pile whose item is already null.
  groundLoot.reset();
  item = nullptr;
  interactableData = {};
  modelRenderer->SetSprite({});
  lightRenderer->SetSprite({});
  rigidbody->SetVelocity({});
  Object().SetActive(false);
}

}  // namespace game
