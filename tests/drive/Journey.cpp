// Lets the hero go through a location from one end to the other, like a player who takes care of
// the hero.
#include <algorithm>
#include <array>
#include <cstdio>
#include <set>
#include <stdexcept>

#include "engine/content/Assets.h"
#include "engine/device/DateTime.h"
#include "engine/object/SceneObject.h"
#include "engine/physics/Physics.h"
#include "game/characters/actors/MobCharacter.h"
#include "game/characters/actors/Player.h"
#include "game/core/GameTimer.h"
#include "game/core/GlobalEvents.h"
#include "game/foundation/GameTime.h"
#include "game/items/containers/PlayerItems.h"
#include "game/items/equipment/Equipment.h"
#include "game/items/equipment/EquipmentItem.h"
#include "game/items/potions/PotionUser.h"
#include "game/loot/pickups/ItemDropHolder.h"
#include "game/skills/Skill.h"
#include "game/skills/manager/ActiveSkillsManager.h"
#include "game/trade/shops/MerchantUI.h"
#include "game/world/chests/Chest.h"
#include "game/world/interaction/AutoCollect.h"
#include "game/world/locations/LocationManager.h"
#include "game/world/mechanisms/Lever.h"
#include "tests/drive/Driver.h"
#include "tests/drive/Errands.h"
#include "tests/drive/Fighter.h"

namespace drive {

using engine::Vector2;
using game::Player;

namespace {

constexpr double climb = 6;  // seconds that the hero needs to climb up to a chest and back

// Lets the hero pick up all kinds of items automatically.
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

// Counts what happens to the hero in fights: the damage by each kind of attacker, the hits, blocks,
// evasions, healing and kills. Also counts the items that the hero picks up.
class Wounds : public engine::Tracked {
 public:
  void WatchOver(Player& player) {
    if (watched == &player) return;
    watched = &player;
    game::Health& health = player.Stats().health;
    health.DamageTakenEvent.Add(this, &Wounds::OnDamage);
    health.EvadeEvent.Add(this, &Wounds::OnEvaded);
    health.DynamicValueChanged.Add(this, &Wounds::OnHealthChanged);
    health.RessurectEvent.Add(this, &Wounds::OnGotUp);
    share = game::GetCurrentCoef(health);
    player.AddKillHandler({this, &Wounds::OnKill});
    game::GlobalEvents::ItemPickedUpEvent.Add(this, &Wounds::OnPickedUp);
  }
  int Kills() const { return kills; }
  int GearFound() const { return gearFound; }
  double FindsWorth() const { return findsWorth; }
  // The names of the attackers that have done the most damage, and the percentage of each.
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
  // What happens on average in a minute of fighting. Lost health of 1.5 means one and a half times
  // the hero's full health.
  std::string DescribeMinute(double fought) const {
    char text[160];
    const double minutes = std::max(fought, 1.0) / 60;
    std::snprintf(text, sizeof text,
                  "a minute of fighting: %.0f hits, %.0f blocked, %.0f evaded; health %.1f lost, "
                  "%.1f won back",
                  blows / minutes, blocked / minutes, evaded / minutes, lost / minutes,
                  healed / minutes);
    return text;
  }

 private:
  void OnDamage(const game::HitResult& hit) {
    damages[hit.attacker ? hit.attacker->Object().name : "nobody"] += hit.damage;
    if (hit.isIndirect) return;
    ++blows;
    if (hit.blocked) ++blocked;
  }
  void OnEvaded() { ++evaded; }
  void OnHealthChanged(float current, float most) {
    const float change = current / most - std::exchange(share, current / most);
    (change < 0 ? lost : healed) += std::abs(change);
  }
  void OnGotUp() { healed -= 1; }
  void OnKill(game::Character&) { ++kills; }
  void OnPickedUp(game::Item& item, Vector2) {
    if (dynamic_cast<game::EquipmentItem*>(&item)) ++gearFound;
    findsWorth += game::MerchantUI::GetSellingPrice(item);
  }

  engine::Ref<Player> watched;
  int kills = 0;
  int gearFound = 0;
  double findsWorth = 0;  // the gold for which the hero could sell all items that were picked up
  int blows = 0, blocked = 0, evaded = 0;
  float share = 1;  // the hero's present health as a fraction of the full health
  float lost = 0, healed = 0;
  std::map<std::string, float> damages;
};

// Adds up the levels, gold and crystals that the hero gains in a location. After a death, the hero
// spends gold in town, which must not count. So call Look with isCounted = true before the hero
// shops, and with isCounted = false afterwards.
class Gains {
 public:
  void Look(Player& player, bool isCounted) {
    const game::Levels& levels = player.Levels();
    const auto& wallet = game::PlayerItems::Of(player).Wallet();
    const Sums now{levels.Lvl() + levels.CurrentExp() / levels.RequiredExp(),
                   static_cast<double>(wallet.Gold()), static_cast<double>(wallet.Crystals())};
    for (std::size_t i = 0; isCounted && i < now.size(); ++i) gained[i] += now[i] - last[i];
    last = now;
  }
  std::string DescribeMinute(double minutes, double findsWorth) const {
    char text[160];
    std::snprintf(text, sizeof text,
                  "a minute here brings %.1f %% of a level, %.0f gold, %.1f crystals, and finds "
                  "that sell for %.0f",
                  gained[0] * 100 / minutes, gained[1] / minutes, gained[2] / minutes,
                  findsWorth / minutes);
    return text;
  }

 private:
  using Sums = std::array<double, 3>;  // levels, gold, crystals
  Sums last{}, gained{};
};

// The ranks of all learned skills, the highest first, and the unused skill points: "4321+12".
std::string RanksOf(const Player& player) {
  std::string ranks;
  for (const game::ClassSkill& each : player.ActiveSkillsManager()->ClassSkills()) {
    if (each.skill->Learned()) ranks += std::to_string(each.skill->Rank());
  }
  std::ranges::sort(ranks, std::greater{});
  return ranks + "+" + std::to_string(player.ActiveSkillsManager()->Points());
}

bool IsQuiet(const View& view) {
  constexpr float far = 220;
  const auto& foes = view.There().foes;
  const float own = Player::Current()->Object().Position().x;
  return foes.empty() || std::abs(foes[0]->Object().Position().x - own) > far;
}

// A quest item that lies near the hero: no player would leave it behind. Null if there is none.
const engine::SceneObject* SpecialDrop(const View& view) {
  constexpr float inSight = 320;
  const float own = Player::Current()->Object().Position().x;
  for (const auto* each : view.There().drops) {
    const bool isSpecial = each->Item() && *each->Item()->Rarity() == game::Rarity::Special;
    if (isSpecial && std::abs(each->Object().Position().x - own) < inSight) return &each->Object();
  }
  return nullptr;
}

}  // namespace

// Opens a chest as if the hero had climbed up to it: moves the hero to the chest and back, and lets
// as much time pass as climbing takes. Returns false if the chest can't be opened.
bool Driver::OpenChest(game::Chest& chest) {
  if (!chest.TryOpen()) return false;
  Hold(std::set<engine::Key>());  // otherwise the hero would run on from the chest
  engine::SceneObject& player = Player::Current()->Object();
  const Vector2 before = player.Position();
  player.SetPosition(chest.Object().Position() + Vector2{0, 20});
  Run(climb / 2);
  // First lift the hero off the platform below the chest. While the hero stands on a one-way
  // platform, all one-way platforms are solid. After the way back, they would block the hero.
  player.SetPosition(chest.Object().Position() + Vector2{0, 60});
  Run(frameLength);
  player.SetPosition(before);
  return true;
}

// Revives the dead hero, and leads the hero back to the same location.
void Driver::GetUp() {
  const engine::Ref place = &game::LocationManager::Instance()->CurrentLocation()->Asset();
  std::printf("died in %s, at %.0f\n", place->Id().c_str(),
              Player::Current()->Object().Position().x);
  std::fflush(stdout);
  Hold(std::set<engine::Key>());
  Run(6);  // until the offer to watch an advertisement expires
  Expect({"GameOver"}, true);
  Run(1);
  Tap({"GameOver/Revive"});
  Run(3);
  // A revived hero wakes up in town. If the location was opened by a map (an item), its asset no
  // longer exists now. Then `place` is null, and the hero needs another map. Maps are expensive, so
  // don't spend the gold on errands.
  if (place) Errands(*Player::Current(), App().world.Get<engine::Assets>()).Do();
  ComeBack(place);
}

void Driver::LookAfterHero() {
  if (!hands) TakeEverything(*Player::Current());
  TakeCareOf(*Player::Current());
}

void Driver::Walk(const Words& words) {
  const double longest = care == Care::Full ? 600 : 7200;
  constexpr double waitsForFoes = 10, looksAfterItself = 3, triesToFetch = 20;
  constexpr float near = 8;
  double fetched = 0;
  CarefulFighter fighter(care);
  double there = 0, cared = 0, looked = 0;
  for (double walked = 0;; walked += aLook) {
    if (Player::Current()->Dead()) GetUp();
    if (walked > looked + 1) {
      looked = walked;
      ReadGuide();
    }
    if (!TryFindInScene(words[0]) && words.size() > 1) {
      Do("show " + words[1]);
      Run(2);
    }
    Player& player = *Player::Current();
    const float own = player.Object().Position().x;
    const View view{App().world.scene, App().world.Get<engine::Physics>()};
    const engine::SceneObject* drop = fetched < triesToFetch ? SpecialDrop(view) : nullptr;
    if (drop) fetched += aLook;
    const float goal = (drop ? *drop : InScene(words[0])).Position().x;
    const float way = goal - own;
    if (walked > longest)
      Fail("the hero is still " + std::to_string(way) + " units from " + words[0]);
    const bool isQuiet = IsQuiet(view);
    if (!drop && std::abs(way) < near) {
      // Wait until no monster is near, but not forever: some monsters can neither be reached nor
      // reach the hero.
      there += aLook;
      if (isQuiet || there > waitsForFoes) break;
    }
    if (isQuiet && walked > cared + looksAfterItself) {
      cared = walked;
      LookAfterHero();
    }
    fighter.goal = goal;
    Hold(fighter.Keys(view));
    Run(aLook);
  }
  Hold(std::set<engine::Key>());
  Run(0.3);
}

// Pulls a lever near this position, as if the hero had climbed up to it. Called when the hero gets
// no further, since a lever may open the way. Returns false if there is no such lever.
bool Driver::PullLever(float place) {
  constexpr float near = 420;
  for (auto* lever : App().world.scene.FindAll<game::Lever>()) {
    const bool isNear = std::abs(lever->Object().Position().x - place) < near;
    if (!isNear || lever->CurrentState() == game::LeverState::Right) continue;
    lever->Switch();
    Run(climb / 2);
    return true;
  }
  return false;
}

void Driver::Journey(const Words& words) {
  // Seconds without an enemy or any progress, after which the test fails.
  constexpr double patience = 40;
  constexpr std::size_t givesUpAfter = 10;  // number of deaths; by then the hero's gear is worn out
  const std::string lead = words[0], goal = words[1];
  const double longest = Number(words[2]) * 60;
  const bool isCareful = words.size() < 4 || words[3] != "brute";
  CarefulFighter careful(care);
  Fighter brute;
  Fighter& fighter = isCareful ? careful : brute;
  Wounds wounds;
  auto arrive = [&] {
    if (!hands) TakeEverything(*Player::Current());
    wounds.WatchOver(*Player::Current());
  };
  if (lead != "-") {
    Do("show " + lead);
    Run(2);
  }
  arrive();
  Gains gains;
  gains.Look(*Player::Current(), false);
  const int levelBefore = Player::Current()->Lvl();
  std::vector<float> deaths;  // x positions at which the hero died
  double played = 0, cared = 0, moved = 0, won = 0, fought = 0;
  int kills = 0;
  int drunk = 0;
  bool isSated = false;
  float furthest = 0, place = 0;
  bool arrived = false;
  while (!arrived && played < longest && deaths.size() < givesUpAfter) {
    Player& player = *Player::Current();
    if (player.Dead()) {
      deaths.push_back(player.Object().Position().x);
      gains.Look(player, true);
      GetUp();
      arrive();
      gains.Look(*Player::Current(), false);
      furthest = 0;
      continue;
    }
    if (game::GameTime::IsPaused()) ReadGuide();
    const View view{App().world.scene, App().world.Get<engine::Physics>()};
    place = player.Object().Position().x;
    const bool isQuiet = IsQuiet(view);
    if (place > furthest + 5 || !isQuiet) moved = played;
    if (place > furthest + 5 || wounds.Kills() > std::exchange(kills, wounds.Kills())) won = played;
    if (played > moved + patience) {
      Fail("the hero gets no further than " + std::to_string(place) + ", " +
           std::to_string(player.Object().Position().y));
    }
    furthest = std::max(furthest, place);
    // A gate may be closed until all monsters are dead. So when the hero gets no further, go back
    // to the monsters that the hero has passed.
    const auto& foes = view.There().foes;
    const bool turnsBack = played > moved + patience / 2 && !foes.empty();
    careful.goal = turnsBack ? foes[0]->Object().Position().x : CarefulFighter().goal;
    const double before = played;
    // After a while without progress, pull a lever, even if monsters are near: some monsters never
    // come down to the hero.
    if (played > won + 15 && PullLever(place)) {
      played += climb;
      won = played;
    }
    if (isCareful && isQuiet && played > cared + 3) {
      cared = played;
      TakeCareOf(player);
      for (auto* chest : App().world.scene.FindAll<game::Chest>()) {
        const bool isNear = std::abs(chest->Object().Position().x - place) < 100;
        if (isNear && OpenChest(*chest)) played += climb;
      }
    }
    // If the code above has let time pass, the monsters in "view" may no longer exist. So begin
    // again with a new view.
    if (played > before) continue;
    const engine::SceneObject* end = TryFindInScene(goal);
    // In world units. The hero may have run past the goal, up to the wall behind it.
    constexpr float atTheEnd = 45;
    arrived = end && isQuiet && std::abs(end->Position().x - place) < atTheEnd;
    const auto& health = player.Stats().health;
    const bool rests = isCareful && care == Care::Full && isQuiet &&
                       health.CurrentValue() < health.MaxValue() * 0.6f && played < moved + 15;
    Hold(rests ? std::set<engine::Key>() : fighter.Keys(view));
    Run(aLook);
    played += aLook;
    if (!isQuiet) fought += aLook;
    const bool wasSated =
        std::exchange(isSated, player.Object().Get<game::PotionUser>()->InCooldown());
    if (isSated && !wasSated) ++drunk;
  }
  Hold(std::set<engine::Key>());
  Player& player = *Player::Current();
  std::printf(
      "%-8s %-10s level %2d to %2d  kills %3d in %4.1f s each  potions %2d  deaths %2zu  gear %4d "
      "of %2d  ranks %-12s %4.1f min "
      "%s %s\n",
      std::string(engine::NameOf(player.Class())).c_str(), lead.substr(lead.rfind('_') + 1).c_str(),
      levelBefore, player.Lvl(), wounds.Kills(), fought / std::max(wounds.Kills(), 1), drunk,
      deaths.size(), player.Object().Get<game::Equipment>()->GearScore(), wounds.GearFound(),
      RanksOf(player).c_str(), played / 60,
      arrived ? "" : ("no further than " + std::to_string(static_cast<int>(place))).c_str(),
      wounds.Describe().c_str());
  std::printf("         %s\n", wounds.DescribeMinute(fought).c_str());
  gains.Look(player, true);
  std::printf("         %s\n", gains.DescribeMinute(played / 60, wounds.FindsWorth()).c_str());
  for (float at : deaths) std::printf("%s%.0f", at == deaths[0] ? "         died at " : ", ", at);
  if (!deaths.empty()) std::printf("\n");
  std::fflush(stdout);
  minutesSinceTown += played / 60;
}

// Does the errands in town. Shops get new goods when the date has advanced far enough. The game
// runs faster than real time here, so first moves the date forward by the time that has passed in
// the game.
void Driver::DoErrands() {
  if (game::LocationManager::Instance()->CurrentLocation()->Asset().Id() != "larkmoor") GoHome();
  if (!beganAt) beganAt = engine::DateTime::Now();
  engine::DateTime::SetNow(beganAt->AddSeconds(game::GameTimer::CurrentTime()));
  Player& player = *Player::Current();
  Errands errands(player, App().world.Get<engine::Assets>());
  errands.Do();
  std::printf("         %s\n", errands.Describe(goldLeftInTown, minutesSinceTown).c_str());
  std::fflush(stdout);
  goldLeftInTown = game::PlayerItems::Of(player).Wallet().Gold();
  minutesSinceTown = 0;
  Run(1);
}

}  // namespace drive
