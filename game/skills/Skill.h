#pragma once

#include <functional>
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
#include "game/characters/damage/HitData.h"
#include "game/foundation/Rarity.h"
#include "game/skills/IActiveSkill.h"
#include "game/skills/bases/RankLadder.h"
#include "game/skills/bases/SkillLimiter.h"
#include "game/skills/bases/SkillStat.h"
#include "game/skills/bases/Takeover.h"

namespace game {

class CharacterAnimator;
class SkillBaseId;
class SkillCallbackReceiver;
class Stats;
class Walk;
class ZoneMarker;

// The steps of a cast at which content can do something.
ENGINE_ENUM(SkillEventType, int, OnBeforeCast, OnBeforeAction, OnAfterAction, OnAfterCast);

// Why a skill can't be used now. None also stands for skills that are blocked.
ENGINE_ENUM(SkillUnavailabilityReason, int, None, InCooldown, InUse, NoMana, NoRage, Other);

// Something that a character can do: strike, shoot, dash. It sits on an object of its own below the
// character. The character's SkillCaster runs its cast: a start, the action, an end; then a charge
// is used up, which comes back after the cooldown.
//
// A concrete skill overrides the steps that it needs. What it does to its owner's body goes through
// TakeOver, which gives it back by itself. Whatever else it changes in a step before the action or
// cast, it takes back in the one after it: those always run, also when the skill is interrupted or
// switched off. docs/skills.md leads through making one.
class Skill : public engine::Component, public IActiveSkill {
 public:
  Skill();
  ~Skill() override;

  // By the owner, once. Without a rank it keeps the authored one.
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
  // Of the animation that begins a cast.
  const std::string& AnimatorTriggerName() const { return animatorTriggerName; }
  // The facing: positive to the right. Together with 1 upwards it is a direction.
  float DirX() const;
  engine::Vector2 Dir() const { return {DirX(), 1}; }

  // Ranks. 0 and below are not learned.
  int Rank() const override { return rank; }
  virtual int MaxRank() const { return maxRank; }
  virtual bool Learned() const { return rank > 0; }
  bool CanBeUpgraded() const { return rank < maxRank; }
  void SetRank(int newRank);
  void IncreaseRank() { SetRank(rank + 1); }
  Rarity RankRarity() const { return GetRankRatity(rank); }
  static Rarity GetRankRatity(int rank);
  // In skill points.
  static int GetRankPrice(int rank);
  int GetNextRankPrice() const { return GetRankPrice(rank + 1); }
  int GetPriceForAllRanks() const;

  // In seconds, with the owner's attack and recharge speed.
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
  // How much of the cooldown is left, from 1 down to 0.
  float CooldownLeftCoef() const { return cooldownLeftCoef; }
  void DecreaseCooldownPer(float percent);
  void ResetCooldown() { cooldownLeftCoef = 0; }

  virtual bool CanBeUsed(SkillUnavailabilityReason& reason) const;
  // Until its last step begins, or somebody interrupts it.
  bool InUse() const { return progress && !progress->IsOver() && !progress->interrupted; }
  bool Interrupted() const;
  virtual bool Interruptable() const { return interruptable.value_or(blockOtherSkills); }
  bool BlockOtherSkills() const { return blockOtherSkills; }
  bool WaitsForOthers() const { return Contains(limiterTypes, SkillLimiterType::OtherSkillsInUse); }
  // A plain attack, which one strikes again and again.
  bool IsBlow() const { return !HasCooldown() && WaitsForOthers(); }
  // While set, the skill can't be used: a summoner has all the creatures that it may have.
  bool Blocked = false;

  // One cast from beginning to end, for the SkillCaster.
  engine::Routine Cast();
  // Whoever wants it cast again calls this first: an interrupted cast may still wait for its next
  // step, and has to take its charge before the next one counts them.
  void Settle();
  // Ends the cast at its next step, if the skill lets itself be interrupted.
  virtual void TryInterrupt();
  // The player has let go of the skill's button.
  virtual void OnStop() {}

  virtual std::string GetDescription() const { return GetDefaultDescription(); }
  // What a rank brings: the text that content has for it, or what the ladder says. Empty when it
  // only leads on to the next.
  virtual std::string GetRankText(int ofRank) const;
  // The same for the player, who is told that a rank leads on, too.
  std::string DescribeRank(int ofRank) const;

  // Values that passive skills change from outside.
  game::SkillStats Stats;

  engine::Event<int> SetManaCostEvent;
  engine::Event<bool> InUseChangedEvent;
  engine::Event<bool> CastEvent;
  engine::Event<bool> ActionEvent;
  engine::Event<float, float> CooldownDropped;  // the whole cooldown, and what is left of it
  engine::Event<int, int> ChargesChanged;       // present, most

  static void Describe(engine::Description<Skill>& d);

 protected:
  void Update() override;
  void OnDisable() override;
  void OnDestroy() override { Abandon(); }

  virtual void OnInitialized() {}
  // What grows with the rank.
  virtual RankLadder Ranks() { return {}; }
  // After that, for what no table can say.
  virtual void OnRankChanged() {}
  virtual void OnUpdate() {}  // every frame

  // The steps of a cast, in their order.
  virtual void OnBeforeCast() {}
  virtual void WhileCast() {}  // every frame of the start and the end
  virtual void OnBeforeAction() {}
  virtual void OnAction() {}
  virtual engine::Routine OnLongAction() { return {}; }
  virtual void OnAfterAction() {}
  virtual void OnAfterCast() {}
  virtual void OnBeforeCooldown() {}
  virtual void OnInterrupted() {}

  // What is taken over before the action stays so until the cast is over; what is taken over in the
  // action, until that is.
  Takeover& TakeOver();
  // Carries the owner forward, so far in so many seconds. Ends when it dies or is stunned. It
  // rises and falls on the way only if it keeps its vertical speed.
  engine::Routine Carry(float distance, float seconds, bool keepsVerticalSpeed);
  // Whether the owner was invisible when the present cast began. Skills that are better then also
  // end that, once they are over.
  bool CastInvisible() const { return castInvisible; }
  void EndInvisibility();
  // Gives the owner an effect, and ends with it.
  engine::Routine LastAsLongAs(std::shared_ptr<Effect> effect);
  // Shows until the action is over where it will strike, if content gives the skill a marker. With
  // a parent the marker moves along; else it belongs to the place.
  void Mark(const engine::Rect& area, engine::SceneObject* parent = nullptr);
  // The same for what the caster carries so far forward.
  void MarkWay(const engine::Rect& area, float distance);

  // What this takes with the owner's attack speed.
  float ScaleCast(float duration) const;

  // Texts for descriptions; see SkillTexts.h for more.
  float GetDamage(DamageType type) const;
  std::string GetDamageString(float multiplier, DamageType type) const;
  std::string GetMinMaxDamageString(float multiplier, DamageType type) const;
  std::string GetDefaultDescription() const;
  std::string GetAllRanksString() const;
  // Calls the function while the skill has the values of another rank, so that a text about that
  // rank doesn't include what later ranks bring. Raises no event.
  void WithRank(int otherRank, const std::function<void()>& call) const;

  // How long its own action takes, and all of a cast, for the description.
  virtual float ActionDuration() const { return 0; }
  virtual float WholeDuration() const {
    return CastDuration() + ActionDuration() + CastEndDuration();
  }

  bool castEffectedByStats = true;
  bool cooldownEffectedByStats = true;
  std::string animatorTriggerName;  // set when the cast begins
  CachedInt baseManaCost = 0;
  CachedInt charges = 1;

 private:
  // How far a cast has come. Each cast has its own, so that one that was interrupted can't come
  // back to life with the next.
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
  // All that is still to come of a cast that doesn't go on by itself.
  void Finish(Progress& cast);
  // Only takes back what the cast has changed: nobody is told, and it costs nothing.
  void Abandon();
  void Call(SkillEventType step);
  void RemoveMarkers();

  void Recharge();

  engine::Ref<game::SkillBaseId> skillBaseId;
  SkillLimiterType limiterTypes = allLimiters;
  bool blockOtherSkills = true;
  // When content doesn't say, only those are that keep others waiting.
  std::optional<bool> interruptable;
  float slowsOwnerBy = 0;       // per cent, while it is cast on the ground
  float leastCastDuration = 0;  // however fast its owner is: who is warned needs time to leave
  mutable int rank = 1;         // WithRank changes it during its call
  int maxRank = 6;
  RankLadder ladder;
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
  Takeover duringCast;
  Takeover duringAction;
  std::vector<engine::Ref<ZoneMarker>> markers;
};

}  // namespace game
