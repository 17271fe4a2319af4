/*
 * Answers the global pickup event by moving a copy of the item's icon across the screen to this
 * object, then playing a sound. Pictures are pooled: an inactive one is free, and the routine that
 * moves a picture gives it back by switching it off. Several icons can fly at once, each in its
 * own routine.
 */
#include "game/ui/messages/FlyingPickups.h"

#include <algorithm>
#include <cmath>

#include "engine/canvas/Image.h"
#include "engine/content/Describe.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Sprite.h"
#include "engine/object/SceneObject.h"
#include "engine/sound/AudioClip.h"
#include "engine/time/Clock.h"
#include "engine/time/Routines.h"
#include "game/core/GlobalEvents.h"
#include "game/foundation/Rarity.h"
#include "game/items/Item.h"
#include "game/presentation/sound/AudioManager.h"

namespace game {

ENGINE_CLASS(FlyingPickups);

void FlyingPickups::Describe(engine::Description<FlyingPickups>& d) {
  d.Needed("pictureTemplate", &FlyingPickups::pictureTemplate)
      .Field("sound", &FlyingPickups::sound)
      .Field("rareSound", &FlyingPickups::rareSound)
      .Field("uniqueSound", &FlyingPickups::uniqueSound);
}

void FlyingPickups::Awake() {
  GlobalEvents::ItemPickedUpEvent.Add(this, &FlyingPickups::OnPickedUp);
}

void FlyingPickups::OnPickedUp(Item& item, engine::Vector2 place) {
  const engine::Camera* camera = engine::Camera::Main();
  if (!camera || !Object().IsActive()) return;
  engine::Image& picture = FreePicture();
  picture.SetSprite(item.Icon());
  // Marks the picture as taken: FreePicture looks for inactive ones, so a second pickup during
  // this flight gets another picture.
  picture.Object().SetActive(true);
  StartRoutine(Fly(&picture, camera->WorldToScreen(place), SoundOf(item)));
}

// Moves the icon to the button in an arc, faster and faster.
engine::Routine FlyingPickups::Fly(engine::Ref<engine::Image> picture, engine::Vector2 from,
                                   engine::Ref<engine::AudioClip> arrival) {
  constexpr float duration = 0.45f;
  constexpr float rise = 0.35f;  // the larger this value, the higher the arc
  for (float time = 0; time < duration; time += Time().Delta()) {
    // Runs from 0 towards 1. Halfway through the time it is only about 0.33.
    const float share = std::pow(time / duration, 1.6f);
    // Read again in each frame, so the icon still arrives if the button moves.
    const engine::Vector2 to = Object().Position();
    // The bow is zero at both ends and highest in the middle: 800 units of horizontal distance
    // give 800 * 0.35 * 0.25 = 70.
    const engine::Vector2 bow{0, std::abs(to.x - from.x) * rise * share * (1 - share)};
    picture->Object().SetPosition(from + (to - from) * share + bow);
    co_yield engine::NextFrame{};
  }
  picture->Object().SetActive(false);
  if (arrival) AudioManager::Play(arrival);
}

engine::Image& FlyingPickups::FreePicture() {
  const auto free =
      std::ranges::find_if(pictures, [](const auto& each) { return !each->Object().ActiveSelf(); });
  if (free != pictures.end()) return **free;
  pictures.emplace_back(&pictureTemplate.Create(Object().Parent()));
  return *pictures.back();
}

engine::Ref<engine::AudioClip> FlyingPickups::SoundOf(const Item& item) const {
  if (*item.Subrarity() == Subrarity::Unique) return uniqueSound;
  return *item.Rarity() >= Rarity::Rare ? rareSound : sound;
}

}  // namespace game
