// What a fight costs beside its physics: monsters that think, walk and strike, under a rain of
// arrows. Nothing is drawn.
#include <nlohmann/json.hpp>

#include "bench/Ratio.h"
#include "engine/content/Assets.h"
#include "engine/content/Template.h"
#include "engine/device/SettingsStore.h"
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/physics/PhysicsLayers.h"
#include "engine/physics/PhysicsMaterial.h"
#include "engine/time/World.h"
#include "game/characters/actors/MobCharacter.h"
#include "game/characters/damage/Projectile.h"
#include "game/characters/movement/PhysicalLayers.h"
#include "game/characters/stats/Formulas.h"
#include "game/core/Files.h"
#include "game/foundation/FrameHelpers.h"
#include "game/foundation/Pools.h"
#include "game/items/ItemFiles.h"

namespace {

using namespace game;

constexpr float width = 3200;

constexpr const char* monster = R"({"layer": 8,
  "components": {
    "MobCharacter": {"attackManager": "Mind", "targetSeeker": "Mind", "randomBuff": "Disallow",
                     "statsTemplate": {"health": 1e12, "damage": 1, "movementSpeed": 70}},
    "Damageable": {}, "CapsuleCollider": {"size": [14, 38]},
    "Body": {"gravityScale": 40, "drag": 1, "walks": true, "canSleep": false},
    "AutomaticGroundChecker": {}, "GroundWalk": {"moveInput": "Mind"}},
  "children": [
    {"name": "Strike", "layer": 11, "components": {
      "OverlapBoxTrigger": {"offset": [20, 0], "size": [34, 38]},
      "MeleeStrike": {"overlapTrigger": ".", "baseCastDuration": 0.2, "baseCastEndDuration": 0.5},
      "BoxCollider": {"offset": [16, 0], "size": [26, 30], "trigger": true},
      "MeleeEfficiencyChecker": {"skill": "."}}},
    {"name": "Mind", "components": {
      "EnemyTargetSeeker": {"owner": ".."},
      "EnemyAttackManager": {"efficiencyCheckers": ["../Strike"]},
      "GroundMobInput": {"owner": "..", "targetSeeker": "."}}}]})";

constexpr const char* arrow = R"({"layer": 10, "components": {
    "BoxCollider": {"size": [12, 3], "trigger": true}, "Body": {"kind": "Kinematic"},
    "Projectile": {"collider": ".", "body": "."}}})";

constexpr const char* bareBody = R"({"layer": 8,
  "components": {
    "CapsuleCollider": {"size": [14, 38]},
    "Body": {"gravityScale": 40, "drag": 1, "walks": true, "canSleep": false}},
  "children": [{"layer": 11, "components": {
    "BoxCollider": {"offset": [16, 0], "size": [26, 30], "trigger": true}}}]})";

constexpr const char* bareArrow = R"({"layer": 10, "components": {
    "BoxCollider": {"size": [12, 3], "trigger": true}, "Body": {"kind": "Kinematic"}}})";

class Battle {
 public:
  Battle() {
    auto& assets = world.Add<engine::Assets>(std::vector<std::filesystem::path>{"content"});
    world.Add<engine::Physics>().SetLayers(*assets.Get<engine::PhysicsLayers>("physics/layers"));
    world.Add<engine::SettingsStore>(std::filesystem::temp_directory_path() / "quillmor_fight");
    items.LevelStatFormula = &levelStat;
    items.EnemyHealthFormula = &health;
    items.EnemyDamageFormula = &damage;
    files.itemFiles = &items;
    files.levelExpFormula = &levelExp;
    files.Zero = &zero;
    files.Sticky = &sticky;
    files.Use();
    world.scene.Create("end of frame").Add<WaitTillNextFrame>();
    auto& ground = world.scene.Create("ground");
    ground.SetPosition({width / 2, -50});
    ground.Add<engine::BoxCollider>([](auto& box) { box.SetSize({width * 2, 100}); });
  }

  static engine::Vector2 Place(int i, int count, float y) {
    return {static_cast<float>(i) * width / static_cast<float>(count), y};
  }
  // To and fro through the crowd.
  void TurnArrows() {
    ++frame;
    for (std::size_t i = 0; i < arrows.size(); ++i) {
      bool right = (i + static_cast<std::size_t>(frame) / 50) % 2 == 0;
      arrows[i]->SetVelocity({right ? 300.0f : -300.0f, 0});
    }
  }

  engine::World world;
  std::vector<engine::Body*> arrows;
  int frame = 0;

 private:
  struct FlatExp : LevelExpFormula {
    float Evaluate(int) const override { return 100; }
  };
  LevelStatIncreasementFormula levelStat;
  EnemyHealthForluma health;
  EnemyDamageForluma damage;
  FlatExp levelExp;
  ItemFiles items;
  Files files;
  engine::PhysicsMaterial zero;
  engine::PhysicsMaterial sticky;
};

double Fight(int monsters, int arrows) {
  Battle battle;
  engine::Template monsterTemplate(engine::Json::parse(monster));
  engine::Template arrowTemplate(engine::Json::parse(arrow));
  for (int i = 0; i < monsters; ++i) {
    auto* mob = monsterTemplate.CreateAt(Battle::Place(i, monsters, 20)).Get<MobCharacter>();
    mob->SetSide(i % 2 == 0 ? Side::Wild : Side::Orion);
  }
  for (int i = 0; i < arrows; ++i) {
    auto* flying = arrowTemplate.Create().Get<Projectile>();
    HitData hit(1, DamageType::Physic, nullptr);
    flying->SetDamageable().SetGhost(true).Spawn(hit, Battle::Place(i, arrows, 25), {300, 0}, 1e9f);
    battle.arrows.push_back(&flying->Body());
  }
  auto frame = [&] {
    battle.TurnArrows();
    battle.world.Frame(0.02);
  };
  for (int i = 0; i < 100; ++i) frame();
  return bench::Seconds(frame);
}

// The same bodies, and the looks for ground that walking needs.
double Bare(int monsters, int arrows) {
  Battle battle;
  engine::Template bodyTemplate(engine::Json::parse(bareBody));
  engine::Template arrowTemplate(engine::Json::parse(bareArrow));
  std::vector<engine::Body*> bodies;
  for (int i = 0; i < monsters; ++i) {
    bodies.push_back(bodyTemplate.CreateAt(Battle::Place(i, monsters, 20)).Get<engine::Body>());
  }
  for (int i = 0; i < arrows; ++i) {
    battle.arrows.push_back(
        arrowTemplate.CreateAt(Battle::Place(i, arrows, 25)).Get<engine::Body>());
  }
  auto& physics = battle.world.Get<engine::Physics>();
  auto frame = [&] {
    battle.TurnArrows();
    for (std::size_t i = 0; i < bodies.size(); ++i) {
      bool right = (i + static_cast<std::size_t>(battle.frame) / 50) % 2 == 0;
      bodies[i]->SetVelocity({right ? 20.0f : -20.0f, bodies[i]->Velocity().y});
      engine::Vector2 feet = bodies[i]->Object().Position() - engine::Vector2{0, 20};
      physics.OverlapBox(feet, {13, 1}, PhysicalLayers::DefaultLayer);
    }
    battle.world.Frame(0.02);
  };
  for (int i = 0; i < 100; ++i) frame();
  return bench::Seconds(frame);
}

}  // namespace

int main() {
  double fight = Fight(200, 300);
  bench::PrintRatio("200 fighting monsters and 300 arrows : their bodies and queries alone", fight,
                    Bare(200, 300), 2.5);
  bench::PrintRatio("400 monsters : 50", Fight(400, 300), Fight(50, 300), 8);
  bench::PrintRatio("the same, their bodies alone", Bare(400, 300), Bare(50, 300), 8);
}
