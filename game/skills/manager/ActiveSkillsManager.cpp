/*
 * Keeps the character's skills, slots and points in step with the save file. Initialize builds
 * allSkills, loads points, ranks and slots in a fixed order, and only then listens for changes.
 * After that, Learn and TryUpgradeSkill change ranks and save them, a changed slot saves the
 * selection through its event, and changes of points go through ChangePoints, which saves and
 * announces them.
 */
#include "game/skills/manager/ActiveSkillsManager.h"

#include <algorithm>
#include <cstdlib>

#include "game/characters/actors/Player.h"
#include "game/core/SaveKey.h"
#include "game/core/SavedRecords.h"
#include "game/skills/Skill.h"

namespace game {

ENGINE_CLASS(ActiveSkillsManager);

namespace {

const SaveKey skillPointsKey("SkillPoints", SaveKey::Kind::Number);
const SaveKey learnedKey("LearnedSkills", SaveKey::Kind::List);
const SaveKey selectedKey("SelectedSkills", SaveKey::Kind::List);

// A learned skill in the save file. Old save files have a name instead of an id.
struct SkillData {
  // SaveLearnedSkills leaves this empty and writes only Id, so the name matters just for reading
  // old files.
  std::string Name;
  std::string Id;
  int Lvl = 0;

  static void Describe(engine::Description<SkillData>& d) {
    d.Field("Name", &SkillData::Name).Field("Id", &SkillData::Id).Field("Lvl", &SkillData::Lvl);
  }
};

// An empty slot is saved as an empty text, which must not match any skill.
bool IsCalled(const Skill& skill, const std::string& idOrName) {
  return !idOrName.empty() && (skill.Id() == idOrName || skill.SkillName() == idOrName);
}

// Looks through all skills for the id before it tries any name, so a match by id wins even if an
// earlier skill has the same name. Returns null if the saved skill is in neither form in this
// list.
Skill* Find(const std::vector<engine::Ref<Skill>>& skills, const SkillData& data) {
  for (const auto& skill : skills) {
    if (skill->Id() == data.Id) return skill.Get();
  }
  for (const auto& skill : skills) {
    if (!data.Name.empty() && skill->SkillName() == data.Name) return skill.Get();
  }
  return nullptr;
}

}  // namespace

void SkillSlot::SetSkill(game::Skill* newSkill) {
  // Setting the same skill again raises no event, and so causes no save. Otherwise the new skill
  // is stored first, because the listeners read it from the slot.
  if (skill.Get() == newSkill) return;
  skill = newSkill;
  ChangedEvent();
  SkillChangedEvent();
}

void ClassSkill::Describe(engine::Description<ClassSkill>& d) {
  d.Field("skill", &ClassSkill::skill).Field("requiredLvl", &ClassSkill::requiredLvl);
}

void ActiveSkillsManager::Describe(engine::Description<ActiveSkillsManager>& d) {
  d.Field("classSkills", &ActiveSkillsManager::classSkills)
      .Field("otherSkills", &ActiveSkillsManager::otherSkills)
      .Field("hiddenSkills", &ActiveSkillsManager::hiddenSkills)
      .Field("removedSkills", &ActiveSkillsManager::removedSkills);
}

void ActiveSkillsManager::Join(Player& player) {
  Initialize(player, skillPointsKey.Of(player.Id()), learnedKey.Of(player.Id()),
             selectedKey.Of(player.Id()));
}

void ActiveSkillsManager::Initialize(Character& newOwner, const std::string& newPointsKey,
                                     const std::string& learnedDataKey,
                                     const std::string& selectedDataKey) {
  owner = &newOwner;
  pointsKey = newPointsKey;
  learnedSkillsDataKey = learnedDataKey;
  selectedSkillsDataKey = selectedDataKey;

  allSkills.clear();
  for (const ClassSkill& each : classSkills) allSkills.push_back(each.skill);
  allSkills.insert(allSkills.end(), otherSkills.begin(), otherSkills.end());
  allSkills.insert(allSkills.end(), hiddenSkills.begin(), hiddenSkills.end());
  // Initialize the skills before LoadRanks, since setting a rank needs the owner.
  for (const auto& skill : allSkills) skill->Initialize(newOwner);
  // Removed skills need their owner, too: LoadRanks sets their rank, which reads the owner's stats.
  for (const auto& skill : removedSkills) skill->Initialize(newOwner);

  LoadPoints();
  LoadRanks(allSkills);
  LoadRanks(removedSkills);
  // Needs the loaded points, because the refund is added to them. It also needs the ranks of
  // allSkills, because it writes the learned list anew, and skills without their rank would be
  // lost from it.
  RefundRemovedSkills();
  LoadSelectedSkills();
  // Listen only after the slots are filled. Otherwise the first restored slot would save a
  // selection in which the later slots are still empty.
  for (SkillSlot& slot : skillSlots) {
    slot.SkillChangedEvent.Add(this, &ActiveSkillsManager::SaveSelectedSkills);
  }
  for (const auto& skill : hiddenSkills) {
    // A hidden skill that was learned earlier now appears among the class skills. Level 1 adds no
    // further condition.
    if (skill->Learned()) classSkills.push_back({skill, 1});
  }
  owner->Stats().levels.LvlChanged.Add(this, &ActiveSkillsManager::OpenSkillOnCharLvl);
  // The event reports only later changes, so open the skills for the present level here. By now
  // the slots are being saved, so a skill that this call equips is kept.
  OpenSkillOnCharLvl(owner->Lvl());
}

void ActiveSkillsManager::LoadRanks(const std::vector<engine::Ref<Skill>>& skills) const {
  for (const SkillData& data : LoadListPrefs<SkillData>(learnedSkillsDataKey)) {
    if (Skill* skill = Find(skills, data)) skill->SetRank(data.Lvl);
  }
}

void ActiveSkillsManager::RefundRemovedSkills() {
  int spent = 0;
  for (const auto& skill : removedSkills) spent += skill->GetPriceForAllRanks();
  if (spent <= 0) return;
  AddPoints(spent);
  // Save the list without the removed skills, so that their points are given back only once.
  SaveLearnedSkills();
}

void ActiveSkillsManager::LoadSelectedSkills() {
  auto selected = LoadListPrefs<std::string>(selectedSkillsDataKey);
  // The saved list may be shorter or longer than the slots; entries beyond the fifth are ignored.
  for (std::size_t i = 0; i < std::min(selected.size(), slotsCount); ++i) {
    for (const auto& skill : allSkills) {
      if (skill->Learned() && IsCalled(*skill, selected[i])) skillSlots[i].SetSkill(skill.Get());
    }
  }
}

void ActiveSkillsManager::OpenSkillOnCharLvl(int lvl) {
  for (const ClassSkill& each : classSkills) {
    if (each.requiredLvl <= lvl) Learn(each.skill.Get());
  }
}

// Covers class, other and hidden skills, but not removed ones, so those can be neither learned nor
// upgraded.
bool ActiveSkillsManager::Has(const Skill* skill) const {
  return skill && std::ranges::find(allSkills, skill, &engine::Ref<Skill>::Get) != allSkills.end();
}

void ActiveSkillsManager::Learn(Skill* skill) {
  // Skipping learned skills matters: this runs again at each new level, and SetRank(1) would throw
  // away higher ranks.
  if (!Has(skill) || skill->Learned() || !skill->CanBeUpgraded()) return;
  skill->SetRank(1);
  SaveLearnedSkills();
  TryEquipSkill(*skill);
}

bool ActiveSkillsManager::TryUpgradeSkill(Skill* skill) {
  if (!Has(skill) || !skill->CanBeUpgraded()) return false;
  // Read the price and the learned state before IncreaseRank, which changes both. With 5 points
  // and a price of 3, the player keeps 2.
  int price = skill->GetNextRankPrice();
  if (points < price) return false;
  bool wasLearned = skill->Learned();
  skill->IncreaseRank();
  RemovePoints(price);
  SaveLearnedSkills();
  if (!wasLearned) TryEquipSkill(*skill);
  return true;
}

bool ActiveSkillsManager::TryEquipSkill(Skill& skill) {
  // These are indexes, so slot 0 comes last. If 1 and 2 are taken, the skill goes to 3.
  for (std::size_t i : {1, 2, 3, 4, 0}) {
    if (skillSlots[i].HasSkill()) continue;
    skillSlots[i].SetSkill(&skill);
    return true;
  }
  return false;
}

// The sign of the amount is ignored here and in RemovePoints: AddPoints(-3) adds 3.
void ActiveSkillsManager::AddPoints(int amount) { ChangePoints(points + std::abs(amount)); }
void ActiveSkillsManager::RemovePoints(int amount) { ChangePoints(points - std::abs(amount)); }

void ActiveSkillsManager::ChangePoints(int newPoints) {
  // Points never go below 0: removing 5 from 2 leaves 0.
  points = std::max(newPoints, 0);
  SaveSystem::Settings().SetInt(pointsKey, points);
  PointsChanged();
}

void ActiveSkillsManager::LoadPoints() { points = SaveSystem::Settings().GetInt(pointsKey); }

void ActiveSkillsManager::SaveLearnedSkills() const {
  std::vector<SkillData> learned;
  for (const auto& skill : allSkills) {
    if (skill->Learned()) learned.push_back({"", skill->Id(), skill->Rank()});
  }
  SaveListPrefs(learnedSkillsDataKey, learned);
}

void ActiveSkillsManager::SaveSelectedSkills() const {
  std::vector<std::string> selected;
  for (const SkillSlot& slot : skillSlots) {
    // Empty slots are written too, because the position in the list tells LoadSelectedSkills which
    // slot to fill.
    selected.push_back(slot.HasSkill() ? slot.Skill()->Id() : "");
  }
  SaveSystem::Settings().SetString(selectedSkillsDataKey,
                                   engine::ToJson(Envelope<std::string>{selected}));
}

}  // namespace game
