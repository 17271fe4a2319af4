#pragma once

#include "engine/object/Color.h"
#include "game/foundation/Pools.h"

namespace engine {
class SpriteRenderer;
}

namespace game {

// A colored rectangle that warns of an area that an attack will hit. It fades in by itself. After
// Despawn it fades out and returns to its pool.
class ZoneMarker : public PoolableV3 {
 public:
  static constexpr engine::Color red{1, 0, 0, 1};

  // Position and scale are in world coordinates, even with a parent. The marker moves along with
  // the parent.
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
