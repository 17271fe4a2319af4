// Tests which obstacles stop the different kinds of projectiles.
#include "game/characters/damage/IDamageable.h"
#include "game/characters/damage/Projectile.h"
#include "game/skills/objects/CompositeProjectile.h"
#include "game/skills/objects/ManualScatterProjectile.h"
#include "tests/game/skills/CasterTest.h"

namespace game {
namespace {

// An obstacle that counts how often it is hit. While "evades" is set, the hits do no damage.
class Target : public engine::Component, public IDamageable {
 public:
  game::Side Side() const override { return side; }
  bool TakeDamage(const HitData&) override {
    ++hits;
    return !evades;
  }
  bool IsAlive() const override { return true; }
  engine::Event<Character*>& DeathEvent() override { return death; }
  engine::Vector2 Position() const override { return Object().Position(); }

  game::Side side = game::Side::Wild;
  bool evades = false;
  int hits = 0;

 private:
  engine::Event<Character*> death;
};

struct Obstacle {
  const char* name;
  PhysicalLayer layer = PhysicalLayer::Ground;
  bool isTrigger = false;
  bool isOneWay = false;
  std::optional<Side> side = {};  // empty if the obstacle can't be damaged
  bool evades = false;
  // Whether an arrow and a knife fly on behind the obstacle. Both can pierce one enemy.
  bool isPierced = false;
  // Whether a thrown bottle flies on without touching the obstacle.
  bool isIgnored = false;
  // How often the arrow hits the obstacle. The knife must hit it as often.
  int hits = 0;
};

const Obstacle obstacles[] = {
    {.name = "ground"},
    {.name = "platform_from_below", .isOneWay = true, .isPierced = true, .isIgnored = true},
    {.name = "trigger_zone", .isTrigger = true, .isPierced = true, .isIgnored = true},
    {.name = "friend",
     .layer = PhysicalLayer::Hittable,
     .side = Side::Ruvira,
     .isPierced = true,
     .isIgnored = true},
    {.name = "enemy",
     .layer = PhysicalLayer::Hittable,
     .side = Side::Wild,
     .isPierced = true,
     .hits = 1},
    {.name = "barricade", .side = Side::Wild, .hits = 1},
    {.name = "barricade_that_evades", .side = Side::Wild, .evades = true, .hits = 1},
    {.name = "damageable_trigger",
     .isTrigger = true,
     .side = Side::Wild,
     .isPierced = true,
     .hits = 1}};

class Projectiles : public CasterTest, public testing::WithParamInterface<Obstacle> {
 protected:
  Projectiles() {
    world.Make<Pooler>("pool");
    auto& object = world.scene.Create(GetParam().name);
    object.SetLayer(static_cast<int>(GetParam().layer));
    object.SetPosition({0, 60});
    object.Add<engine::BoxCollider>([](auto& box) {
      box.SetSize({200, 10});
      box.SetTrigger(GetParam().isTrigger);
      box.SetOneWay(GetParam().isOneWay);
    });
    if (!GetParam().side) return;
    target = &object.Add<Target>();
    target->side = *GetParam().side;
    target->evades = GetParam().evades;
  }

  int TakeHits() { return target ? std::exchange(target->hits, 0) : 0; }

  Character& shooter = MakeFighter({-500, 0}, Side::Ruvira);
  const HitData hit{10, DamageType::Physic, &shooter};
  Target* target = nullptr;
};

INSTANTIATE_TEST_SUITE_P(At, Projectiles, testing::ValuesIn(obstacles),
                         [](const auto& each) { return std::string(each.param.name); });

// An arrow, a knife and a bottle fly straight up at the obstacle.
TEST_P(Projectiles, AgreeOnWhatStopsThem) {
  constexpr engine::Vector2 start{0, 0};
  constexpr engine::Vector2 velocity{0, 300};

  auto& arrow = Pooler::GetObject(engine::TemplateOf<Projectile>(&MakeTemplate(arrowText)));
  arrow.SetDamageable().SetPiercing(1).Spawn(hit, start, velocity, 1.0f);
  world.Run(0.5);
  EXPECT_EQ(arrow.InUse(), GetParam().isPierced);
  EXPECT_EQ(TakeHits(), GetParam().hits);

  auto& knife = PoolerV3::GetObject(engine::TemplateOf<CompositeProjectile>(&MakeTemplate(
      R"({'active': false, 'layer': 10, 'components': {
      'CircleCollider': {'radius': 3, 'trigger': true}, 'Body': {'kind': 'Kinematic'},
      'CompositeProjectile': {'collider': '.', 'body': '.'},
      'DealDamage': {}, 'Piercing': {'times': 1}}})")));
  knife.Spawn(hit, start, velocity, 1.0f);
  world.Run(0.5);
  EXPECT_EQ(!knife.Released(), GetParam().isPierced);
  EXPECT_EQ(TakeHits(), GetParam().hits);

  auto& bottle = PoolerV3::GetObject(engine::TemplateOf<ManualScatterProjectile>(&MakeTemplate(
      R"({'active': false, 'layer': 10, 'components': {
      'CircleCollider': {'radius': 3, 'trigger': true}, 'Body': {},
      'ManualScatterProjectile': {'body': '.'}}})")));
  int touches = 0;
  bottle.Spawn(start, {0, 150}, 50, 1, Side::Ruvira,
               [&touches](engine::Collider&, engine::Vector2) { ++touches; });
  world.Run(0.3);
  EXPECT_GT(bottle.Object().Position().y, 70);
  EXPECT_EQ(touches == 0, GetParam().isIgnored);
}

}  // namespace
}  // namespace game
