/*
 * Runs trials of skills. The skill buttons and CastNext both end in Cast, which puts the scene
 * back in order, fetches the skill from Learn, fills its charges and the player's mana and energy,
 * and hands it to the player's SkillCaster. From then on Update rewrites the readout from weighed,
 * busy and places. The first cast records where the characters stand, and later casts return them
 * there, so the trials start from the same scene.
 */
#include "game/devtools/TrainingRoom.h"

#include <algorithm>

#include "engine/canvas/Label.h"
#include "engine/content/Assets.h"
#include "engine/content/Describe.h"
#include "engine/content/Template.h"
#include "engine/device/Unicode.h"
#include "engine/time/Clock.h"
#include "engine/time/World.h"
#include "game/characters/actors/Player.h"
#include "game/characters/movement/Walk.h"
#include "game/effects/status/Effectable.h"
#include "game/foundation/Delays.h"
#include "game/foundation/Texts.h"
#include "game/presentation/widgets/windows/ButtonsBlock.h"
#include "game/skills/SkillCaster.h"
#include "game/skills/bases/ExtendedSkill.h"
#include "game/skills/objects/Landmine.h"

namespace game {

ENGINE_CLASS(TrainingRoom);

std::vector<std::string> KeysOfAllSkills(engine::Assets& assets) {
  std::vector<std::string> keys = assets.KeysBelow("skills");
  std::erase_if(keys, [&assets](const std::string& key) {
    // Both tests are needed: the cast drops assets that aren't templates, and Has drops templates
    // without a Skill.
    auto* skill = dynamic_cast<engine::Template*>(assets.Get<engine::Asset>(key).Get());
    return !skill || !skill->Has<Skill>();
  });
  return keys;
}

void TrainingRoom::Describe(engine::Description<TrainingRoom>& d) {
  d.Needed("skillButtons", &TrainingRoom::skillButtons)
      .Needed("rankButtons", &TrainingRoom::rankButtons)
      .Needed("nextText", &TrainingRoom::nextText)
      .Needed("weight", &TrainingRoom::weight)
      .Method("CastNext", &TrainingRoom::CastNext);
}

void TrainingRoom::Start() {
  for (const std::string& key : KeysOfAllSkills(World().Get<engine::Assets>())) {
    // The label drops the first folder: "skills/mage/Bolt" becomes "mage/Bolt". The lambda holds
    // its own copy of the key, because the list is gone after the loop while the button stays.
    skillButtons->AddButton(key.substr(key.find('/') + 1), [this, key] { Cast(key); });
  }
  for (int each = 1; each <= 6; ++each) {
    rankButtons->AddButton(std::to_string(each), [this, each] { SetRank(each); });
  }
}

void TrainingRoom::CastNext() {
  std::vector<std::string> keys = KeysOfAllSkills(World().Get<engine::Assets>());
  // The closing slash keeps a folder whose name merely begins with the class name from matching.
  const std::string own =
      "skills/" + engine::ToLower(engine::NameOf(Player::Current()->Class())) + "/";
  // The list is built anew on each call. The stable partition keeps the order within both groups,
  // so next goes on where the last call stopped.
  std::ranges::stable_partition(keys,
                                [&own](const std::string& key) { return key.starts_with(own); });
  // Wraps around at the end: with 40 keys, the 41st call has next at 40 and takes index 0 again.
  const std::string& key = keys[next++ % keys.size()];
  nextText->SetText(key.substr(key.find('/') + 1));
  Cast(key);
}

// Only stores the number. A skill gets its rank in Cast, so one that is already running keeps its
// old rank.
void TrainingRoom::SetRank(int newRank) {
  rank = newRank;
  next = 0;
}

// Creates each skill once, as a child of the player's object, and returns the same one for later
// casts. The reference into the map makes the assignment below fill the entry itself.
Skill& TrainingRoom::Learn(const std::string& key) {
  auto& skill = learned[key];
  if (skill) return *skill;
  auto& player = *Player::Current();
  skill = World()
              .Get<engine::Assets>()
              .Get<engine::Template>(key)
              ->Create(&player.Object())
              .Get<Skill>();
  skill->Initialize(player);
  return *skill;
}

void TrainingRoom::PutBack() {
  // Only the first call records the places, before any skill from here has moved or summoned
  // anyone. Whoever is missing from this list later counts as summoned.
  if (places.empty()) {
    for (Character* each : World().scene.FindAll<Character>()) {
      places.emplace_back(each, each->Object().Position());
    }
  }
  // Remove the creatures that the last skill has summoned: they would take part in the next trial.
  for (Character* each : World().scene.FindAll<Character>()) {
    auto isIt = [each](const auto& known) { return known.first == each; };
    if (std::ranges::none_of(places, isIt)) each->Object().Destroy();
  }
  for (Landmine* each : World().scene.FindAll<Landmine>()) each->Object().SetActive(false);
  for (const auto& [character, place] : places) {
    if (!character) continue;
    character->Effectable().RemoveEffects([](const Effect&) { return true; });
    character->Stats().health.Regenerate(character->Stats().health.MaxValue());
    character->Object().SetPosition(place);
  }
  // A skill may have turned the player, and the position alone doesn't undo that.
  Player::Current()->Walk()->LookRight();
}

void TrainingRoom::Update() {
  if (!weighed) return;
  const auto& player = *Player::Current();
  if (player.SkillCaster().IsCasting()) busy += Time().Delta();
  std::string text = Format("{0:F1} s, {1} mana, {2:F1} s busy", weighed->CooldownDuration(),
                            weighed->ManaCost(), busy);
  for (const auto& [character, place] : places) {
    if (!character || character == &player) continue;
    const auto& health = character->Stats().health;
    // PutBack has healed everyone to the maximum, so what is missing now was lost since the cast.
    // With a maximum of 100, 70 left and a damage value of 15, the text shows 2.0.
    const float lost = health.MaxValue() - health.CurrentValue();
    text += Format("  {0} {1:F1}", character->Object().name, lost / player.Stats().DamageValue());
  }
  weight->SetText(text);
}

void TrainingRoom::Cast(const std::string& key) {
  PutBack();
  Skill& skill = Learn(key);
  weighed = &skill;
  busy = 0;
  // The rank comes first, so that MaxCharges is read at the new rank.
  skill.SetRank(rank);
  skill.SetCurrentCharges(skill.MaxCharges());
  if (auto* rage = dynamic_cast<EnergySkill*>(&skill)) rage->ChangeEnergy(rage->MaxEnergy);
  Stats& stats = Player::Current()->Stats();
  stats.mana.Regenerate(stats.mana.MaxValue());
  stats.energy.Regenerate(stats.energy.MaxValue());
  Player::Current()->SkillCaster().TryCast(skill);
  // Release the skill's button after a while: some skills last as long as the button is held.
  constexpr float buttonHeld = 1;
  // Holds a Ref instead of the reference, since the skill may be gone when the wait ends.
  WaitFor(*this, buttonHeld, [held = engine::Ref(&skill)] {
    if (held) held->OnStop();
  });
}

}  // namespace game
