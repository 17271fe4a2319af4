#pragma once

#include "engine/object/Color.h"
#include "game/foundation/Pools.h"

namespace engine {
class SpriteRenderer;
}

namespace game {

// A tinted rectangle that warns where something will strike. Fades in and out by itself, and then
// goes back to its pool.
class ZoneMarker : public PoolableV3 {
 public:
  static constexpr engine::Color red{1, 0, 0, 1};

  // Around this place in the world, however large the parent is with which it moves along.
  void Initialize(engine::Vector2 size, engine::Vector2 position,
                  engine::SceneObject* parent = nullptr, engine::Vector2 scale = {1, 1},
                  const engine::Color& color = red);
  void Despawn() { state = State::Disappear; }

  static void Describe(engine::Description<ZoneMarker>& d);

 protected:
  void OnPoolEnd() override;
  void Update() override;

 private:
  enum class State { None, Appear, Disappear };

  engine::Ref<engine::SpriteRenderer> spriteRenderer;
  State state = State::None;
};

}  // namespace game
