/*
 * Leaves copies of a sprite along the path of an object and lets them fade. SpriteAfterImage
 * decides when a copy is due, gets a Trail from the virtual GetTrail and starts it with Enable.
 * From then on the Trail runs on its own until it deactivates its object. BerserkerEffect changes
 * only where the trails come from and which color they start with; an inactive object marks a
 * trail in its list as free.
 */
#include "game/presentation/visuals/SpriteAfterImage.h"

#include "engine/content/Describe.h"
#include "engine/graphics/Sprite.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/object/SceneObject.h"
#include "engine/time/Clock.h"
#include "game/foundation/Pools.h"
#include "game/presentation/PresentationFiles.h"

namespace game {

ENGINE_CLASS(Trail);
ENGINE_CLASS(SpriteAfterImage);
ENGINE_CLASS(BerserkerEffect);

namespace {

bool IsIdle(const engine::Ref<Trail>& trail) { return !trail->Object().ActiveSelf(); }

// The new trail is deactivated, so that it counts as idle until Enable activates it.
engine::Ref<Trail> MakeTrail() {
  Trail& made = PresentationFiles::Instance()->TrailTemplate.Create();
  made.Object().SetActive(false);
  return &made;
}

}  // namespace

// Trails are reused, so this overwrites everything that the last use has left, including the
// timer. Activation comes last, so that an idle trail doesn't appear with old values.
void Trail::Enable(const engine::SpriteRenderer& other, bool inFront, float lifetime,
                   const engine::Color& firstColor, const engine::Color& lastColor) {
  const engine::SceneObject& shown = other.Object();
  Object().SetPosition(shown.DrawnPosition());
  Object().SetLocalScale(shown.Scale());
  Object().SetRotation(shown.Rotation());
  spriteRenderer->SetSprite(other.Sprite());
  spriteRenderer->color = startColor = firstColor;
  spriteRenderer->flipX = other.flipX;
  spriteRenderer->flipY = other.flipY;
  spriteRenderer->SetSortingLayer(other.SortingLayer());
  spriteRenderer->SetSortingOrder(other.SortingOrder() + (inFront ? 1 : -1));
  finalColor = lastColor;
  trailLifetime = lifetime;
  timer = 0;
  Object().SetActive(true);
}

void Trail::Update() {
  // This check also protects the division below: with a lifetime of 0, the trail ends at its first
  // update.
  if (timer >= trailLifetime) {
    spriteRenderer->SetSprite(nullptr);
    return Object().SetActive(false);
  }
  spriteRenderer->color = Lerp(startColor, finalColor, timer / trailLifetime);
  timer += Time().Delta();
}

void SpriteAfterImage::Update() {
  engine::Vector2 position = Object().DrawnPosition();
  // The distance counts from the last copy, not from the last frame, so slow movement adds up.
  // With a distancePerSpawn of 0.1 and steps of 0.04, the third step leaves a copy.
  if (!mainSpriteRenderer || Distance(lastSpawnPosition, position) <= distancePerSpawn) return;
  GetTrail().Enable(*mainSpriteRenderer, InFront, trailLifetime, FirstColor(), finalColor);
  lastSpawnPosition = position;
}

engine::Color SpriteAfterImage::FirstColor() const { return mainSpriteRenderer->color; }

Trail& SpriteAfterImage::GetTrail() {
  return Pooler::GetObject(PresentationFiles::Instance()->TrailTemplate);
}

void BerserkerEffect::OnEnable() {
  if (SpriteRenderer()) initialColor = SpriteRenderer()->color;
  while (std::ssize(trails) < spawnOnStart) trails.push_back(MakeTrail());
}

// The list grows only when no trail is idle. Enable the returned trail before the next call, or
// the same one is returned again.
Trail& BerserkerEffect::GetTrail() {
  auto idle = std::find_if(trails.begin(), trails.end(), IsIdle);
  if (idle != trails.end()) return **idle;
  return *trails.emplace_back(MakeTrail());
}

void BerserkerEffect::OnDisable() {
  // With a spawnOnStart of 3, three idle trails are kept, but four are all destroyed, and OnEnable
  // fills the list up again. Trails that are still visible stay in the list.
  if (std::count_if(trails.begin(), trails.end(), IsIdle) <= spawnOnStart) return;
  std::erase_if(trails, [](const engine::Ref<Trail>& trail) {
    if (!IsIdle(trail)) return false;
    trail->Object().Destroy();
    return true;
  });
}

// Destroys the copies after trailLifetime, so that those that are still visible can fade out.
void BerserkerEffect::OnDestroy() {
  for (const auto& trail : trails) {
    if (trail) trail->Object().DestroyIn(trailLifetime);
  }
}

void Trail::Describe(engine::Description<Trail>& d) {
  d.Needed("spriteRenderer", &Trail::spriteRenderer);
}

void SpriteAfterImage::Describe(engine::Description<SpriteAfterImage>& d) {
  d.Field("mainSpriteRenderer", &SpriteAfterImage::mainSpriteRenderer)
      .Field("InFront", &SpriteAfterImage::InFront)
      .Field("finalColor", &SpriteAfterImage::finalColor)
      .Field("trailLifetime", &SpriteAfterImage::trailLifetime)
      .Field("distancePerSpawn", &SpriteAfterImage::distancePerSpawn);
}

void BerserkerEffect::Describe(engine::Description<BerserkerEffect>& d) {
  d.Base<SpriteAfterImage>().Field("spawnOnStart", &BerserkerEffect::spawnOnStart);
}

}  // namespace game
