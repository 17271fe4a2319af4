// Plays a place from one end to the other, as a player would who takes care of the hero.
#include <algorithm>
#include <cstdio>
#include <set>
#include <stdexcept>

#include "engine/object/SceneObject.h"
#include "engine/physics/Physics.h"
#include "game/characters/actors/MobCharacter.h"
#include "game/characters/actors/Player.h"
#include "game/effects/passives/tree/SkillTree.h"
#include "game/foundation/ActionData.h"
#include "game/items/ItemTraits.h"
#include "game/items/containers/PlayerItems.h"
#include "game/items/equipment/Equipment.h"
#include "game/items/equipment/EquipmentItem.h"
#include "game/skills/Skill.h"
#include "game/skills/manager/ActiveSkillsManager.h"
#include "game/world/chests/Chest.h"
#include "game/world/interaction/AutoCollect.h"
#include "game/world/locations/LocationManager.h"
#include "tests/drive/Driver.h"
#include "tests/drive/Fighter.h"

namespace drive {

using engine::Vector2;
using game::Player;

namespace {

constexpr double climb = 6;  // seconds up to a chest and back

// Leaves nothing lying about.
void TakeEverything(Player& player) {
  auto& collects = *player.Object().GetInChildren<game::AutoCollect>(true);
  for (auto& block : collects.Blocks()) {
    block.Enabled = true;
    for (int i = 0; i < 20; ++i) {
      block.rarities.SetValue(static_cast<game::Rarity>(i), true);
      if (block.subrarities) block.subrarities->SetValue(static_cast<game::Subrarity>(i), true);
      if (block.types) block.types->SetValue(static_cast<game::EquipmentTypeEnum>(i), true);
    }
  }
}

// What is broken does nothing.
float WorthOf(const game::Equipment& worn) {
  float worth = 0;
  for (const auto& item : worn.GetItems()) {
    auto* gear = dynamic_cast<game::EquipmentItem*>(item.get());
    if (gear && gear->CurrentDurability() > 0) worth += 1 + gear->GetTotalGearScore();
  }
  return worth;
}

// Wears what is better and throws the rest away, and learns whatever there are books and points
// for. How many pieces of gear it has looked at.
int TakeCareOf(Player& player) {
  int found = 0;
  auto& worn = *player.Object().Get<game::Equipment>();
  for (const auto& item : game::PlayerItems::Of(player).Inventory().GetItems()) {
    if (auto* gear = dynamic_cast<game::EquipmentItem*>(item.get())) {
      ++found;
      const float before = WorthOf(worn);
      const auto wornBefore = worn.GetItems();
      if (gear->CanUse(player) && worn.CanEquip(*item)) worn.Equip(item);
      if (WorthOf(worn) < before) {
        for (const auto& old : wornBefore) {
          if (old && !worn.Contains(*old)) worn.Equip(old);
        }
      }
      for (const auto& left : game::PlayerItems::Of(player).Inventory().GetItems()) {
        if (dynamic_cast<game::EquipmentItem*>(left.get())) left->Destroy();
      }
      break;  // the next one when it looks again
    } else if (dynamic_cast<game::ISkillBook*>(item.get())) {
      dynamic_cast<game::IHasActions&>(*item).GetActionsData().back().Action(player);
    }
  }
  auto& skills = *player.ActiveSkillsManager();
  for (const game::ClassSkill& each : skills.ClassSkills()) {
    if (!each.skill->Learned()) continue;
    // Rather two good skills than many poor ones.
    const bool isFavourite = &each - skills.ClassSkills().data() < 2;
    while ((isFavourite || skills.ClassSkills()[1].skill->Rank() > 2) &&
           each.skill->CanBeUpgraded() && skills.TryUpgradeSkill(each.skill.Get())) {
    }
    const bool isAtHand = std::ranges::any_of(
        skills.SkillSlots(), [&](const auto& slot) { return slot.Skill() == each.skill.Get(); });
    if (!isAtHand) skills.TryEquipSkill(*each.skill);
  }
  auto& tree = *player.Object().GetInChildren<game::SkillTree>(true);
  for (game::SkillTreeNode& node : tree.Nodes()) node.TryLearn();
  return found;
}

// Who hurts the hero, by names.
class Wounds : public engine::Tracked {
 public:
  void WatchOver(Player& player) {
    player.Stats().health.DamageTakenEvent.Add(this, &Wounds::OnDamage);
  }
  // Who did most of it.
  std::string Describe() const {
    float all = 0;
    for (const auto& [name, damage] : damages) all += damage;
    std::vector<std::pair<float, std::string>> worst;
    for (const auto& [name, damage] : damages) worst.emplace_back(damage / all, name);
    std::ranges::sort(worst, std::greater{});
    worst.resize(std::min<std::size_t>(worst.size(), 4));
    std::string text;
    for (const auto& [share, name] : worst) {
      text += "  " + name + " " + std::to_string(static_cast<int>(share * 100)) + "%";
    }
    return text;
  }

 private:
  void OnDamage(const game::HitResult& hit) {
    damages[hit.attacker ? hit.attacker->Object().name : "nobody"] += hit.damage;
  }

  std::map<std::string, float> damages;
};

// The best first, and what is left to spend: "4321+12".
std::string RanksOf(const Player& player) {
  std::string ranks;
  for (const game::ClassSkill& each : player.ActiveSkillsManager()->ClassSkills()) {
    if (each.skill->Learned()) ranks += std::to_string(each.skill->Rank());
  }
  std::ranges::sort(ranks, std::greater{});
  return ranks + "+" + std::to_string(player.ActiveSkillsManager()->Points());
}

// The id of the place.
std::string Whereabouts() {
  return game::LocationManager::Instance()->CurrentLocation()->Asset().Id();
}

bool IsQuiet(const View& view) {
  constexpr float far = 220;
  const auto foes = view.Foes();
  const float own = Player::Current()->Object().Position().x;
  return foes.empty() || std::abs(foes[0]->Object().Position().x - own) > far;
}

}  // namespace

// Opens it as somebody who has climbed there. Whether it was closed.
bool Driver::OpenChest(game::Chest& chest) {
  if (!chest.TryOpen()) return false;
  engine::SceneObject& player = Player::Current()->Object();
  const Vector2 before = player.Position();
  player.SetPosition(chest.Object().Position() + Vector2{0, 20});
  Run(climb / 2);
  player.SetPosition(before);
  return true;
}

Driver::Trek Driver::GoTo(const std::string& goal, double longest, bool isCareful,
                          const std::function<void()>& setsOut) {
  constexpr int framesForALook = 4;
  constexpr double patience = 40;  // seconds without an enemy or a way on
  constexpr float outOfSight = 1e6f;
  CarefulFighter careful;
  Fighter brute;
  Fighter& fighter = isCareful ? careful : brute;
  Trek trek;
  double cared = 0, moved = 0;
  float nearest = outOfSight;
  setsOut();
  while (!trek.arrived && trek.played < longest) {
    Player& player = *Player::Current();
    if (player.Dead()) {
      trek.deaths.push_back(player.Object().Position().x);
      Hold(std::set<engine::Key>());
      Run(6);  // long enough to decline a film
      Expect({"GameOver"}, true);
      Run(1);
      Tap({"GameOver/Revive"});
      Run(3);
      setsOut();
      nearest = outOfSight;
      continue;
    }
    const View view{App().world.scene, App().world.Get<engine::Physics>()};
    const float place = player.Object().Position().x;
    const engine::SceneObject* end = TryFindInScene(goal);
    const float way = (end ? end->Position().x : outOfSight) - place;
    fighter.Head(way < 0 ? -1.f : 1.f);
    const bool isQuiet = IsQuiet(view);
    if (std::abs(way) < nearest - 5 || !isQuiet) moved = trek.played;
    if (trek.played > moved + patience) {
      Fail("no way to " + goal + " at " + std::to_string(place) + ", " +
           std::to_string(player.Object().Position().y));
    }
    nearest = std::min(nearest, std::abs(way));
    trek.furthest = place;
    if (isCareful && isQuiet && trek.played > cared + 3) {
      cared = trek.played;
      trek.found += TakeCareOf(player);
      for (auto* chest : App().world.scene.FindAll<game::Chest>()) {
        const bool isNear = std::abs(chest->Object().Position().x - place) < 100;
        if (isNear && OpenChest(*chest)) trek.played += climb;
      }
    }
    trek.arrived = end && isQuiet && std::abs(way) < 30;
    const auto& health = player.Stats().health;
    const bool rests = isCareful && isQuiet && health.CurrentValue() < health.MaxValue() * 0.6f &&
                       trek.played < moved + 15;
    Hold(rests || trek.arrived ? std::set<engine::Key>() : fighter.Keys(view));
    Run(frameLength * framesForALook);
    trek.played += frameLength * framesForALook;
  }
  Hold(std::set<engine::Key>());
  return trek;
}

void Driver::Journey(const Words& words) {
  const std::string lead = words[0];
  const bool isCareful = words.size() < 4 || words[3] != "brute";
  Wounds wounds;
  auto travel = [&] {
    Do("show " + lead);
    Run(2);
  };
  travel();
  const std::string goesThrough = Whereabouts();
  const int levelBefore = Player::Current()->Lvl();
  const Trek trek = GoTo(words[1], Number(words[2]) * 60, isCareful, [&] {
    if (Whereabouts() != goesThrough) travel();
    TakeEverything(*Player::Current());
    wounds.WatchOver(*Player::Current());
  });
  Player& player = *Player::Current();
  std::printf(
      "%-8s %-10s level %2d to %2d  deaths %2zu  gear %4d of %2d  ranks %-12s %4.1f min %s %s\n",
      std::string(engine::NameOf(player.Class())).c_str(), lead.substr(lead.rfind('_') + 1).c_str(),
      levelBefore, player.Lvl(), trek.deaths.size(),
      player.Object().Get<game::Equipment>()->GearScore(), trek.found, RanksOf(player).c_str(),
      trek.played / 60,
      trek.arrived ? ""
                   : ("no further than " + std::to_string(static_cast<int>(trek.furthest))).c_str(),
      wounds.Describe().c_str());
  for (float at : trek.deaths) std::printf("%s%.0f", at == trek.deaths[0] ? "         fell at " : ", ", at);
  if (!trek.deaths.empty()) std::printf("\n");
  std::fflush(stdout);
}

// The same on the hero's own feet from where he is, as far as the place goes.
void Driver::Walk(const Words& words) {
  const std::string place = Whereabouts();
  const double longest = words.size() > 1 ? Number(words[1]) * 60 : 600;
  const Trek trek = GoTo(words[0], longest, true, [&] {
    if (Whereabouts() != place) Fail("got up in " + Whereabouts());
    TakeEverything(*Player::Current());
  });
  walked += trek.played;
  const Player& player = *Player::Current();
  std::printf("%5.1f min  %-12s %-14s level %2d  gold %6d  gear %4d  deaths %zu\n", walked / 60,
              place.c_str(), words[0].c_str(), player.Lvl(),
              game::PlayerItems::Of(player).Wallet().Gold(),
              player.Object().Get<game::Equipment>()->GearScore(), trek.deaths.size());
  std::fflush(stdout);
  if (!trek.arrived) Fail("no further than " + std::to_string(trek.furthest));
}

// Goes to somebody and chooses what is to be talked about. Whatever the button is called with which
// one agrees.
void Driver::Talk(const Words& words) {
  constexpr double aMoment = 0.4;
  Walk({words[0]});
  Run(aMoment);
  for (const char* action : {"Interactions/Action1", "Interactions/Action2"}) {
    if (Sees("", "Person")) break;
    Tap({action});
    Run(aMoment);
  }
  Tap({"Person/" + words[1]});
  Run(aMoment);
  for (const char* agree : {"Accept", "Okay", "Finish"}) {
    if (!Sees("", agree)) continue;
    Tap({agree});
    break;
  }
  Run(aMoment);
  if (Sees("", "Person")) Tap({"Person/Close"});
  Run(aMoment);
}

}  // namespace drive
