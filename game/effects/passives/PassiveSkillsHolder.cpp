/*
 * Starts a passive skill when it is added to a character and ends it when it is removed. A list
 * that comes with a source is also recorded under the identity of that source, so that it can be
 * taken back later without naming its passive skills.
 */
#include "game/effects/passives/PassiveSkillsHolder.h"

#include <algorithm>

#include "game/effects/passives/PassiveSkill.h"

namespace game {

void PassiveSkillsHolder::Add(std::shared_ptr<PassiveSkill> passiveSkill) {
  // Stored before it starts, so that it can already be found and removed while Initialize runs.
  passiveSkills.push_back(passiveSkill);
  passiveSkill->Initialize(owner);
}

void PassiveSkillsHolder::AddRange(const List& added) {
  for (const auto& each : added) Add(each);
}

void PassiveSkillsHolder::Remove(const PassiveSkill& passiveSkill) {
  auto last = std::find_if(passiveSkills.rbegin(), passiveSkills.rend(),
                           [&](const auto& each) { return each.get() == &passiveSkill; });
  if (last == passiveSkills.rend()) return;
  // The list may hold the last reference, so this one keeps the object alive until Terminate
  // returns.
  std::shared_ptr<PassiveSkill> removed = *last;
  // The base of a reverse iterator points one element further on. In [A, B, C] with B found,
  // last.base() is C and std::next(last).base() is B.
  passiveSkills.erase(std::next(last).base());
  removed->Terminate();
}

void PassiveSkillsHolder::RemoveRange(const List& removed) {
  for (const auto& each : removed) Remove(*each);
}

void PassiveSkillsHolder::AddRange(const List& added, const engine::Tracked& source) {
  AddRange(added);
  sources.push_back({engine::Identity(&source), added});
}

void PassiveSkillsHolder::RemoveFromSource(const engine::Tracked& source) {
  engine::Identity identity(&source);
  List removed;
  // The records are erased before any passive skill ends, so code that runs in Terminate finds the
  // sources already up to date.
  std::erase_if(sources, [&](const Source& each) {
    if (!(each.source == identity)) return false;
    removed.insert(removed.end(), each.passives.begin(), each.passives.end());
    return true;
  });
  RemoveRange(removed);
}

void PassiveSkillsHolder::Update(float deltaTime) {
  // Iterate over a copy, since passive skills may add and remove others. Those that have been
  // removed ignore the update.
  if (passiveSkills.empty()) return;
  for (const auto& each : List(passiveSkills)) each->Update(deltaTime);
}

}  // namespace game
