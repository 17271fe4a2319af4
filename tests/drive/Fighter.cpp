#include "tests/drive/Fighter.h"

#include "engine/object/Scene.h"
#include "engine/object/SceneObject.h"
#include "engine/physics/Physics.h"
#include "game/characters/actors/MobCharacter.h"
#include "game/characters/actors/Player.h"
#include "game/characters/movement/GroundWalk.h"
#include "game/characters/movement/PhysicalLayers.h"

namespace drive {

using engine::Key;
using engine::Vector2;

std::set<Key> Fighter::Keys(engine::Scene& scene, const engine::Physics& physics) {
  constexpr float reach = 30;
  constexpr float tooHigh = 45;
  constexpr float step = 24;  // looks so far ahead
  const game::Player* player = game::Player::Current();
  if (!player || player->Dead()) return {};
  Vector2 own = player->Object().Position();

  const game::MobCharacter* prey = nullptr;
  auto distance = [&](const game::MobCharacter* mob) {
    return std::abs(mob->Object().Position().x - own.x);
  };
  for (const auto* mob : scene.FindAll<game::MobCharacter>()) {
    if (!mob->Dead() && (!prey || distance(mob) < distance(prey))) prey = mob;
  }
  Vector2 feet = player->GetButtomPosition();
  auto ground = game::PhysicalLayers::DefaultLayer;
  auto isPit = [&](Vector2 place) {
    return physics.Ray(place + Vector2{0, 10}, {0, -1}, 80, ground).empty();
  };
  // Who jumps over a pit goes through with it, whatever flies past.
  bool facesRight = player->Object().Scale().x > 0;
  auto* walk = dynamic_cast<const game::GroundWalk*>(player->Walk());
  bool inAir = walk && !walk->Grounded() && !walk->InWater();
  if (inAir || isPit(feet)) return {facesRight ? Key::Right : Key::Left};

  // Where nobody is to be seen, further on there may be somebody.
  Vector2 way = prey ? prey->Object().Position() - own : Vector2{reach + step, 0};
  float side = way.x < 0 ? -1.f : 1.f;
  bool near = std::abs(way.x) < reach;
  bool facesIt = (side > 0) == facesRight;
  std::set<Key> keys;
  if (near && std::abs(way.y) < tooHigh) keys.insert(Key::J);
  if (near && facesIt) return keys;

  keys.insert(side < 0 ? Key::Left : Key::Right);
  bool pit = isPit(feet + Vector2{side * step, 0});
  bool wall = !physics.Ray(feet + Vector2{0, 28}, {side, 0}, step, ground).empty();
  if (pit || wall) keys.insert(Key::Space);
  return keys;
}

}  // namespace drive
