/*
 * Draws health and mana as sprite widths. Events from the character's stats set the main bars
 * directly, while the per-frame update lets the trailing bars catch up and keeps the whole object
 * from being mirrored.
 */
#include "game/ui/deprecated/WorldUpperBars.h"

#include "engine/content/Describe.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/graphics/text/WorldText.h"
#include "engine/object/SceneObject.h"
#include "engine/time/Clock.h"
#include "game/characters/actors/Character.h"
#include "game/characters/stats/Stats.h"
#include "game/ui/bars/ValueBar.h"

namespace game {

ENGINE_CLASS(WorldSpriteFill);
ENGINE_CLASS(WorldUpperBars);

namespace {

// Shrinks the trail step by step while it is longer than the bar. When the bar grows past it, the
// trail jumps along: with the trail at 0.8 and the bar at 0.9, way is negative and the trail
// becomes 0.9.
void Trail(WorldSpriteFill& trail, const WorldSpriteFill& fill, float delta) {
  float way = trail.GetFillAmount() - fill.GetFillAmount();
  trail.SetFillAmount(way > 0 ? trail.GetFillAmount() - TrailStep(way, delta)
                              : fill.GetFillAmount());
}

}  // namespace

void WorldSpriteFill::Describe(engine::Description<WorldSpriteFill>& d) {
  d.Needed("spriteRenderer", &WorldSpriteFill::spriteRenderer)
      .Method("SetFillAmount25Per", &WorldSpriteFill::SetFillAmount25Per)
      .Method("SetFillAmount50Per", &WorldSpriteFill::SetFillAmount50Per)
      .Method("SetFillAmount100Per", &WorldSpriteFill::SetFillAmount100Per);
}

// The sprite's initial width counts as full. Until this has run maxWidth is 0, so a fill amount
// set earlier would give a width of 0.
void WorldSpriteFill::Awake() { maxWidth = spriteRenderer->size.x; }

void WorldSpriteFill::SetFillAmount(float amount) {
  if (amount == fillAmount) return;
  // Amounts outside 0 to 1 are limited, so 1.3 fills the bar exactly. With a full width of 2, an
  // amount of 0.25 gives a width of 0.5.
  fillAmount = std::clamp(amount, 0.0f, 1.0f);
  spriteRenderer->size.x = fillAmount * maxWidth;
}

void WorldUpperBars::Describe(engine::Description<WorldUpperBars>& d) {
  d.Needed("character", &WorldUpperBars::character)
      .Needed("lvlText", &WorldUpperBars::lvlText)
      .Needed("healthDropEffect", &WorldUpperBars::healthDropEffect)
      .Needed("healthFill", &WorldUpperBars::healthFill)
      .Needed("manaDropEffect", &WorldUpperBars::manaDropEffect)
      .Needed("manaFill", &WorldUpperBars::manaFill);
}

void WorldUpperBars::Start() {
  Stats& stats = character->Stats();
  lvlText->SetText(std::to_string(character->Lvl()));
  UpdateHealth(stats.health.CurrentValue(), stats.health.MaxValue());
  stats.health.DynamicValueChanged.Add(this, &WorldUpperBars::UpdateHealth);
  stats.mana.DynamicValueChanged.Add(this, &WorldUpperBars::UpdateMana);
}

void WorldUpperBars::UpdateHealth(float current, float maximum) {
  healthFill->SetFillAmount(FractionOf(current, maximum));
}

void WorldUpperBars::UpdateMana(float current, float maximum) {
  manaFill->SetFillAmount(FractionOf(current, maximum));
}

void WorldUpperBars::Update() {
  Trail(*healthDropEffect, *healthFill, Time().Delta());
  Trail(*manaDropEffect, *manaFill, Time().Delta());
  engine::Vector2 scale = Object().LocalScale();
  // A negative product means that the two scales have opposite signs. If the character turns to -1
  // while this scale is 1, it becomes -1 too, and the two mirrorings cancel out. Once the signs
  // agree, nothing changes until the next turn.
  if (character->Object().LocalScale().x * scale.x < 0) Object().SetLocalScale({-scale.x, scale.y});
}

}  // namespace game
