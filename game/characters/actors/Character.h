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

// Turns a scene object into a character: gives it a side, stats, active effects, and skills that it
// casts. Awake runs before the Awake of components that listen to the character's events.
class Character : public engine::Component {
 public:
  Character();
  ~Character() override;

  game::Side Side() const { return side; }
  void SetSide(game::Side newSide) { side = newSide; }
  virtual game::Class Class() const { return game::Class::None; }

  // Don't call these before Awake, which creates what they return.
  game::Stats& Stats() const { return *stats; }
  // The same stats as Stats(). For objects that may outlive the character and still need them.
  std::shared_ptr<game::Stats> SharedStats() const { return stats; }
  game::Effectable& Effectable() const { return *effectable; }
  game::PassiveSkillsHolder& PassiveSkillsHolder() const { return *passiveSkillsHolder; }
  int Lvl() const { return stats->levels.Lvl(); }
  bool Dead() const { return stats->health.Dead(); }
  bool CanAttack() const;

  // Each of these is null if the character has no such component. If the JSON doesn't name the
  // component, Awake looks for it on the character's object. For Visuals, Awake also looks on the
  // objects below.
  game::Walk* Walk() const { return walk.Get(); }
  engine::Collider* Collider() const { return collider.Get(); }
  game::Damageable* Damageable() const { return damageable.Get(); }
  game::Visuals* Visuals() const { return visuals.Get(); }
  game::CharacterAnimator& CharacterAnimator() const { return *characterAnimator; }
  // The position of the character's feet. Only for characters with a collider.
  engine::Vector2 GetButtomPosition() const;
  // The object at which to show an effect. This is the character's own object if the JSON sets no
  // points for effects.
  engine::SceneObject& GetEffectSpawnPoint(EffectPointType type) const;

  bool HasTag(const Tag& tag) const;
  bool HasTag(std::string_view name) const;

  game::SkillCaster& SkillCaster() const { return *skillCaster; }
  virtual std::vector<Skill*> Skills() const;
  // Whether the character is casting a skill that blocks its other skills.
  bool Casting() const;
  void InterruptSkills();

  // Whether the AI of enemies may choose this character as a target.
  bool Reachable() const { return reachable && !Hidden(); }
  void SetReachability(bool canBeReached);
  // Hide makes the character unreachable until StopHiding is called. Several effects may hide it at
  // the same time: it becomes reachable again when each has called StopHiding.
  void Hide();
  void StopHiding();
  bool Hidden() const { return hideCount > 0; }

  // The victim of an attack calls these on the attacker: AttackSomeone before the hit is resolved,
  // AttackedSomeone when it has landed, KilledSomeone when it has killed the victim.
  void AttackSomeone(Character& prey, HitData& hit) { AttackSomeoneEvent(prey, hit); }
  void AttackedSomeone(const HitResult& result) { AttackedSomeoneEvent(result); }
  void KilledSomeone(Character& prey);
  // Hits the IDamageable on the collider's object if that is an enemy of the attacker. Returns
  // whether the hit landed.
  static bool TryDealDamage(engine::Collider& target, const Character& attacker,
                            const HitData& hit);

  // Fades the character out and then destroys its object.
  void Fade();

  // Raised before a hit of this character is resolved. Listeners may change the hit.
  engine::Event<Character&, HitData&> AttackSomeoneEvent;
  engine::Event<const HitResult&> AttackedSomeoneEvent;
  engine::Event<Character&, bool> ReachabilityChanged;
  engine::Event<Character&> DestroyedEvent;

  // Handlers that are called when this character has killed another. An exception in one is logged,
  // and the others still run. The same handler can be added several times.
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

  // From now on, the speed of the animations follows the character's attack speed and movement
  // speed.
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
  // Plays a flash when the character blocks a hit.
  engine::Ref<engine::Animator> blockEffect;
  engine::Ref<game::Visuals> visuals;
  engine::Ref<EffectsPoints> effectsPoints;
  engine::Ref<game::Damageable> damageable;
  engine::Ref<game::Walk> walk;
  engine::Ref<engine::Collider> collider;
  int basePhysicLayer = 0;
  std::string baseSortingLayerName;
  bool reachable = true;
  int hideCount = 0;
  std::shared_ptr<game::Stats> stats;
  std::unique_ptr<game::Effectable> effectable;
  std::unique_ptr<game::PassiveSkillsHolder> passiveSkillsHolder;
  std::unique_ptr<game::SkillCaster> skillCaster;
  std::unique_ptr<game::CharacterAnimator> characterAnimator;
  std::vector<KillHandler> killedSomeone;
};

}  // namespace game
