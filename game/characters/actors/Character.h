#pragma once

#include <memory>
#include <vector>

#include "engine/object/Component.h"
#include "engine/object/Event.h"
#include "game/characters/Class.h"
#include "game/characters/Side.h"
#include "game/characters/stats/Stats.h"

namespace game {

class Effectable;

// Makes a scene object a fighter: it has a side, statistics, and effects that act on it. Wakes
// before everything that listens to it.
class Character : public engine::Component {
 public:
  Character();
  ~Character() override;

  game::Side Side() const { return side; }
  void SetSide(game::Side newSide) { side = newSide; }
  virtual game::Class Class() const { return game::Class::None; }

  // From its wake on.
  game::Stats& Stats() const { return *stats; }
  // For what outlives the character.
  std::shared_ptr<game::Stats> SharedStats() const { return stats; }
  game::Effectable& Effectable() const { return *effectable; }
  int Lvl() const { return stats->levels.Lvl(); }
  bool Dead() const { return stats->health.Dead(); }
  bool CanAttack() const;

  // Whether enemies may choose it as a target.
  bool Reachable() const { return reachable; }
  void SetReachability(bool canBeReached);

  // Told by the one who is hit: before the hit is resolved, when it has landed, when it killed.
  void AttackSomeone(Character& prey, HitData& hit) { AttackSomeoneEvent(prey, hit); }
  void AttackedSomeone(const HitResult& result) { AttackedSomeoneEvent(result); }
  void KilledSomeone(Character& prey);

  // These may change the hit.
  engine::Event<Character&, HitData&> AttackSomeoneEvent;
  engine::Event<const HitResult&> AttackedSomeoneEvent;
  engine::Event<Character&, bool> ReachabilityChanged;
  engine::Event<Character&> DestroyedEvent;

  // Each runs by itself: one that fails is logged. The same one may stand there twice.
  using KillHandler = engine::Delegate<Character&>;
  void AddKillHandler(const KillHandler& handler) { killedSomeone.push_back(handler); }
  void RemoveKillHandler(const KillHandler& handler);

  static void Describe(engine::Description<Character>& description);

 protected:
  int WakeOrder() const override { return -100; }
  void Wake() override;
  void Update() override;
  void OnDestroy() override;

 private:
  game::Side side = game::Side::Wild;
  int startingLvl = 1;
  bool reachable = true;
  std::shared_ptr<game::Stats> stats;
  std::unique_ptr<game::Effectable> effectable;
  std::vector<KillHandler> killedSomeone;
};

}  // namespace game
