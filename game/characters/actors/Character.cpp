/*
 * Builds the parts of a character in Awake and ties them together through the events of its
 * health. Stats, effects, passive skills, the skill caster and the animator wrapper are plain
 * objects held here, and most methods use them without a null test, so Awake must have run first.
 * A hit, an evade, a death or a resurrection arrives as an event of stats->health and is turned
 * into numbers, sounds, animations and layers.
 */
#include "game/characters/actors/Character.h"

#include <algorithm>

#include "engine/content/Describe.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/graphics/animation/Animator.h"
#include "engine/object/Log.h"
#include "engine/object/SceneObject.h"
#include "engine/physics/Collider.h"
#include "engine/time/Clock.h"
#include "game/characters/Tag.h"
#include "game/characters/actors/CharacterAnimator.h"
#include "game/characters/actors/Damageable.h"
#include "game/characters/actors/EffectsPoints.h"
#include "game/characters/actors/Player.h"
#include "game/characters/movement/CharacterCollisions.h"
#include "game/characters/movement/Gravitable.h"
#include "game/characters/movement/PhysicalLayers.h"
#include "game/characters/movement/Walk.h"
#include "game/core/GlobalEvents.h"
#include "game/effects/passives/PassiveSkillsHolder.h"
#include "game/effects/status/Effectable.h"
#include "game/foundation/collections/Lists.h"
#include "game/presentation/sound/AudioManager.h"
#include "game/presentation/texts/FloatingText.h"
#include "game/presentation/visuals/Visuals.h"
#include "game/presentation/widgets/fades/SpriteFades.h"
#include "game/skills/Skill.h"
#include "game/skills/SkillCaster.h"

namespace game {

ENGINE_CLASS(Character);

namespace {

// The color of the number that shows the damage. The first index tells whether the hit was blocked,
// the second whether it was critical.
constexpr engine::Color damageColors[2][2] = {{{1, 0, 0}, {1, 235 / 255.0f, 4 / 255.0f}},
                                              {{0.5f, 0.5f, 0.5f}, {0.9f, 0.5f, 0}}};

// Moves the flash of a blocked hit (`arc`) to the side of its character from which the attack came,
// and mirrors it. `place` is the position of the attacker.
void TurnTowards(engine::Vector2 place, engine::SceneObject& arc) {
  const engine::SceneObject* owner = arc.Parent();
  if (!owner) return;
  const bool isRight = place.x > owner->Position().x;
  // A negative x of the owner's x axis means that the character is mirrored. Example: the attacker
  // stands at x = 5, the owner at x = 0 and is mirrored. Then both sides are true, so the hit came
  // from behind. A flash with scale 1 at local x = 0.4 gets scale -1 and x = -0.4. A second hit
  // from there changes nothing, because the scale is already negative.
  const bool isBehind = isRight == (owner->WorldTransform().x.x < 0);
  if (isBehind == (arc.LocalScale().x < 0)) return;
  constexpr engine::Vector2 mirrored{-1, 1};
  arc.SetLocalScale(arc.LocalScale() * mirrored);
  arc.SetLocalPosition(arc.LocalPosition() * mirrored);
}

}  // namespace

Character::Character() = default;
Character::~Character() = default;

void Character::Describe(engine::Description<Character>& description) {
  // None of these is mandatory. Awake searches for a missing animator, visuals, damageable or
  // walk, while blockEffect and effectsPoints simply stay null.
  description.Field("side", &Character::side)
      .Field("startingLvl", &Character::startingLvl)
      .Field("tags", &Character::tags)
      .Field("animator", &Character::animator)
      .Field("blockEffect", &Character::blockEffect)
      .Field("visuals", &Character::visuals)
      .Field("effectsPoints", &Character::effectsPoints)
      .Field("damageable", &Character::damageable)
      .Field("walk", &Character::walk);
}

void Character::Awake() {
  if (!damageable) damageable = Object().Get<game::Damageable>();
  if (!walk) walk = Object().Get<game::Walk>();
  if (!visuals) visuals = Object().GetInChildren<game::Visuals>(true);
  if (!animator) animator = Object().GetInChildren<engine::Animator>(true);
  // The stats come first, because the objects below receive this character and may ask for them.
  // The animator must have been looked up by now too, since CharacterAnimator is given the
  // reference as it is at this moment.
  stats = std::make_shared<game::Stats>(this, Class());
  stats->levels.SetLvl(startingLvl);
  effectable = std::make_unique<game::Effectable>(*this);
  passiveSkillsHolder = std::make_unique<game::PassiveSkillsHolder>(*this);
  skillCaster = std::make_unique<game::SkillCaster>(*this);
  characterAnimator = std::make_unique<game::CharacterAnimator>(*this, animator);
  if (visuals) {
    visuals->Initialize();
    baseSortingLayerName = visuals->SpriteRenderer()->SortingLayer();
  }
  if (walk) walk->Initialize();
  collider = Object().Get<engine::Collider>();
  // OnDeath changes the physics layer and the sorting layer. Both are remembered here so that
  // OnResurrect can put them back.
  basePhysicLayer = Object().Layer();
  stats->health.DamageTakenEvent.Add(this, &Character::OnDamageTaken);
  stats->health.EvadeEvent.Add(this, &Character::OnEvade);
  stats->health.DeathEvent.Add(this, &Character::OnDeath);
  stats->health.RessurectEvent.Add(this, &Character::OnResurrect);
  if (collider) CharacterCollisionManager::RegisterCollider(side, *collider);
}

void Character::Update() {
  // These three are no components, so they get their time only from here. A subclass that
  // overrides Update has to call this one.
  stats->Update(Time().Delta());
  effectable->Update(Time().Delta());
  passiveSkillsHolder->Update(Time().Delta());
}

void Character::OnEnable() {
  // Enabling an object restarts its animations. Without this trigger, a dead character would be
  // shown alive.
  if (Dead()) characterAnimator->SetTrigger("Death");
}

// skillCaster is null if Awake has failed, for example because something is missing in a content
// file.
void Character::OnDisable() {
  if (skillCaster) skillCaster->OnDisable();
}

void Character::OnDestroy() {
  if (collider) CharacterCollisionManager::UnregisterCollider(*collider);
  DestroyedEvent(*this);
}

void Character::OnDamageTaken(const HitResult& hit) {
  if (visuals) visuals->SetHitVisuals();
  engine::Vector2 place = Object().Position();
  // The number is shown as a loss: 12 damage appears as -12. A blocked hit that isn't critical
  // takes damageColors[1][0], which is grey.
  PopupTextPooler::SpawnFloatingNumber(-hit.damage, damageColors[hit.blocked][hit.crited], place,
                                       Player::Current() == this ? Wound::Own : Wound::Foes);
  // Poison, bleeding and reflected damage are no direct hits: they play no sound and no flash of a
  // shield.
  if (hit.isIndirect) return;
  if (hit.crited) AudioManager::PlaySound("Crit", place);
  if (!hit.blocked) return;
  AudioManager::PlaySound("Block", place);
  if (!blockEffect) return;
  // Without an attacker the flash stays on the side of the previous blocked hit.
  if (hit.attacker) TurnTowards(hit.attacker->Object().Position(), blockEffect->Object());
  blockEffect->SetTrigger("BlockTrigger");
}

void Character::OnEvade() {
  constexpr int order = 1000;
  constexpr float seconds = 0.3f;
  if (visuals) {
    // Half of the base alpha, not of the current one, so a second evade during the 0.3 seconds
    // doesn't make the character fainter still.
    visuals->SetColorTemporary(ColorData::Alpha(visuals->BaseColor().a / 2), order, seconds);
  }
  PopupTextPooler::SpawnFloatingSpriteText("Evaded", {0.6f, 0.6f, 0}, Object().Position());
}

void Character::OnDeath() {
  InterruptSkills();
  // A trigger set just before death could otherwise still start its animation. "Death" itself
  // passes CharacterAnimator's test only because Dead() is already true when this event arrives.
  characterAnimator->ResetAllTriggets();
  characterAnimator->SetTrigger("Death");
  Object().SetLayer(static_cast<int>(PhysicalLayer::Corpse));
  if (visuals) visuals->SpriteRenderer()->SetSortingLayer("Flesh");
}

void Character::OnResurrect() {
  characterAnimator->SetTrigger("Resurrect");
  Object().SetLayer(basePhysicLayer);
  if (visuals) visuals->SpriteRenderer()->SetSortingLayer(baseSortingLayerName);
  if (walk) walk->Gravitable().ResetAll();
}

void Character::ShowSpeeds() {
  stats->attackSpeed.ValueChanged.Add(this, &Character::ShowAttackSpeed);
  stats->movementSpeed.ValueChanged.Add(this, &Character::ShowMovementSpeed);
  // The events report only later changes, so the current values have to be passed on once by hand.
  ShowAttackSpeed(stats->attackSpeed);
  ShowMovementSpeed(stats->movementSpeed);
}

void Character::ShowAttackSpeed(float value) {
  // The stat is a percentage: 150 plays the attack at 1.5 times its normal speed.
  characterAnimator->SetFloat("AttackSpeed", value / 100);
}

void Character::ShowMovementSpeed(float value) {
  characterAnimator->SetFloat("MoveSpeed", value / 100);
}

bool Character::CanAttack() const { return !effectable->Unarmed() && !Dead(); }
bool Character::Casting() const { return skillCaster->IsCasting(); }
std::vector<Skill*> Character::Skills() const { return {}; }

void Character::InterruptSkills() {
  // Skills() is virtual. The base class has none, so this acts only on what a subclass such as
  // Creature returns.
  for (Skill* skill : Skills()) skill->TryInterrupt();
}

engine::Vector2 Character::GetButtomPosition() const {
  engine::Vector2 position = Object().Position();
  // Assumes that the object's position is the middle of the collider: at y = 3 with a height of 2,
  // the feet are at y = 2.
  return {position.x, position.y - collider->Bounds().Height() / 2};
}

engine::SceneObject& Character::GetEffectSpawnPoint(EffectPointType type) const {
  return effectsPoints ? effectsPoints->GetPoint(type) : Object();
}

bool Character::HasTag(const Tag& tag) const {
  // Compares the assets themselves, not their names. The overload below compares names and skips
  // empty references.
  return std::ranges::any_of(tags, [&](const auto& each) { return each == &tag; });
}

bool Character::HasTag(std::string_view name) const {
  return std::ranges::any_of(tags, [&](const auto& each) { return each && each->Name() == name; });
}

bool Character::TryDealDamage(engine::Collider& target, const Character& attacker,
                              const HitData& hit) {
  auto* damageable = target.Object().Get<IDamageable>();
  // The order matters: TakeDamage has effects, so it may run only after the target is found and
  // known to be attackable by the attacker's side.
  return damageable && CanBeAttackedBy(*damageable, attacker.Side()) && damageable->TakeDamage(hit);
}

void Character::Fade() {
  constexpr float speed = 1;
  constexpr double destroyedIn = 0.1;
  // With nothing to fade, the object is destroyed at once. Otherwise it is switched off when the
  // fade ends, and destroyed 0.1 seconds later.
  if (!visuals) return Object().Destroy();
  Object().GetOrAdd<FadeOut>().StartFade(visuals->SpriteRenderer(), speed, [this] {
    Object().SetActive(false);
    Object().DestroyIn(destroyedIn);
  });
}

void Character::SetReachability(bool canBeReached) {
  reachable = canBeReached;
  // Sends the combined result, not the argument: SetReachability(true) on a hidden character still
  // reports false. The event is raised even if nothing has changed.
  ReachabilityChanged(*this, Reachable());
}

void Character::Hide() {
  // Only the first Hide and the last StopHiding raise the event. After two calls of Hide, one
  // StopHiding leaves the count at 1 and the character hidden. Calls must come in pairs, or the
  // count no longer matches the effects that are active.
  if (++hideCount == 1) ReachabilityChanged(*this, Reachable());
}

void Character::StopHiding() {
  if (--hideCount == 0) ReachabilityChanged(*this, Reachable());
}

void Character::RemoveKillHandler(const KillHandler& handler) {
  RemoveFirst(killedSomeone, handler);
}

void Character::KilledSomeone(Character& prey) {
  // Loop by index, because handlers may add and remove handlers.
  for (std::size_t i = 0; i < killedSomeone.size(); ++i) {
    // A copy, because a handler that adds another can make the vector reallocate and so destroy
    // the element that is being called. Handlers added during the loop are called too, since the
    // size is read again each time.
    KillHandler handler = killedSomeone[i];
    try {
      handler(prey);
    } catch (const std::exception& error) {
      engine::LogError(error.what());
      GlobalEvents::CallLog(error.what());
    }
  }
}

}  // namespace game
