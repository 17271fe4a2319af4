#include "game/presentation/texts/FloatingTextSimple.h"

#include "engine/content/Describe.h"
#include "engine/graphics/text/WorldText.h"
#include "engine/object/SceneObject.h"
#include "engine/time/Clock.h"

namespace game {

ENGINE_CLASS(FloatingTextSimple);

namespace {

constexpr float secondsOfStep = 0.033f;
// How much the scale grows with each step of the animation. Later it shrinks again by as much.
constexpr engine::Vector2 growthOfStep{0.1f, 0.1f};
constexpr float fading = 0.1f;
constexpr float hold = 0.05f;
// The numbers of animation steps after which the text has grown, shrunk and faded out.
constexpr int grown = 6;
constexpr int shrunk = 12;
constexpr int faded = 23;

}  // namespace

void FloatingTextSimple::OnEnable() {
  fullAlpha = text->color.a;
  steps = 0;
  held = 0;
  Object().SetLocalPosition(Object().LocalPosition() + Offset);
  Object().SetLocalScale({1, 1});
}

void FloatingTextSimple::Update() {
  float delta = Time().Delta();
  Object().SetPosition(Object().Position() + engine::Vector2{0, MoveSpeed * delta});
  timerToAnimate += delta;
  if (timerToAnimate <= secondsOfStep) return;
  timerToAnimate = 0;

  if (steps < grown) {
    Object().SetLocalScale(Object().LocalScale() + growthOfStep);
  } else if (steps < shrunk) {
    Object().SetLocalScale(Object().LocalScale() - growthOfStep);
  } else if (held < hold) {
    held += delta;
    return;
  } else if (steps < faded) {
    text->color.a = std::max(0.0f, text->color.a - fading);
  } else {
    return Object().SetActive(false);
  }
  ++steps;
}

// Restores the opacity. Otherwise the text would be invisible when it is enabled again.
void FloatingTextSimple::OnDisable() { text->color.a = fullAlpha; }

void FloatingTextSimple::Describe(engine::Description<FloatingTextSimple>& d) {
  d.Needed("text", &FloatingTextSimple::text)
      .Field("MoveSpeed", &FloatingTextSimple::MoveSpeed)
      .Field("Offset", &FloatingTextSimple::Offset);
}

}  // namespace game
