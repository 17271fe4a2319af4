#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/object/Component.h"
#include "engine/object/Event.h"
#include "game/characters/Side.h"
#include "game/characters/stats/Stats.h"
#include "game/foundation/Class.h"

namespace engine {
class Animator;
class Collider;
}  // namespace engine

namespace game {

class CharacterAnimator;
class Damageable;
class Effectable;
class EffectsPoints;
class PassiveSkillsHolder;
class Skill;
class SkillCaster;
class Tag;
class Visuals;
enum class EffectPointType : int;
class Walk;

// Makes a scene object a fighter: it has a side, statistics, effects that act on it, and skills
// that it casts. Wakes before everything that listens to it.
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
  game::PassiveSkillsHolder& PassiveSkillsHolder() const { return *passiveSkillsHolder; }
  int Lvl() const { return stats->levels.Lvl(); }
  bool Dead() const { return stats->health.Dead(); }
  bool CanAttack() const;

  // Null for what doesn't move, has no body, can't be hit or has no looks. Content may leave them
  // to be found: on its object, and looks below it.
  game::Walk* Walk() const { return walk.Get(); }
  engine::Collider* Collider() const { return collider.Get(); }
  game::Damageable* Damageable() const { return damageable.Get(); }
  game::Visuals* Visuals() const { return visuals.Get(); }
  game::CharacterAnimator& CharacterAnimator() const { return *characterAnimator; }
  // The middle of its feet.
  engine::Vector2 GetButtomPosition() const;
  // Where an effect shows; its own object when it has no such point.
  engine::SceneObject& GetEffectSpawnPoint(EffectPointType type) const;

  bool HasTag(const Tag& tag) const;
  bool HasTag(std::string_view name) const;

  game::SkillCaster& SkillCaster() const { return *skillCaster; }
  virtual std::vector<Skill*> Skills() const;
  // Uses a skill that doesn't let others be used meanwhile.
  bool Casting() const;
  void InterruptSkills();

  // Whether enemies may choose it as a target.
  bool Reachable() const { return reachable && hidings == 0; }
  void SetReachability(bool canBeReached);
  // For a while. Several may hide it at a time, and each says later that it is over.
  void Hide();
  void StopHiding();

  // Told by the one who is hit: before the hit is resolved, when it has landed, when it killed.
  void AttackSomeone(Character& prey, HitData& hit) { AttackSomeoneEvent(prey, hit); }
  void AttackedSomeone(const HitResult& result) { AttackedSomeoneEvent(result); }
  void KilledSomeone(Character& prey);
  // Hits whatever the collider stands for, if that is an enemy. False when nothing was hit.
  static bool TryDealDamage(engine::Collider& target, const Character& attacker,
                            const HitData& hit);

  // Grows ever fainter, and is gone at the end.
  void Fade();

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
  void Awake() override;
  void Update() override;
  void OnEnable() override;
  void OnDisable() override;
  void OnDestroy() override;

  // Its animations keep pace with its attack and movement speed from now on.
  void ShowSpeeds();

 private:
  void ShowAttackSpeed(float value);
  void ShowMovementSpeed(float value);
  void OnDamageTaken(const HitResult& hit);
  void OnEvade();
  void OnDeath();
  void OnResurrect();

  game::Side side = game::Side::Wild;
  int startingLvl = 1;
  std::vector<engine::Ref<Tag>> tags;
  engine::Ref<engine::Animator> animator;
  // Flashes when it blocks a hit.
  engine::Ref<engine::Animator> blockEffect;
  engine::Ref<game::Visuals> visuals;
  engine::Ref<EffectsPoints> effectsPoints;
  engine::Ref<game::Damageable> damageable;
  engine::Ref<game::Walk> walk;
  engine::Ref<engine::Collider> collider;
  int basePhysicLayer = 0;
  std::string baseSortingLayerName;
  bool reachable = true;
  int hidings = 0;
  std::shared_ptr<game::Stats> stats;
  std::unique_ptr<game::Effectable> effectable;
  std::unique_ptr<game::PassiveSkillsHolder> passiveSkillsHolder;
  std::unique_ptr<game::SkillCaster> skillCaster;
  std::unique_ptr<game::CharacterAnimator> characterAnimator;
  std::vector<KillHandler> killedSomeone;
};

}  // namespace game
