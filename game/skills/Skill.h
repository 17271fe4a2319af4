#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/content/Enum.h"
#include "engine/content/Template.h"
#include "engine/object/Component.h"
#include "engine/object/Geometry.h"
#include "engine/object/Ref.h"
#include "engine/time/Routine.h"
#include "game/characters/damage/DamageType.h"
#include "game/foundation/Rarity.h"
#include "game/skills/IActiveSkill.h"
#include "game/skills/bases/BodyOverride.h"
#include "game/skills/bases/RankProgression.h"
#include "game/skills/bases/SkillCallbackReceiver.h"
#include "game/skills/bases/SkillLimiter.h"
#include "game/skills/bases/SkillStat.h"

namespace game {

class Character;
class CharacterAnimator;
class Effect;
class SkillBaseId;
class Stats;
class Walk;
class ZoneMarker;

// Why a skill can't be used now. If it can be used, the reason is None. The reason is also None
// while Skill::Blocked prevents its use.
ENGINE_ENUM(SkillUnavailabilityReason, int, None, InCooldown, InUse, NoMana, NoRage, Other);

// Something that a character can do: strike, shoot, dash. The skill's object is a child of the
// character's object, and the character is the skill's owner. The owner's SkillCaster runs each
// cast: a start, the action, an end. Then the cast uses up a charge, which comes back after the
// cooldown.
//
// A subclass overrides the steps that it needs. Changes to the owner's body go through
// OverrideBody, which undoes them by itself. All other changes must be undone in the matching step:
// those of OnBeforeAction in OnAfterAction, those of OnBeforeCast in OnAfterCast. These run even if
// the skill is interrupted or switched off. docs/skills.md shows how to make a skill.
class Skill : public engine::Component, public IActiveSkill {
 public:
  Skill();
  ~Skill() override;

  // The owner calls this once. Without withRank the skill keeps the rank that is set in the JSON.
  void Initialize(Character& newOwner);
  void Initialize(Character& newOwner, int withRank);
  bool Initialized() const { return bool(owner); }

  engine::Ref<game::SkillBaseId> SkillBaseId() const { return skillBaseId; }
  const std::string& Id() const;
  const std::string& SkillName() const;
  engine::Ref<engine::Sprite> Icon() const override;

  Character& Owner() const { return *owner; }
  game::Stats& CharacterStats() const;
  CharacterAnimator& Animator() const;
  game::Walk& Walk() const;
  // The animator trigger that a cast sets when it begins.
  const std::string& AnimatorTriggerName() const { return animatorTriggerName; }
  // DirX() is positive when the owner faces right, and negative when it faces left. Dir() is the
  // scale for other objects that must face the same way. It can also be used as a diagonal
  // direction, forward and up.
  float DirX() const;
  engine::Vector2 Dir() const { return {DirX(), 1}; }

  // Ranks begin at 1. A skill of rank 0 or less isn't learned.
  int Rank() const override { return rank; }
  virtual int MaxRank() const { return maxRank; }
  virtual bool Learned() const { return rank > 0; }
  bool CanBeUpgraded() const { return rank < maxRank; }
  void SetRank(int newRank);
  void IncreaseRank() { SetRank(rank + 1); }
  Rarity RankRarity() const { return GetRankRatity(rank); }
  int GetNextRankPrice() const { return GetRankPrice(rank + 1); }
  int GetPriceForAllRanks() const;

  // Durations in seconds. They depend on the owner's attack speed and cooldown reduction.
  float CastDuration() const;
  float CastEndDuration() const { return ScaleCast(BaseCastEndDuration()); }
  float CooldownDuration() const;
  float CurrentCooldownDuration() const { return CooldownDuration() * cooldownLeftCoef; }
  bool HasCooldown() const { return CooldownDuration() > 0; }
  bool Recharging() const { return currentCharges <= 0; }
  virtual float BaseAttackSpeed() const { return 1; }
  virtual float BaseCastDuration() const = 0;
  virtual float BaseCastEndDuration() const = 0;
  virtual float BaseCooldownDuration() const = 0;

  int ManaCost() const { return manaCost; }
  void SetBaseManaCost(int cost);
  void UpdateManaCost();

  int CurrentCharges() const { return currentCharges; }
  int MaxCharges() const { return maxCharges; }
  void AddCharge() { SetCurrentCharges(currentCharges + 1); }
  void RemoveCharge() { SetCurrentCharges(currentCharges - 1); }
  void SetCurrentCharges(int charges);
  void SetMaxCharges(int charges);
  // The share of the cooldown that is left, from 1 down to 0.
  float CooldownLeftCoef() const { return cooldownLeftCoef; }
  void DecreaseCooldownPer(float percent);
  void ResetCooldown() { cooldownLeftCoef = 0; }

  virtual bool CanBeUsed(SkillUnavailabilityReason& reason) const;
  // True from the beginning of a cast until it ends or is interrupted. Already false in
  // OnAfterCast.
  bool InUse() const { return progress && !progress->IsOver() && !progress->interrupted; }
  bool Interrupted() const;
  virtual bool Interruptable() const { return interruptable.value_or(blockOtherSkills); }
  bool BlockOtherSkills() const { return blockOtherSkills; }
  bool WaitsForOthers() const { return Contains(limiterTypes, SkillLimiterType::OtherSkillsInUse); }
  // Whether this is a basic attack: a skill without a cooldown, which can be repeated without a
  // pause.
  bool IsBasicAttack() const { return !HasCooldown() && WaitsForOthers(); }
  // While true, the skill can't be used. A summoning skill sets this while its owner already has as
  // many summoned creatures as are allowed.
  bool Blocked = false;

  // Runs one cast from beginning to end. Only the SkillCaster calls this.
  engine::Routine Cast();
  // An interrupted cast ends only when its routine runs again, usually in the next frame. This
  // function ends the cast at once. Call it before the next cast, so that the interrupted cast has
  // already used up its charge.
  void FinishInterruptedCast();
  // If the skill can be interrupted, interrupts the current cast. The cast ends when its routine
  // runs again, usually in the next frame.
  virtual void TryInterrupt();
  // Called when the player releases the skill's button.
  virtual void OnStop() {}

  virtual std::string GetDescription() const { return GetDefaultDescription(); }
  // The text that tells the player what this rank improves. It is the translated text for this rank
  // if there is one, otherwise it is made from the table of Ranks(). Empty if the rank improves
  // nothing and only leads to the next one.
  virtual std::string GetRankText(int ofRank) const;
  // Like GetRankText, but never empty: a rank that improves nothing gets a text, too.
  std::string DescribeRank(int ofRank) const;

  // Values of this skill that passive skills can change.
  game::SkillStats Stats;

  engine::Event<int> SetManaCostEvent;
  engine::Event<bool> InUseChangedEvent;
  engine::Event<bool> CastEvent;
  engine::Event<bool> ActionEvent;
  // Raised in each frame of a cooldown, and when all charges are refilled at once. Passes the
  // duration of the whole cooldown and the time that is left, both in seconds.
  engine::Event<float, float> CooldownDropped;
  engine::Event<int, int> ChargesChanged;  // passes the current and the maximum number

  static void Describe(engine::Description<Skill>& d);

 protected:
  void Update() override;
  void OnDisable() override;
  void OnDestroy() override { Abandon(); }

  virtual void OnInitialized() {}
  // The table of values that change with the rank.
  virtual RankProgression Ranks() { return {}; }
  // Called after the ranks have been applied, for changes that don't fit into the table.
  virtual void OnRankChanged() {}
  virtual void OnUpdate() {}  // each frame

  // The steps of a cast, in their order. OnInterrupted can come at any time.
  virtual void OnBeforeCast() {}
  virtual void WhileCast() {}  // each frame, except during the action
  virtual void OnBeforeAction() {}
  virtual void OnAction() {}
  virtual engine::Routine OnLongAction() { return {}; }
  virtual void OnAfterAction() {}
  virtual void OnAfterCast() {}
  virtual void OnBeforeCooldown() {}
  virtual void OnInterrupted() {}

  // Changes the owner's body for a while. Changes made in OnBeforeCast or WhileCast are undone at
  // the end of the cast; those made in OnBeforeAction or during the action, at the end of the
  // action.
  BodyOverride& OverrideBody();
  // Moves the owner forward by this distance within this time. Ends early when the owner can't
  // move, for example when stunned. If keepsVerticalSpeed is false, the owner neither rises nor
  // falls meanwhile.
  engine::Routine Carry(float distance, float seconds, bool keepsVerticalSpeed);
  // Whether the owner was invisible when the current cast began. A skill that has a stronger effect
  // in this case should call EndInvisibility in OnAfterCast.
  bool CastInvisible() const { return castInvisible; }
  // Applies an effect to the owner, and waits until the effect is over.
  engine::Routine LastAsLongAs(std::shared_ptr<Effect> effect);
  // Warns of the area that the skill will hit: shows a marker there until the action is over. Does
  // nothing if the skill has no markerTemplate. With a parent, the marker moves along with it.
  void Mark(const engine::Rect& area, engine::SceneObject* parent = nullptr);
  // For an area that moves forward with the caster: marks everything that the area will cover on
  // its way.
  void MarkWay(const engine::Rect& area, float distance);

  // Adapts a duration to the owner's attack speed, unless castEffectedByStats is false.
  float ScaleCast(float duration) const;

  // Parts of the skill's description; see SkillTexts.h for more.
  float GetDamage(DamageType type) const;
  std::string GetDamageString(float multiplier, DamageType type) const;
  std::string GetMinMaxDamageString(float multiplier, DamageType type) const;
  std::string GetDefaultDescription() const;
  std::string GetAllRanksString() const;
  const RankProgression& RankSteps() const { return rankSteps; }

  // The duration of the action and that of the whole cast, as the description shows them.
  virtual float ActionDuration() const { return 0; }
  virtual float WholeDuration() const {
    return CastDuration() + ActionDuration() + CastEndDuration();
  }

  bool castEffectedByStats = true;
  bool cooldownEffectedByStats = true;
  std::string animatorTriggerName;  // set on the animator when a cast begins
  CachedInt baseManaCost = 0;
  CachedInt charges = 1;

 private:
  // How far a cast has come. Each cast has its own Progress, so that an interrupted one can't go on
  // as part of the next.
  struct Progress {
    enum class Stage { Starting, Acting, Ending, Over };
    Stage stage = Stage::Starting;
    bool interrupted = false;
    bool IsOver() const { return stage == Stage::Over; }
  };

  engine::Routine RunCast(std::shared_ptr<Progress> cast);
  engine::Routine HandleCast(float duration, std::shared_ptr<Progress> cast);
  engine::Routine HandleLongAction(std::shared_ptr<Progress> cast);
  void FinishAction(Progress& cast);
  void FinishCast(Progress& cast);
  // Ends a cast at once by running its remaining steps. The cast's routine then does nothing more.
  void Finish(Progress& cast);
  // Ends the current cast when the skill is switched off or destroyed, and undoes the cast's
  // changes. Raises neither ActionEvent nor CastEvent, and uses up no charge.
  void Abandon();
  void Call(SkillEventType step);
  void RemoveMarkers();

  void Recharge();

  engine::Ref<game::SkillBaseId> skillBaseId;
  SkillLimiterType limiterTypes = allLimiters;
  bool blockOtherSkills = true;
  // Whether TryInterrupt works. If not set, it works for skills that block others.
  std::optional<bool> interruptable;
  float slowsOwnerBy = 0;  // in percent; only if the cast begins on the ground
  // The shortest time in seconds from the beginning of a cast to its action. It gives characters
  // who see the marker time to leave it, no matter how fast the owner attacks.
  float leastCastDuration = 0;
  int rank = 1;
  int maxRank = 6;
  RankProgression rankSteps;
  engine::TemplateOf<ZoneMarker> markerTemplate;

  engine::Ref<Character> owner;
  SkillLimiters ownLimiters;
  std::vector<engine::Ref<ISkillLimiter>> addedLimiters;
  std::vector<engine::Ref<SkillCallbackReceiver>> callbackReceivers;
  int manaCost = 0;
  float cooldownLeftCoef = 1;
  int currentCharges = 1;
  int maxCharges = 1;
  bool castInvisible = false;
  std::shared_ptr<Progress> progress;
  BodyOverride duringCast;
  BodyOverride duringAction;
  std::vector<engine::Ref<ZoneMarker>> markers;
};

}  // namespace game
