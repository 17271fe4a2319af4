/*
 * Each hit raises the counter, restarts the timer and writes the new factor. Update clears all of
 * it once more than a second of game time has passed without a hit.
 */
#include "game/ui/meters/Combo.h"

#include <algorithm>

#include "engine/canvas/Label.h"
#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "engine/time/World.h"
#include "game/foundation/Texts.h"

namespace game {

ENGINE_CLASS(Combo);

void Combo::Describe(engine::Description<Combo>& d) {
  d.Needed("ComboText", &Combo::ComboText).Method("OnHit", &Combo::OnHit);
}

void Combo::OnHit() {
  ++ComboNumber;
  // Each hit adds 0.01: 50 hits give 1.5, and from 200 hits on the factor stays at 3.
  DamageIncreased = std::clamp(1 + 0.01f * static_cast<float>(ComboNumber), 1.0f, 3.0f);
  ComboTimer = 0;
  ComboText->SetText(Format("Damage x{0:F1}", DamageIncreased));
  // A hit during the animation doesn't start another one, because two would add up their changes
  // of scale.
  if (!RoutineIsTrue) StartRoutine(TextAnim());
}

engine::Routine Combo::TextAnim() {
  constexpr int frames = 10;
  constexpr float growth = 0.0167f;
  RoutineIsTrue = true;
  engine::SceneObject& object = ComboText->Object();
  for (int i = 0; i < 2 * frames; ++i) {
    const float change = i < frames ? growth : -growth;
    object.SetLocalScale(object.LocalScale() + engine::Vector2(change, change));
    co_yield engine::NextFrame{};
  }
  object.SetLocalScale({1, 1});
  RoutineIsTrue = false;
}

void Combo::Update() {
  ComboTimer += World().clock.Delta();
  if (ComboTimer <= 1) return;
  ComboNumber = 0;
  DamageIncreased = 1;
  ComboTimer = 0;
  ComboText->SetText("");
}

}  // namespace game
