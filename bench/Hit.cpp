// Measures what it costs to resolve a hit with all its steps, and counts its memory allocations.
#include <cstdlib>
#include <filesystem>
#include <new>

#include "bench/Ratio.h"
#include "engine/device/KeyValueStore.h"
#include "engine/time/World.h"
#include "game/characters/CharacterFiles.h"
#include "game/characters/actors/Character.h"
#include "game/characters/stats/Formulas.h"
#include "game/characters/stats/StatName.h"
#include "game/core/GlobalEvents.h"
#include "game/effects/kinds/CommonBehaviours.h"
#include "game/effects/status/Effectable.h"
#include "game/foundation/FrameHelpers.h"
#include "game/items/ItemFiles.h"
#include "game/presentation/PresentationFiles.h"

namespace {

// Counts from the start of the program, so only the difference between two readings is meaningful.
long allocations = 0;

// Does almost nothing when it is called, so the time measured is that of raising the events and
// not of handling them.
struct Listener : engine::Tracked {
  long heard = 0;
  void Hear() { ++heard; }
};

struct FlatExp : game::LevelExpFormula {
  float Evaluate(int) const override { return 100; }
};

}  // namespace

// Replaces the global operator for the whole program. The standard array form calls this one too,
// so containers and shared pointers are counted as well.
void* operator new(std::size_t size) {
  ++allocations;
  if (void* memory = std::malloc(size)) return memory;
  throw std::bad_alloc();
}
// Memory from the operator above comes from malloc, so it has to go back through free. Both forms
// of delete are replaced, because the compiler may choose the one with a size.
void operator delete(void* memory) noexcept { std::free(memory); }
void operator delete(void* memory, std::size_t) noexcept { std::free(memory); }

int main() {
  using namespace game;
  using enum ModifierType;

  engine::World world;
  world.Add<engine::KeyValueStore>(std::filesystem::temp_directory_path() / "quillmor_hit");
  LevelStatIncreasementFormula levelStat;
  FlatExp levelExp;
  ItemFiles items;
  items.Initialize();
  CharacterFiles files;
  // The formulas have to be set before Initialize is called on the files.
  files.LevelStatFormula = &levelStat;
  files.levelExpFormula = &levelExp;
  files.Initialize();
  PresentationFiles shown;
  shown.Initialize();
  world.scene.Create("end of frame").Add<WaitTillNextFrame>();
  auto& attacker = world.scene.Create("attacker").Add<Character>();
  auto& defender = world.scene.Create("defender").Add<Character>();
  for (Character* fighter : {&attacker, &defender}) {
    Stats& stats = fighter->Stats();
    // So much health can't be used up, however often the hits below are repeated. The other values
    // give the defence, block, critical and life steal steps something to work with.
    stats.AddModifier(StatName::Health, 1e30f, Flat);
    stats.AddModifier(StatName::EnergyShield, 1e6f, Flat);
    stats.AddModifier(StatName::Defense, 50, Flat);
    stats.AddModifier(StatName::BlockRate, 50, Flat);
    stats.AddModifier(StatName::CriticalRate, 50, Flat);
    stats.AddModifier(StatName::LifeSteal, 5, Flat);
  }
  Listener listener;
  Health& health = defender.Stats().health;
  // One listener is added to nine events, so that none of them is raised without a receiver.
  attacker.AttackSomeoneEvent.Add(&listener, &Listener::Hear);
  attacker.AttackedSomeoneEvent.Add(&listener, &Listener::Hear);
  health.AdditionalDamageIncrease.Add(&listener, &Listener::Hear);
  health.AdditionalDamageDecrease.Add(&listener, &Listener::Hear);
  health.AdditionalHitDataDecrease.Add(&listener, &Listener::Hear);
  health.EvadeEvent.Add(&listener, &Listener::Hear);
  health.DamageTakenEvent.Add(&listener, &Listener::Hear);
  health.DynamicValueChanged.Add(&listener, &Listener::Hear);
  GlobalEvents::DamageDealtEvent.Add(&listener, &Listener::Hear);

  HitData plain(10, DamageType::Physic, &attacker);
  HitData full = plain;
  // This is a function and not a list: each call creates two new effects, so their creation is
  // part of the cost of a hit that asks for them.
  full.effects = [] {
    std::vector<std::shared_ptr<Effect>> effects;
    for (int i = 0; i < 2; ++i) {
      auto effect = std::make_shared<Effect>();
      effect->AddBehaviour(std::make_unique<StatChange>(StatName::Defense, 1.0f, Flat, false));
      effects.push_back(effect);
    }
    return effects;
  };

  // One hit goes ahead of the count, so that memory needed only for the first hit isn't included.
  health.TakeDamage(plain);
  long before = allocations;
  for (int i = 0; i < 1000; ++i) health.TakeDamage(plain);
  std::printf("memory allocations in 1,000 hits without effects: %ld\n", allocations - before);

  // The common divisor of both ratios: a plain loss of 1 health, without a HitData or an attacker.
  // No frame of the world runs in between, so only the calls themselves are timed.
  double subtract = bench::Seconds([&health] { health.ChangeHealth(-1, nullptr); });
  double hit = bench::Seconds([&] { health.TakeDamage(plain); });
  double withEffects = bench::Seconds([&] { health.TakeDamage(full); });
  bench::PrintRatio("a hit with all steps and a listener for each event : losing health", hit,
                    subtract, 60);
  // Both ratios have the same divisor, so their difference is what the two effects add.
  bench::PrintRatio("the same with two effects : losing health", withEffects, subtract, 200);
  return bench::result;
}
