/*
 * Brings the saved hero into the scene and writes its changes back. Awake loads the level, adds
 * the stats, lets the hero's parts join, and restores the lasting effects at the end. Handlers
 * then save the name, level, experience and effects as they change. The handlers for level,
 * experience and effects are attached after the loading, so that loading doesn't trigger them. A
 * resurrection clears harmful effects, starts the cooldown and protects the hero for a moment.
 */
#include "game/characters/actors/Player.h"

#include "engine/content/Describe.h"
#include "engine/device/KeyValueStore.h"
#include "engine/object/SceneObject.h"
#include "engine/time/Clock.h"
#include "game/characters/ILocation.h"
#include "game/characters/actors/Head.h"
#include "game/characters/actors/IPlayerPart.h"
#include "game/characters/movement/GroundWalk.h"
#include "game/characters/stats/StatName.h"
#include "game/core/CharacterDatabase.h"
#include "game/core/GlobalEvents.h"
#include "game/core/Localization.h"
#include "game/core/SaveKey.h"
#include "game/core/SavedRecords.h"
#include "game/core/services/AnalyticsService.h"
#include "game/effects/assets/EffectData.h"
#include "game/effects/kinds/StatusEffect.h"
#include "game/effects/status/Effectable.h"
#include "game/foundation/Delays.h"
#include "game/foundation/Texts.h"
#include "game/presentation/camera/Camera2DFollow.h"
#include "game/presentation/texts/FloatingText.h"
#include "game/skills/Skill.h"
#include "game/skills/SkillCaster.h"
#include "game/skills/manager/ActiveSkillsManager.h"

namespace game {

ENGINE_CLASS(Player);

namespace {

engine::Ref<Player> current;

// The stats that the hero has at any level. Level, equipment and skills add to them.
const StatModifier baseStats[] = {{StatName::Oxygen, 100, ModifierType::Flat},
                                  {StatName::Mana, 100, ModifierType::Flat},
                                  {StatName::ManaRegen, 10, ModifierType::Flat},
                                  {StatName::Energy, 100, ModifierType::Flat},
                                  {StatName::EnergyRegen, 7, ModifierType::Flat}};
// These are multiplied by LevelStat of the hero's level. Where that is 2, the hero gets 200
// damage, 2000 health and 20 health regeneration.
constexpr float damagePerLevelStat = 100;
constexpr float healthPerLevelStat = 1000;
constexpr float healthRegenPerLevelStat = 10;

constexpr engine::Color expColor{1, 0.75f, 0};

const SaveKey expKey("CurrentExp", SaveKey::Kind::Number);
std::string EffectsKey(const std::string& id) { return CharacterKey(id, "ActiveEffects"); }

// Former versions of the game saved the effects under this key. MoveOldEffects loads them, saves
// them under the new key (see EffectsKey), and deletes the old file.
const SaveKey oldEffectsKey("ActiveEffects", SaveKey::Kind::File);
std::vector<EffectData> MoveOldEffects(const std::string& id) {
  const std::string oldKey = oldEffectsKey.Of(id);
  Envelope<EffectData> saved;
  bool sound = SaveSystem::LoadText(
      oldKey, [&saved](const std::string& text) { return ReadRecord(text, saved); });
  // If the old file can't be read, it is left in place and the hero starts without effects.
  if (!sound) return {};
  // Save first and delete afterwards. If the game ends between the two steps, both files exist,
  // and LoadEffects then takes the new one.
  SaveList(EffectsKey(id), saved.Objects);
  SaveSystem::DeleteFile(oldKey);
  return saved.Objects;
}

}  // namespace

Player* Player::Current() { return current.Get(); }

void Player::Describe(engine::Description<Player>& d) {
  d.Base<Character>()
      .Field("characterClass", &Player::characterClass)
      .Field("activeSkillsManager", &Player::activeSkillsManager)
      .Field("head", &Player::head)
      .Field("LvlUpTemplate", &Player::LvlUpTemplate)
      .Field("resurrectCooldown", &Player::resurrectCooldown);
}

void Player::Awake() {
  Character::Awake();
  current = this;
  id = CharacterDatabase::CurrentCharId();
  name = CharacterDatabase::GetName(id);
  LoadLevel();
  AddBaseStats();
  ApplyLevelStats();
  JoinParts();
  Stats().health.RessurectEvent.Add(this, &Player::OnResurrected);
  Stats().health.BeforeAbsoluteKillEvent.Add(this, &Player::UseUpResurrection);
  SkillCaster().SkillUnavailableEvent.Add(this, &Player::OnSkillUnavailable);
  ShowSpeeds();
  if (Walk()) {
    Walk()->TurnsAfterCasts = true;
    Walk()->SetDontFlipOnCast(SaveSystem::Settings().GetInt("DontFlipOnCast") != 0);
  }
  LoadEffects();
  // Has to stay the last step. If an earlier one throws, the flag remains false and marks the hero
  // as unplayable.
  isWhole = true;
}

void Player::JoinParts() {
  auto parts = Object().GetAllInChildren<IPlayerPart>(true);
  // The sort is stable, so parts of the same step join in the order in which they were found.
  std::ranges::stable_sort(parts, {}, [](const IPlayerPart* part) { return part->JoinsAt(); });
  for (IPlayerPart* part : parts) part->Join(*this);
}

void Player::OnFocus(bool focused) {
  // A game in the background may be ended by the system without OnDestroy, so the effects are
  // saved here as well.
  if (!focused) SaveEffects();
}

void Player::OnDestroy() {
  // If another hero has already taken over as the current one, it must stay so.
  if (current == this) current = nullptr;
  SaveEffects();
  // Character::OnDestroy ends all effects of the hero. Clear this flag first. Otherwise the hero
  // would be saved without effects.
  effectsLoaded = false;
  Character::OnDestroy();
}

std::vector<Skill*> Player::Skills() const {
  std::vector<Skill*> skills;
  if (!activeSkillsManager) return skills;
  for (const auto& skill : activeSkillsManager->AllSkills()) skills.push_back(skill.Get());
  return skills;
}

void Player::ChangeName(const std::string& newName) {
  name = newName;
  CharacterDatabase::SetName(id, name);
  NameChangedEvent();
}

void Player::LoadLevel() {
  Levels().SetLvl(CharacterDatabase::GetLvl(id));
  Levels().SetExp(SaveSystem::Settings().GetFloat(expKey.Of(id)));
  // The handlers are added after the saved values are set. Otherwise loading could write these
  // values back and show texts. This is also why Awake calls ApplyLevelStats itself.
  Levels().LvlUpEvent.Add(this, &Player::OnLvlUp);
  Levels().LvlChanged.Add(this, &Player::OnLvlChanged);
  Levels().ExpChanged.Add(this, &Player::OnExpChanged);
  Levels().ExpGiven.Add(this, &Player::OnExpGiven);
}

void Player::LoadEffects() {
  bool moved = SaveSystem::FileExists(EffectsKey(id));
  // The new file wins if it exists, even if its list is empty.
  RestoreEffects(*this, moved ? LoadList<EffectData>(EffectsKey(id)) : MoveOldEffects(id));
  // Set after the effects are restored. If restoring fails, SaveEffects does nothing and the file
  // keeps its contents.
  effectsLoaded = true;
  Effectable().EffectAddedEvent.Add(this, &Player::OnEffectChanged);
  Effectable().EffectRemovedEvent.Add(this, &Player::OnEffectChanged);
}

// Saves the effects in the same frame in which they change. An item that gives an effect leaves the
// bag in that frame, too, so the game saves both changes together. If the game is killed, the
// player can't lose the item without getting the effect.
void Player::OnEffectChanged(const Effect& effect) {
  if (IsSavable(effect)) SaveEffects();
}

void Player::SaveEffects() {
  if (effectsLoaded) SaveList(EffectsKey(id), GetSavableEffects(*this));
}

void Player::AddBaseStats() {
  Stats().attackSpeed.SetBaseValue(100);
  Stats().movementSpeed.SetBaseValue(100);
  Stats().AddModifiers(baseStats);
}

void Player::ApplyLevelStats() {
  // Takes away the modifiers of the former level before levelStats is overwritten, since the list
  // is needed to find them. Without this step, the stats of each level would pile up. On the first
  // call the list is empty.
  Stats().RemoveModifiers(levelStats);
  float x = LevelStat(Levels().Lvl());
  levelStats = {{StatName::Damage, damagePerLevelStat * x, ModifierType::Flat},
                {StatName::Health, healthPerLevelStat * x, ModifierType::Flat},
                {StatName::HealthRegen, healthRegenPerLevelStat * x, ModifierType::Flat}};
  Stats().AddModifiers(levelStats);
}

void Player::OnLvlChanged(int lvl) {
  CharacterDatabase::SetLvl(id, lvl);
  ApplyLevelStats();
}

void Player::OnLvlUp() {
  AnalyticsService::LvlUp(Lvl());
  if (LvlUpTemplate) LvlUpTemplate->Create(&Object());
}

void Player::OnExpChanged(float exp, float) { SaveSystem::Settings().SetFloat(expKey.Of(id), exp); }

void Player::OnExpGiven(float amount) {
  PopupTextPooler::SpawnFloatingSpriteText(Format("+{0:F0} Exp", amount), expColor,
                                           Object().Position());
}

void Player::OnResurrected() {
  Effectable().RemoveAllNegativeEffects();
  UseUpResurrection();
  LeaveAir();
  // Comes after the negative effects are removed, so the protection is added to a hero already
  // freed of them.
  BeSafeForAMoment();
}

void Player::BeSafeForAMoment() {
  constexpr float safeFor = 5;
  for (EffectKind kind : {EffectKind::DamageImmunity, EffectKind::ControlImmunity}) {
    Effectable().TryApplyEffect(MakeEffect(kind, safeFor));
  }
}

void Player::LeaveAir() {
  auto* walk = dynamic_cast<GroundWalk*>(Walk());
  // Applies to a hero that walks on the ground. One that stands or is in water stays where it
  // died, and so does one without a current location.
  if (!walk || walk->Grounded() || walk->InWater()) return;
  const ILocation* place = ILocation::Current();
  if (!place) return;
  Object().SetPosition(place->StartPosition());
  // Moves the camera along at once, because the hero may have jumped a long way.
  if (auto* camera = Camera2DFollow::Instance()) camera->TeleportToPlayer();
}

void Player::UseUpResurrection() {
  // A cooldown that is already running is neither restarted nor extended. With the default of 120
  // seconds, an unpreventable death at second 0 and a resurrection at second 30 still allow the
  // next one at second 120.
  if (!canResurrect) return;
  canResurrect = false;
  WaitFor(*this, resurrectCooldown, [this] { canResurrect = true; });
}

// Other reasons pass without a message.
void Player::OnSkillUnavailable(SkillUnavailabilityReason reason) {
  if (reason == SkillUnavailabilityReason::NoMana) TellWhyNot("NoMana");
  if (reason == SkillUnavailabilityReason::NoRage) TellWhyNot("NoRage");
}

void Player::TellWhyNot(const std::string& reasonKey) {
  constexpr double remembered = 20;  // seconds
  const double now = Time().Time();
  // A suppressed repetition doesn't renew the time. If NoMana is shown at second 100 and keeps
  // coming, it appears again at second 120. Since one reason is remembered, a different one is
  // shown at once, and after it the first may appear again, too.
  if (reasonKey == lastReason && now < lastReasonAt + remembered) return;
  lastReason = reasonKey;
  lastReasonAt = now;
  GlobalEvents::CallWarning(Localize(reasonKey));
}

}  // namespace game
