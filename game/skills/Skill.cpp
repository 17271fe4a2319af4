/*
 * Takes a skill from its cast to its cooldown. Initialize binds it to an owner; then Cast starts
 * RunCast, which moves a shared Progress through the stages Starting, Acting, Ending and Over and
 * calls the hooks, receivers and events on the way. TryInterrupt sets a flag that the routines
 * read when they go on, while Abandon ends the cast at once. Update wins back lost charges one by
 * one. Cast doesn't call CanBeUsed itself, so callers have to ask first.
 */
#include "game/skills/Skill.h"

#include <algorithm>

#include "engine/content/Describe.h"
#include "engine/graphics/Sprite.h"
#include "engine/object/SceneObject.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/time/Clock.h"
#include "engine/time/World.h"
#include "game/characters/ILocation.h"
#include "game/characters/actors/Character.h"
#include "game/characters/actors/CharacterAnimator.h"
#include "game/characters/damage/ZoneMarker.h"
#include "game/characters/movement/PhysicalLayers.h"
#include "game/characters/movement/Walk.h"
#include "game/core/Localization.h"
#include "game/effects/status/Effectable.h"
#include "game/foundation/Numbers.h"
#include "game/foundation/Texts.h"
#include "game/skills/SkillBaseId.h"
#include "game/skills/SkillTexts.h"

namespace game {

ENGINE_CLASS(Skill);

namespace {

// Cuts off the part of the area that lies deep below the ground: a marker there would be hidden.
// One-way platforms count as ground only in the lower half of the area.
engine::Rect AboveGround(engine::Rect area) {
  constexpr float asDeepAsGrass = 6;  // world units
  const engine::Vector2 middle = area.Center();
  // The top of the area may lie inside a ceiling. If the search down from there finds no ground,
  // search from the middle.
  for (float from : {area.max.y, middle.y + asDeepAsGrass}) {
    // The ray is just long enough to end at the bottom of the area.
    const auto hits = engine::World::Current().Get<engine::Physics>().RayCast(
        {middle.x, from}, {0, -1}, from - area.min.y, PhysicalLayers::DefaultLayer,
        engine::Triggers::Skip);
    const auto ground = std::ranges::find_if(hits, [&](const engine::RayHit& hit) {
      // A hit at the starting height means that the ray began inside a collider, so it isn't
      // ground.
      return hit.point.y < from && (!hit.collider->IsOneWay() || hit.point.y < middle.y);
    });
    if (ground == hits.end()) continue;
    // With the bottom at 0 and ground at 20, the bottom rises to 14. With ground at 3, it would be
    // -3, so it stays at 0.
    area.min.y = std::max(area.min.y, ground->point.y - asDeepAsGrass);
    break;
  }
  return area;
}

}  // namespace

Skill::Skill() = default;
Skill::~Skill() = default;

void Skill::Describe(engine::Description<Skill>& d) {
  d.Field("skillBaseId", &Skill::skillBaseId)
      .Field("limiterTypes", &Skill::limiterTypes)
      .Field("blockOtherSkills", &Skill::blockOtherSkills)
      .Field("interruptable", &Skill::interruptable)
      .Field("slowsOwnerBy", &Skill::slowsOwnerBy)
      .Field("leastCastDuration", &Skill::leastCastDuration)
      .Field("rank", &Skill::rank)
      .Field("manaCost", &Skill::baseManaCost)
      .Field("charges", &Skill::charges)
      .Field("animatorTriggerName", &Skill::animatorTriggerName)
      .Field("markerTemplate", &Skill::markerTemplate);
}

void Skill::Initialize(Character& newOwner) { Initialize(newOwner, rank); }

// The owner must be set before SetRank, which reads the owner's stats through CooldownDuration.
// The receivers and limiters are collected before OnInitialized, so that hook can already rely on
// them.
void Skill::Initialize(Character& newOwner, int withRank) {
  owner = &newOwner;
  owner->Stats().levels.ChangedEvent.Add(this, &Skill::UpdateManaCost);
  callbackReceivers.clear();
  for (auto* receiver : Object().GetAllInChildren<SkillCallbackReceiver>(true)) {
    callbackReceivers.push_back(receiver);
  }
  ownLimiters = GetLimiters(limiterTypes);
  addedLimiters.clear();
  for (auto* limiter : Object().GetAllInChildren<ISkillLimiter>(true)) {
    addedLimiters.push_back(limiter);
  }
  OnInitialized();
  SetRank(withRank);
}

const std::string& Skill::Id() const { return skillBaseId->Id(); }
const std::string& Skill::SkillName() const { return skillBaseId->SkillName(); }
engine::Ref<engine::Sprite> Skill::Icon() const { return skillBaseId->Icon(); }
game::Stats& Skill::CharacterStats() const { return owner->Stats(); }
CharacterAnimator& Skill::Animator() const { return owner->CharacterAnimator(); }
game::Walk& Skill::Walk() const { return *owner->Walk(); }
// The sign of the horizontal scale is the direction: at -1, Carry and MarkWay go towards negative
// x.
float Skill::DirX() const { return Object().Scale().x; }

void Skill::SetRank(int newRank) {
  rank = std::clamp(newRank, -1, maxRank);
  rankSteps = Ranks();
  ApplyRank(rankSteps, rank);
  UpdateManaCost();
  // If the ranks of this skill can add charges, each change of rank also refills all charges.
  bool fills = std::ranges::any_of(
      rankSteps, [this](const RankStep& step) { return step.value == RankStep::Value(&charges); });
  // If no rank step changes the charges and their number is the same as before, the running
  // cooldown goes on untouched.
  if (fills || charges != maxCharges) SetMaxCharges(charges);
  OnRankChanged();
  RankChangedEvent();
}

// Rank 1 isn't counted. At rank 3 the sum is the price of rank 2 plus that of rank 3; at rank 1 or
// below it is 0.
int Skill::GetPriceForAllRanks() const {
  int price = 0;
  for (int reached = 2; reached <= rank; ++reached) price += GetRankPrice(reached);
  return price;
}

// Attack speed is a percentage: at 125, a cast of 2 seconds takes 2 * 100 / 125 = 1.6 seconds.
float Skill::ScaleCast(float duration) const {
  return castEffectedByStats ? duration * 100 / CharacterStats().attackSpeed.Value() : duration;
}

float Skill::CastDuration() const {
  return std::max(ScaleCast(BaseCastDuration()), leastCastDuration);
}

// A reduction of 20 turns 10 seconds into 8.
float Skill::CooldownDuration() const {
  float duration = BaseCooldownDuration();
  if (!cooldownEffectedByStats) return duration;
  return duration * (1 - CharacterStats().CooldownReduction() / 100);
}

void Skill::SetBaseManaCost(int cost) {
  baseManaCost.SetValue(cost);
  UpdateManaCost();
}

void Skill::UpdateManaCost() {
  manaCost = baseManaCost;
  SetManaCostEvent(manaCost);
}

void Skill::SetCurrentCharges(int charges) {
  currentCharges = std::clamp(charges, 0, maxCharges);
  ChargesChanged(currentCharges, maxCharges);
}

// Fills all charges and sets the cooldown back to its full length, so the next lost charge takes a
// whole cooldown to return.
void Skill::SetMaxCharges(int charges) {
  currentCharges = maxCharges = charges;
  ChargesChanged(currentCharges, maxCharges);
  cooldownLeftCoef = 1;
  float cooldown = CooldownDuration();
  CooldownDropped(cooldown, cooldown);
}

// The percentage refers to the whole cooldown, not to what is left of it: with 0.8 left, 25
// percent leaves 0.55. If the result is 0 or less, the next Recharge adds the charge.
void Skill::DecreaseCooldownPer(float percent) {
  if (currentCharges >= maxCharges || cooldownLeftCoef <= 0) return;
  cooldownLeftCoef -= std::clamp(percent, 0.0f, 100.0f) / 100;
}

void Skill::Update() {
  if (!owner) return;
  OnUpdate();
  if (currentCharges < maxCharges) Recharge();
}

void Skill::Recharge() {
  float cooldown = CooldownDuration();
  // What is left is stored as a fraction, so when the cooldown duration changes halfway, half of
  // the new duration remains. A cooldown of 0 would divide by zero; it gives the charge back at
  // once instead.
  cooldownLeftCoef = cooldown > 0 ? cooldownLeftCoef - Time().Delta() / cooldown : 0;
  CooldownDropped(cooldown, cooldownLeftCoef * cooldown);
  if (cooldownLeftCoef > 0) return;
  AddCharge();
  cooldownLeftCoef = 1;
}

// The first check that fails decides the reason. A blocked skill is refused with the reason None,
// so callers must look at the returned value, not at the reason alone.
bool Skill::CanBeUsed(SkillUnavailabilityReason& reason) const {
  using enum SkillUnavailabilityReason;
  auto refuse = [&reason](SkillUnavailabilityReason why) {
    reason = why;
    return false;
  };
  auto limits = [this](const auto& limiter) { return limiter && limiter->Limit(*this, *owner); };
  if (currentCharges <= 0) return refuse(InCooldown);
  if (this->InUse()) return refuse(InUse);
  if (Blocked) return refuse(None);
  if (owner->Dead()) return refuse(Other);
  if (CharacterStats().mana.CurrentValue() < static_cast<float>(manaCost)) return refuse(NoMana);
  if (std::ranges::any_of(ownLimiters, limits)) return refuse(Other);
  if (std::ranges::any_of(addedLimiters, limits)) return refuse(Other);
  reason = None;
  return true;
}

bool Skill::Interrupted() const { return progress && progress->interrupted; }

void Skill::FinishInterruptedCast() {
  if (Interrupted()) Finish(*progress);
}

engine::Routine Skill::Cast() {
  // The routine shares ownership of this object, so it can still ask whether the cast is over
  // after the skill is destroyed or a new cast has replaced `progress`.
  auto cast = std::make_shared<Progress>();
  progress = cast;
  co_yield RunCast(cast);
  // End the cast here only if an exception has stopped RunCast. Otherwise the cast is over, and the
  // skill may already be destroyed, so don't touch any member.
  if (!cast->IsOver()) Finish(*cast);
}

// Each wait may end with the cast already over, for example through Abandon. Therefore IsOver is
// checked after every co_yield before any member is touched.
engine::Routine Skill::RunCast(std::shared_ptr<Progress> cast) {
  castInvisible = owner->Hidden();
  InUseChangedEvent(true);
  if (!animatorTriggerName.empty()) Animator().SetTrigger(animatorTriggerName);
  // Slow down only an owner who stands on the ground. In the air, the owner would jump less far.
  if (slowsOwnerBy > 0 && owner->Walk() && owner->Walk()->CanJump()) {
    // The stage is still Starting, so this goes to duringCast and lasts until FinishCast, through
    // the action as well.
    OverrideBody().Slowdown(slowsOwnerBy);
  }
  OnBeforeCast();
  Call(SkillEventType::OnBeforeCast);
  CastEvent(true);
  Animator().StrikeIn(CastDuration());
  co_yield HandleCast(CastDuration(), cast);
  if (cast->IsOver()) co_return;
  // Death doesn't interrupt a skill that isn't interruptable. End it here, or the dead owner would
  // still act.
  if (cast->interrupted || owner->Dead()) {
    FinishCast(*cast);
    co_return;
  }

  // Set before the hooks run, so that a body override made in them goes to duringAction and ends
  // with the action.
  cast->stage = Progress::Stage::Acting;
  OnBeforeAction();
  Call(SkillEventType::OnBeforeAction);
  ActionEvent(true);
  // Mana is paid here and not at the start, so a cast that is interrupted before its action costs
  // none.
  CharacterStats().mana.TryWaste(static_cast<float>(manaCost));
  OnAction();
  co_yield HandleLongAction(cast);
  if (cast->IsOver()) co_return;

  FinishAction(*cast);
  // After an interruption this returns without waiting, and FinishCast follows right away.
  co_yield HandleCast(CastEndDuration(), cast);
  if (!cast->IsOver()) FinishCast(*cast);
}

engine::Routine Skill::HandleCast(float duration, std::shared_ptr<Progress> cast) {
  float elapsed = 0;
  while (elapsed < duration && !cast->interrupted) {
    co_yield engine::NextFrame{};
    if (cast->IsOver()) co_return;
    elapsed += Time().Delta();
    WhileCast();
  }
}

// Runs OnLongAction, and the routines that it waits for. The engine could run them, too, but then
// they would go on after an interruption, or after the skill is destroyed. An interrupted routine
// still runs until its next wait. But when the owner dies, it ends at once, or the dead owner would
// strike or shoot once more.
engine::Routine Skill::HandleLongAction(std::shared_ptr<Progress> cast) {
  // A stack of nested routines. The last one runs; the one below it goes on when the last has
  // finished.
  std::vector<engine::Routine> calls;
  calls.push_back(OnLongAction());
  // IsOver has to be asked first: once the cast is over, the skill may be gone, and owner must not
  // be read.
  while (!cast->IsOver() && !owner->Dead() && !calls.empty()) {
    if (!calls.back().Advance()) {
      calls.pop_back();
      continue;
    }
    engine::Wait wait = calls.back().TakeWait();
    if (wait.kind == engine::Wait::Kind::Routine) {
      calls.push_back(std::move(*wait.routine));
      continue;
    }
    // Checked after Advance, which is why an interrupted routine still reaches its next wait.
    if (cast->interrupted) break;
    co_yield std::move(wait);
  }
}

void Skill::FinishAction(Progress& cast) {
  // Changed first, so that an override made in the following hooks goes to duringCast, not to
  // duringAction, which is restored here.
  cast.stage = Progress::Stage::Ending;
  duringAction.RestoreBody();
  RemoveMarkers();
  OnAfterAction();
  Call(SkillEventType::OnAfterAction);
  ActionEvent(false);
}

void Skill::FinishCast(Progress& cast) {
  // Must be read before the stage is overwritten.
  bool acted = cast.stage != Progress::Stage::Starting;
  cast.stage = Progress::Stage::Over;
  duringCast.RestoreBody();
  RemoveMarkers();
  OnAfterCast();
  Call(SkillEventType::OnAfterCast);
  CastEvent(false);
  // A cast that is interrupted before its action costs no charge.
  if (!acted) return;
  InUseChangedEvent(false);
  if (!HasCooldown()) return;
  RemoveCharge();
  OnBeforeCooldown();
}

// Ends whatever is still open, in order. FinishAction leaves the stage at Ending, so FinishCast
// follows it; a cast that hasn't acted goes straight to FinishCast.
void Skill::Finish(Progress& cast) {
  if (cast.stage == Progress::Stage::Acting) FinishAction(cast);
  if (!cast.IsOver()) FinishCast(cast);
}

// Ends the cast at once, without waiting for a routine. Unlike Finish, it raises no events and
// removes no charge, but it still restores the body and calls the closing hooks and receivers. The
// routines then see that the cast is over and stop.
void Skill::Abandon() {
  if (!progress || progress->IsOver()) return;
  bool acting = progress->stage == Progress::Stage::Acting;
  progress->stage = Progress::Stage::Over;
  duringAction.RestoreBody();
  duringCast.RestoreBody();
  RemoveMarkers();
  if (acting) {
    OnAfterAction();
    Call(SkillEventType::OnAfterAction);
  }
  OnAfterCast();
  Call(SkillEventType::OnAfterCast);
}

void Skill::TryInterrupt() {
  if (!InUse() || !Interruptable()) return;
  // The cast isn't ended here. RunCast does that when it goes on, or FinishInterruptedCast does it
  // earlier.
  progress->interrupted = true;
  RemoveMarkers();
  OnInterrupted();
  Animator().Play("Start");
}

void Skill::OnDisable() {
  // A skill can be disabled before it has an owner. Abandon then returns early, since there is no
  // cast.
  if (owner) OnInterrupted();
  Abandon();
  currentCharges = maxCharges;
  cooldownLeftCoef = 1;
}

// Overrides made during the action are restored by FinishAction, all others by FinishCast.
BodyOverride& Skill::OverrideBody() {
  bool acts = progress && progress->stage == Progress::Stage::Acting;
  BodyOverride& takeover = acts ? duringAction : duringCast;
  takeover.SetOwner(*owner);
  return takeover;
}

// Moves the owner at a constant speed: a distance of 12 in 0.5 seconds gives 24 per second, or -24
// when DirX is -1. The duration must not be 0, because the distance is divided by it. An
// immobilized owner stops being carried, and the final reset of the velocity is skipped, too.
engine::Routine Skill::Carry(float distance, float seconds, bool keepsVerticalSpeed) {
  const float speed = distance / seconds * DirX();
  for (auto step = engine::Clock::StepsIn(seconds); step > 0; --step) {
    if (owner->Effectable().Immobilized()) break;
    Walk().SetVelocityManually({speed, keepsVerticalSpeed ? Walk().GetVelocityY() : 0});
    co_yield engine::NextStep{};
  }
  if (!owner->Effectable().Immobilized()) Walk().SetVelocityManually({});
}

// Returns at once if the effect isn't applied. Otherwise the shared pointer keeps the effect alive
// while this waits for its end.
engine::Routine Skill::LastAsLongAs(std::shared_ptr<Effect> effect) {
  if (!owner->Effectable().TryApplyEffect(effect)) co_return;
  while (!effect->IsFinished()) co_yield engine::NextFrame{};
}

void Skill::Mark(const engine::Rect& wholeArea, engine::SceneObject* parent) {
  if (!markerTemplate) return;
  // Widen the marker by half a body (in world units) on each side. A character who stands right
  // beside the marker then isn't hit.
  constexpr float halfABody = 7;
  engine::Rect area = AboveGround(wholeArea);
  area.min.x -= halfABody;
  area.max.x += halfABody;
  auto& marker = PoolerV3::GetObject(markerTemplate);
  marker.Initialize(area.Size(), area.Center(), parent);
  if (!parent) ILocation::TryParent(marker.Object());
  markers.push_back(&marker);
}

// Covers the area at the start, at the end and all between. An area from x = 0 to 10 with a
// distance of 30 and DirX at -1 spans -30 to 10, which Mark then widens to -37 to 17.
void Skill::MarkWay(const engine::Rect& area, float distance) {
  const engine::Vector2 way{distance * DirX(), 0};
  Mark(area.Including({area.min + way, area.max + way}));
}

void Skill::RemoveMarkers() {
  // The list is emptied first, so further calls find nothing to do. Several steps of one cast call
  // this.
  for (const auto& marker : std::exchange(markers, {})) {
    if (marker) marker->Despawn();
  }
}

void Skill::Call(SkillEventType step) {
  for (const auto& receiver : callbackReceivers) {
    if (receiver) receiver->TryCall(*this, step);
  }
}

float Skill::GetDamage(DamageType type) const { return CharacterStats().GetDamage(type); }

std::string Skill::GetDamageString(float multiplier, DamageType type) const {
  return std::to_string(ToInt(GetDamage(type) * multiplier));
}

std::string Skill::GetMinMaxDamageString(float multiplier, DamageType type) const {
  return std::to_string(ToInt(CharacterStats().GetMinDamage(type) * multiplier)) + " - " +
         std::to_string(ToInt(CharacterStats().GetMaxDamage(type) * multiplier));
}

std::string Skill::GetDefaultDescription() const {
  std::string text = GetDurationString("Cast", WholeDuration()) + "\n" +
                     GetDurationString("Cooldown", CooldownDuration()) + "\n" +
                     GetValueString("ManaCost", static_cast<float>(manaCost)) + "\n";
  if (maxCharges > 1) {
    text += GetValueString("Charges", static_cast<float>(maxCharges)) + "\n";
  }
  return text + "\n" + GetAllRanksString();
}

std::string Skill::GetAllRanksString() const {
  std::string text;
  for (int each = 1; each <= maxRank; ++each) {
    bool reached = each <= rank;
    std::string header = Localize("Rank") + " " + ToRoman(each);
    std::string effect = DescribeRank(each);
    text += reached ? "<color=#D8D8D8>" : "<color=#6F7689>";
    text += header + "</color>\n";
    text += reached ? effect : "<color=#565B6A>" + effect + "</color>";
    text += halfLine;
  }
  return text;
}

// A text written for this rank wins: for a skill named "Dash", rank 2 looks up "DashRank2".
// Without one, the changes of that rank are listed, one per line. The result may be empty for
// ranks other than 1, and DescribeRank handles that.
std::string Skill::GetRankText(int ofRank) const {
  std::string text;
  if (TryLocalize(Format("{0}Rank{1}", SkillName(), ofRank), text)) return text;
  for (const RankStep& step : rankSteps) {
    if (step.rank == ofRank) text += (text.empty() ? "" : "\n") + step.ToText();
  }
  if (text.empty() && ofRank == 1) return Localize("FirstRank");
  return text;
}

std::string Skill::DescribeRank(int ofRank) const {
  const std::string text = GetRankText(ofRank);
  // A rank without a text of its own points to the next one: rank 3 names IV.
  return text.empty() ? Format(Localize("RankLeadsOn"), ToRoman(ofRank + 1)) : text;
}

}  // namespace game
