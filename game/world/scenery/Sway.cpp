#include "game/world/scenery/Sway.h"

#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "engine/time/Clock.h"

namespace game {

ENGINE_CLASS(Sway);

void Sway::Awake() {
  // Of two objects that are one unit apart, the right one lags behind by this share of a full
  // circle. So a gust of wind seems to pass from tree to tree.
  constexpr float windSpeed = 0.02f;
  home = Object().LocalPosition();
  phase = Object().Position().x * windSpeed;
}

void Sway::Update() {
  constexpr double fullTurn = 6.283185307179586;
  double angle = fullTurn * (Time().Time() / duration - phase);
  engine::Vector2 shift{static_cast<float>(std::sin(angle)), static_cast<float>(std::cos(angle))};
  Object().SetLocalPosition(home + reach * shift);
}

void Sway::Describe(engine::Description<Sway>& d) {
  d.Field("reach", &Sway::reach).Field("duration", &Sway::duration);
}

}  // namespace game
