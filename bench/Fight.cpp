// Measures what a fight costs in addition to its physics: monsters that think, walk and attack,
// while arrows fly through them. Nothing is drawn.
//
// For comparison, the fight is recorded. Then bodies without any code of the game repeat the
// recorded movements, and make the same physics queries.
#include <fstream>
#include <nlohmann/json.hpp>

#include "bench/Ratio.h"
#include "engine/content/Assets.h"
#include "engine/content/Template.h"
#include "engine/device/KeyValueStore.h"
#include "engine/device/Random.h"
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/physics/PhysicsLayers.h"
#include "engine/physics/PhysicsMaterial.h"
#include "engine/time/World.h"
#include "game/characters/CharacterFiles.h"
#include "game/characters/actors/MobCharacter.h"
#include "game/characters/damage/Projectile.h"
#include "game/characters/movement/PhysicalLayers.h"
#include "game/characters/stats/Formulas.h"
#include "game/effects/passives/PassiveSkillAsset.h"
#include "game/effects/passives/PassiveSkillsHolder.h"
#include "game/foundation/FrameHelpers.h"
#include "game/items/ItemFiles.h"
#include "game/presentation/PresentationFiles.h"

namespace {

using namespace game;
using engine::Vector2;

// All battles share this width, so more monsters make a denser crowd and not a larger field: 50 of
// them start 64 units apart, 400 only 8 units.
constexpr float width = 3200;
// Replay divides distances by this step to get velocities, so Fight and Replay must both advance
// the world by it.
constexpr double step = 0.02;

// With a health of 1e12 against a damage of 1, monsters don't run out of health while time is
// measured, so the number of bodies stays the same. Replay::Ask repeats the boxes of Strike,
// Obstacle and Above as plain numbers. If an offset or a size changes here, it must change there
// too.
constexpr const char* monster = R"({"layer": 8,
  "components": {
    "MobCharacter": {"attackManager": "Mind", "targetSeeker": "Mind", "randomBuff": "Disallow",
                     "statsTemplate": {"health": 1e12, "damage": 1, "movementSpeed": 70}},
    "Damageable": {}, "CapsuleCollider": {"size": [14, 38]},
    "Body": {"gravityScale": 40, "drag": 1, "walks": true, "canSleep": false},
    "Waterable": {}, "AutomaticGroundChecker": {}, "GroundWalk": {"moveInput": "Mind"}},
  "children": [
    {"name": "Strike", "layer": 11, "components": {
      "OverlapBoxTrigger": {"offset": [20, 0], "size": [34, 38]},
      "MeleeStrike": {"overlapTrigger": ".", "baseCastDuration": 0.2, "baseCastEndDuration": 0.5},
      "BoxCollider": {"offset": [16, 0], "size": [26, 30], "trigger": true},
      "MeleeEfficiencyChecker": {"skill": "."}}},
    {"name": "Mind", "components": {
      "EnemyTargetSeeker": {"owner": ".."},
      "EnemyAttackManager": {"efficiencyCheckers": ["../Strike"]},
      "GroundMobInput": {"owner": "..", "targetSeeker": ".", "jumpTriggerObstacle": "Obstacle",
                         "jumpTriggerPlayer": "Above"}},
     "children": [
      {"name": "Obstacle", "components": {
        "OverlapBoxTrigger": {"offset": [10, -4], "size": [4, 4], "layers": ["Ground"]}}},
      {"name": "Above", "components": {
        "OverlapBoxTrigger": {"offset": [8, 34], "size": [24, 20]}}}]}]})";

constexpr const char* arrow = R"({"layer": 10, "components": {
    "BoxCollider": {"size": [12, 3], "trigger": true}, "Body": {"kind": "Kinematic"},
    "Projectile": {"collider": ".", "body": "."}}})";

// Ten passive skills that react to hits and to changes of statistics, and two auras.
constexpr const char* gifts[] = {
    R"("IncreasedDamageType", "percent": 20, "damageType": "Physic")",
    R"("SurpriseAttack", "DamageIncreased": 2)",
    R"("IncreasedDamageHealthThreshold")",
    R"("DecreasedDamage", "Percent": 20)",
    R"("Stability")",
    R"("Steadiness")",
    R"("StatsPassive", "modifiers": [{"name": "Defense", "Value": 25}])",
    R"("StatsOnLowHealthPassive", "modifiers": [{"name": "Defense", "Value": 25}])",
    R"("EffectOnAction", "chancePer": 10, "cooldownDuration": 5, "effectBases": ["bench/rage"])",
    R"("EffectOnDamageTaken", "applyChance": 10, "effectBase": "bench/rage")",
    R"("AuraPassive", "auraReference": "bench/fire")",
    R"("AuraPassive", "auraReference": "bench/speed")"};

const std::filesystem::path ownContent =
    std::filesystem::temp_directory_path() / "quillmor_fight_content";

// Must run before a Fight with gifts is built, because Give looks these files up. A key is the
// path below ownContent without the extension: bench/fire stands for bench/fire.json.
void WriteGifts() {
  std::filesystem::create_directories(ownContent / "bench");
  auto write = [](const std::string& name, const std::string& text) {
    // The stream is a temporary object, so the file is closed and complete at the end of this
    // statement.
    std::ofstream(ownContent / "bench" / (name + ".json")) << text;
  };
  write("rage", R"({"$class": "StatusEffectAsset", "kind": "Rage", "duration": 4})");
  for (const char* kind : {"Fire", "Speed"}) {
    // The kind gives both the file name in lower case and the name of the component: "Speed"
    // becomes bench/speed.json with a SpeedAura. The last two gifts refer to these keys.
    write(kind == std::string("Fire") ? "fire" : "speed",
          R"({"components": {"OverlapBoxTrigger": {"size": [120, 80]}, ")" + std::string(kind) +
              R"(Aura": {"overlapTrigger": "."}}})");
  }
  int number = 0;
  for (const char* gift : gifts) {
    // Each gift starts with the name of its class, followed by its fields, so it fits right behind
    // "$class". "Stability" becomes {"$class": "Stability"} inside the asset.
    write("gift" + std::to_string(number++),
          R"({"$class": "PassiveSkillAsset", "name": "Gift", "passiveSkill": {"$class": )" +
              std::string(gift) + "}}");
  }
}

// Removes everything except bodies and colliders from an object template.
engine::Json Bare(const char* text) {
  // A lambda can't call itself by name, so it receives itself as its first argument. The return
  // type has to be written out, because the recursive call comes before it could be deduced.
  auto strip = [](auto& self, engine::Json& object) -> void {
    engine::Json kept = engine::Json::object();
    for (const char* name : {"BoxCollider", "CapsuleCollider", "Body"}) {
      if (object["components"].contains(name)) kept[name] = object["components"][name];
    }
    // Only components are filtered. The objects, their names and their layers stay, so the box of
    // Strike is still a trigger on layer 11.
    object["components"] = kept;
    // If an object has no children, this lookup inserts a null. A loop over null does nothing,
    // which ends the recursion.
    for (auto& child : object["children"]) self(self, child);
  };
  engine::Json object = engine::Json::parse(text);
  strip(strip, object);
  return object;
}

// Fight and Replay both build on this class, so they have the same ground, layers and start-up.
// Their times then differ by the game's code and not by the surroundings. The files keep addresses
// of members of this object, so it must stay where it was constructed.
class Battle {
 public:
  Battle() {
    // Comes before anything can draw a random number, so that each battle starts from the same
    // sequence.
    engine::SeedSharedRandom(1);
    auto& assets =
        world.Add<engine::Assets>(std::vector<std::filesystem::path>{"content", ownContent});
    physics.SetLayers(*assets.Get<engine::PhysicsLayers>("physics/layers"));
    world.Add<engine::KeyValueStore>(std::filesystem::temp_directory_path() / "quillmor_fight");
    // The formulas have to be in place before Initialize is called on the files.
    files.LevelStatFormula = &levelStat;
    files.EnemyHealthFormula = &strength;
    files.EnemyDamageFormula = &strength;
    items.Initialize();
    files.levelExpFormula = &levelExp;
    files.Zero = &zero;
    files.Sticky = &sticky;
    files.Initialize();
    shown.Initialize();
    world.scene.Create("end of frame").Add<WaitTillNextFrame>();
    auto& ground = world.scene.Create("ground");
    // The box is 100 high and its centre is at -50, so the surface is at y = 0. It reaches from x
    // = -1600 to 4800, half a field beyond each end, so that what runs past the edge still has
    // ground below it.
    ground.SetPosition({width / 2, -50});
    ground.Add<engine::BoxCollider>([](auto& box) { box.SetSize({width * 2, 100}); });
  }

  // The position of object number i, when `count` objects are spread evenly over the field.
  static Vector2 Place(int i, int count, float y) {
    // With 200 objects the distance is 16, and the last one is at 3184, one distance short of the
    // full width.
    return {static_cast<float>(i) * width / static_cast<float>(count), y};
  }

  // All bodies that move: first those of the monsters, then those of the arrows.
  std::vector<engine::Body*> bodies;
  engine::World world;
  // Must be declared after world, because its initializer already uses it.
  engine::Physics& physics = world.Add<engine::Physics>();

 private:
  struct FlatExp : LevelExpFormula {
    float Evaluate(int) const override { return 100; }
  };
  LevelStatIncreasementFormula levelStat;
  // Gives monsters the same strength at every level.
  struct SameStrength : Formula<int> {
    float Evaluate(int) const override { return 1; }
  } strength;
  FlatExp levelExp;
  ItemFiles items;
  CharacterFiles files;
  PresentationFiles shown;
  engine::PhysicsMaterial zero;
  engine::PhysicsMaterial sticky;
};

// The positions of all bodies in each frame.
using Recording = std::vector<std::vector<Vector2>>;

class Fight : Battle {
 public:
  Fight(int monsters, int arrows, bool gifted = false)
      : monsterCount(static_cast<std::size_t>(monsters)) {
    for (int i = 0; i < monsters; ++i) {
      auto* mob = monsterTemplate.CreateAt(Place(i, monsters, 20)).Get<MobCharacter>();
      // Neighbours are on different sides, so each monster has an opponent close by.
      mob->SetSide(i % 2 == 0 ? Side::Wild : Side::Orion);
      bodies.push_back(mob->Object().Get<engine::Body>());
      if (gifted) Give(*mob);
    }
    for (int i = 0; i < arrows; ++i) {
      auto* flying = arrowTemplate.Create().Get<Projectile>();
      HitData hit(1, DamageType::Physic, nullptr);
      flying->SetDamageable().SetGhost(true).Spawn(hit, Place(i, arrows, 25), {300, 0}, 1e9f);
      bodies.push_back(&flying->Body());
    }
    // These 200 frames are four seconds of the fight. They let the monsters land and meet before
    // anything is measured or recorded.
    for (int i = 0; i < 200; ++i) Frame();
  }

  void Frame() {
    // Let the arrows fly to and fro through the crowd.
    ++frame;
    for (std::size_t i = monsterCount; i < bodies.size(); ++i) {
      // An arrow turns round every 50 frames, which is one second or 300 units of flight. Arrows
      // with neighbouring numbers fly in opposite directions.
      bool right = (i + frame / 50) % 2 == 0;
      bodies[i]->SetVelocity({right ? 300.0f : -300.0f, 0});
    }
    world.Frame(step);
  }

  void Give(Character& fighter) {
    auto& assets = world.Get<engine::Assets>();
    for (std::size_t i = 0; i < std::size(gifts); ++i) {
      auto asset = assets.Get<PassiveSkillAsset>("bench/gift" + std::to_string(i));
      fighter.PassiveSkillsHolder().Add(asset->GetInstance());
    }
  }

  Recording Record() {
    Recording recording;
    for (int i = 0; i < 400; ++i) {
      auto& places = recording.emplace_back();
      // The positions are stored before the frame runs, so the first entry is the state in which
      // Replay creates its bodies. The order is that of bodies: monsters first, then arrows.
      for (engine::Body* body : bodies) places.push_back(body->Object().Position());
      Frame();
    }
    return recording;
  }

 private:
  engine::Template monsterTemplate{engine::Json::parse(monster)};
  engine::Template arrowTemplate{engine::Json::parse(arrow)};
  std::size_t monsterCount;
  std::size_t frame = 0;
};

// Moves bare bodies along a recorded fight. The recording needs at least two frames, because with
// a single one the index would step below zero.
class Replay : Battle {
 public:
  Replay(Recording fight, int monsters)
      : recording(std::move(fight)), monsterCount(static_cast<std::size_t>(monsters)) {
    const auto& places = recording.front();
    for (std::size_t i = 0; i < places.size(); ++i) {
      engine::Template& made = i < monsterCount ? bodyTemplate : arrowTemplate;
      bodies.push_back(made.CreateAt(places[i]).Get<engine::Body>());
    }
  }

  // Goes through the recording to its end, then back to its beginning, and so on.
  void Frame() {
    // Turning round at the ends keeps successive positions close together. With 400 frames the
    // index runs up to 399, then 398 and down to 0. A jump from the end to the beginning would
    // need enormous velocities.
    if (frame == 0) direction = 1;
    if (frame + 1 == recording.size()) direction = -1;
    // For -1 the cast gives the largest unsigned value, and adding it wraps around to frame - 1.
    frame += static_cast<std::size_t>(direction);
    for (std::size_t i = 0; i < bodies.size(); ++i) {
      // The distance is taken from where the body really is, so deviations don't add up. A body
      // 1.4 units away from its recorded place gets 1.4 / 0.02 = 70 units per second.
      Vector2 way = recording[frame][i] - bodies[i]->Object().Position();
      // Monsters keep their own vertical velocity, so gravity and the contact with the ground
      // still cost what they do in a fight. Arrows stay at their height.
      float up = i < monsterCount ? bodies[i]->Velocity().y : 0;
      bodies[i]->SetVelocity({way.x / static_cast<float>(step), up});
    }
    for (std::size_t i = 0; i < monsterCount; ++i) Ask(i);
    world.Frame(step);
  }

 private:
  // Makes the physics queries of one monster. In each step, monsters check whether they stand on
  // the ground and whether to jump, and from time to time they strike.
  void Ask(std::size_t i) {
    constexpr std::size_t framesBetweenStrikes = 40;
    Vector2 place = bodies[i]->Object().Position();
    // The capsule reaches 19 units below its centre, so this flat box lies just under the feet,
    // from 19.5 to 20.5. The results of all these queries are dropped, as only their cost matters.
    physics.OverlapBox(place - Vector2{0, 20}, {13, 1}, PhysicalLayers::DefaultLayer,
                       engine::Triggers::Skip);
    physics.OverlapBox(place + Vector2{10, -4}, {4, 4}, PhysicalLayers::DefaultLayer,
                       engine::Triggers::Skip);
    physics.OverlapBox(place + Vector2{8, 34}, {24, 20}, PhysicalLayers::AttackLayers);
    // Adding i spreads the strikes over time: of 200 monsters, five strike in each frame instead
    // of all at once every 0.8 seconds.
    if ((frame + i) % framesBetweenStrikes > 0) return;
    physics.OverlapBox(place + Vector2{20, 0}, {34, 38}, PhysicalLayers::AttackLayers);
  }

  engine::Template bodyTemplate{Bare(monster)};
  engine::Template arrowTemplate{Bare(arrow)};
  Recording recording;
  std::size_t monsterCount;
  std::size_t frame = 0;
  int direction = 1;
};

// Both values are seconds for one frame: of the fight itself, and of its replay without the game's
// code.
struct Cost {
  double fight;
  double bare;
};

Cost Measure(int monsters, int arrows) {
  Cost cost{};
  Recording recording;
  {
    Fight fight(monsters, arrows);
    cost.fight = bench::Seconds([&] { fight.Frame(); }, 0.1);
    recording = fight.Record();
  }
  Replay replay(std::move(recording), monsters);
  cost.bare = bench::Seconds([&] { replay.Frame(); }, 0.1);
  return cost;
}

}  // namespace

int main() {
  constexpr int arrows = 300;
  WriteGifts();
  auto measure = [](bool gifted) {
    Fight fight(200, arrows, gifted);
    return bench::Seconds([&] { fight.Frame(); }, 0.1);
  };
  double gifted = measure(true);
  bench::PrintRatio("200 monsters with ten passive skills and two auras each : without", gifted,
                    measure(false), 1.5);
  std::map<int, Cost> costs;
  for (int monsters : {50, 100, 200, 400}) costs[monsters] = Measure(monsters, arrows);
  bench::PrintRatio("200 fighting monsters and 300 arrows : the same bodies and queries alone",
                    costs[200].fight, costs[200].bare, 2.5);
  // The cost must not grow faster than the number of monsters: eight times as many may take at most
  // eight times as long.
  bench::PrintRatio("400 monsters : 50", costs[400].fight, costs[50].fight, 8);
  // Shows how much of the growth comes from physics. If this ratio rises together with the one
  // above, the cause isn't in the game's code alone.
  bench::PrintRatio("400 monsters : 50, their bodies and queries alone", costs[400].bare,
                    costs[50].bare, 8);
  // The map is sorted by the number of monsters, so the row for 50 comes first and shows 1.00 in
  // its last column.
  for (const auto& [monsters, cost] : costs) {
    std::printf("%4d monsters: %5.2f times the bodies alone, %5.2f times the frame of 50\n",
                monsters, cost.fight / cost.bare, cost.fight / costs[50].fight);
  }
  return bench::result;
}
