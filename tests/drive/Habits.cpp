// Lets the simulated player do what few players do, but what the story has to cope with: give up
// quests, and rest before a fight.
#include <algorithm>
#include <cstdio>

#include "engine/object/SceneObject.h"
#include "engine/physics/Physics.h"
#include "game/characters/actors/Player.h"
#include "game/quests/QuestNote.h"
#include "game/world/locations/LocationManager.h"
#include "game/world/spawners/VisualZoneEnemySpawner.h"
#include "tests/drive/Driver.h"
#include "tests/drive/Fighter.h"

namespace drive {

using game::Player;

void Driver::GiveUp(const std::string& title) {
  constexpr double aMoment = 0.4;
  Tap({"Hud/Head"});
  Run(aMoment);
  if (Sees("Tabs", title)) Tap({"Tabs/" + title});
  Run(aMoment);
  if (!Sees("Quest", title)) Fail("\"" + title + "\" isn't in the quest log");
  Tap({"Abandon"});
  Run(aMoment);
  Tap({"Popups/Button"});
  Run(aMoment);
  Press("Escape", true);
  Press("Escape", false);
  Run(aMoment);
}

// Called after each talk about a quest. After the first talk, and again after the second one, gives
// the quest up and repeats all talks so far, to take it on again. This tests that an abandoned
// quest can be begun anew.
void Driver::Doubt(const std::string& person, const std::string& title) {
  const auto& taken = game::QuestNote::Of(*Player::Current()).TakenQuests();
  if (std::ranges::find(taken, title, &game::Quest::GetLocalizedName) == taken.end()) return;
  Words& people = talkedTo[title];
  people.push_back(person);
  auto isHere = [this](const std::string& each) { return TryFindInScene(each) != nullptr; };
  // All these NPCs have to be in this location, because the hero has to talk to them again. Only
  // the last one may be gone: for example, a "talk" to a quill means that the hero takes the quill
  // along.
  if (people.size() > 2 || !std::all_of(people.begin(), people.end() - 1, isHere)) return;
  std::printf("gives up \"%s\" and begins anew\n", title.c_str());
  GiveUp(title);
  doubts = false;
  for (const std::string& each : Words(people)) Talk({each, title});
  doubts = true;
}

// When a group of monsters has just appeared, lets the hero rest for a while.
void Driver::WatchGroups() {
  const auto* manager = game::LocationManager::Instance();
  game::Location* location = manager ? manager->CurrentLocation() : nullptr;
  if (location && location != watched.Get()) {
    watched = location;
    for (auto* group : location->Object().GetAllInChildren<game::VisualZoneEnemySpawner>(true)) {
      group->TriggerEvent.Add(this, &Driver::OnGroupCame);
    }
  }
  if (std::exchange(groupCame, false)) Rest();
}

void Driver::Rest() {
  constexpr double aWhile = 25;
  rests = false;
  const std::set<engine::Key> before = held;
  CarefulFighter fighter(care);
  for (double rested = 0; rested < aWhile && !Player::Current()->Dead(); rested += frameLength) {
    const View view{App().world.scene, App().world.Get<engine::Physics>()};
    fighter.goal = Player::Current()->Object().Position().x;
    Hold(fighter.Keys(view));
    Run(frameLength);
  }
  Hold(before);
  rests = true;
}

}  // namespace drive
