#include "game/presentation/visuals/SpriteAfterImage.h"

#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "engine/picture/Sprite.h"
#include "engine/picture/SpriteRenderer.h"
#include "engine/time/Clock.h"
#include "game/core/Files.h"
#include "game/foundation/Pools.h"

namespace game {

ENGINE_CLASS(Trail);
ENGINE_CLASS(SpriteAfterImage);

void Trail::Enable(const engine::SpriteRenderer& other, bool inFront, float lifetime,
                   const engine::Color& lastColor) {
  const engine::SceneObject& shown = other.Object();
  Object().SetPosition(shown.DrawnPosition());
  Object().SetLocalScale(shown.Scale());
  Object().SetRotation(shown.Rotation());
  spriteRenderer->SetSprite(other.Sprite());
  spriteRenderer->color = startColor = other.color;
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
  if (timer >= trailLifetime) {
    spriteRenderer->SetSprite(nullptr);
    return Object().SetActive(false);
  }
  spriteRenderer->color = Lerp(startColor, finalColor, timer / trailLifetime);
  timer += Time().Delta();
}

void SpriteAfterImage::Update() {
  engine::Vector2 position = Object().DrawnPosition();
  if (!mainSpriteRenderer || Distance(lastSpawnPosition, position) <= distancePerSpawn) return;
  Pooler::GetObject(Files::Instance().TrailTemplate)
      .Enable(*mainSpriteRenderer, InFront, trailLifetime, finalColor);
  lastSpawnPosition = position;
}

void Trail::Describe(engine::Description<Trail>& d) {
  d.Field("spriteRenderer", &Trail::spriteRenderer);
}

void SpriteAfterImage::Describe(engine::Description<SpriteAfterImage>& d) {
  d.Field("mainSpriteRenderer", &SpriteAfterImage::mainSpriteRenderer)
      .Field("InFront", &SpriteAfterImage::InFront)
      .Field("finalColor", &SpriteAfterImage::finalColor)
      .Field("trailLifetime", &SpriteAfterImage::trailLifetime)
      .Field("distancePerSpawn", &SpriteAfterImage::distancePerSpawn);
}

}  // namespace game
