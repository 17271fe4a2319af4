/*
 * Moves the hero from one passage to its partner within a location. Interact does nothing without
 * a partner; otherwise it hands a callback to LocationManager, which runs it behind the fade. The
 * callback calls Carry, which moves the hero first, then the camera, and raises InteractedEvent
 * last.
 */
#include "game/world/interaction/LocalPassage.h"

#include "engine/content/Describe.h"
#include "engine/graphics/Sprite.h"
#include "engine/object/Scene.h"
#include "engine/object/SceneObject.h"
#include "game/characters/actors/EffectsPoints.h"
#include "game/characters/actors/Player.h"
#include "game/core/Localization.h"
#include "game/presentation/camera/Camera2DFollow.h"
#include "game/world/locations/LocationManager.h"

namespace game {

ENGINE_CLASS(LocalPassage);

void LocalPassage::Describe(engine::Description<LocalPassage>& d) {
  d.Field("icon", &LocalPassage::icon)
      .Field("otherPassage", &LocalPassage::otherPassage)
      .Field("pair", &LocalPassage::pair)
      .Needed("bottomPoint", &LocalPassage::bottomPoint)
      .Field("InteractedEvent", &LocalPassage::InteractedEvent);
}

IInteractable::Data LocalPassage::InteractableData() const {
  return {Localize("ChangeLocation"), {1, 1, 1}, icon};
}

const LocalPassage* LocalPassage::Other() const {
  // A direct reference wins over the pair text. An empty text must not start the search, or all
  // passages without a pair would match each other.
  if (otherPassage || pair.empty()) return otherPassage.Get();
  for (const auto* each : Object().Scene().FindAll<LocalPassage>()) {
    if (each != this && each->pair == pair) return each;
  }
  return nullptr;
}

void LocalPassage::Interact(Player& player) {
  if (!Other()) return;
  LocationManager::Instance()->BehindFade(
      [self = engine::Ref(this), traveller = engine::Ref(&player)] {
        // The passage or the hero may be gone by the time the callback runs, hence the references
        // and this check.
        if (self && traveller) self->Carry(*traveller);
        return engine::Task<>::Done();
      });
}

void LocalPassage::Carry(Player& player) {
  // The distance from the hero's feet to the centre point. With the centre at y 50 and the feet at
  // y 10 it is 40, so a bottomPoint at y 200 puts the hero at y 240, standing on the point instead
  // of sunk into it.
  const engine::Vector2 aboveGround =
      player.GetEffectSpawnPoint(EffectPointType::Center).Position() - player.GetButtomPosition();
  if (const auto* other = Other()) {
    player.Object().SetPosition(other->bottomPoint->Position() + aboveGround);
  }
  if (auto* camera = Camera2DFollow::Instance()) camera->TeleportToPlayer();
  InteractedEvent();
}

}  // namespace game
