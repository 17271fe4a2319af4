/*
 * Simulates blows between each hero class and an ordinary monster of the same level, and prints
 * how many of them either side needs. PrintBalance and PrintGrowth choose the levels and the
 * equipment, and PrintFights goes through all combinations. Fight makes a new pair for each of
 * them and lets Count measure both directions. Class rows are printed at once, while their means
 * are collected for the rows at the end.
 */
#include "game/devtools/tables/Fights.h"

#include <cstdio>
#include <map>

#include "engine/App.h"
#include "engine/object/SceneObject.h"
#include "game/characters/actors/MobCharacter.h"
#include "game/characters/actors/Player.h"
#include "game/devtools/tables/TrialHeroes.h"
#include "game/items/ItemFiles.h"
#include "game/items/equipment/Equipment.h"
#include "game/items/equipment/EquipmentItem.h"
#include "game/items/equipment/Sockets.h"

namespace game {
namespace {

struct Fit {
  const char* name;
  const char* rarity = nullptr;  // rarity of all worn gear; null for the starting gear
  bool tree = false;
  const char* gems = nullptr;  // rarity of the gems in all sockets; null for no gems
};

// Average numbers of attacks: by the hero to kill the foe, and by the foe to kill the hero.
struct Blows {
  double toKill = 0, toDie = 0;
};

// Adds as many sockets as possible, and fills them alternately with gems for damage and with gems
// for health.
void InsertGems(Player& hero, const std::string& rarity) {
  int count = 0;
  for (ItemSlot& slot : Equipment::Of(hero).Slots()) {
    auto* piece = dynamic_cast<EquipmentItem*>(slot.Item().get());
    if (!piece) continue;
    while (piece->GemContainer().TryAddSocket()) {
      // The count runs on across all pieces, so a piece can also begin with an emerald if the one
      // before it ended with a ruby.
      const std::string kind = ++count % 2 ? "ruby_" : "emerald_";
      const auto gem = ItemFiles::Instance()->TryGetItemBase(kind + rarity)->GetItemInstance();
      piece->GemContainer().Sockets().back().ForceInsertItem(gem);
    }
  }
}

// Divides the target's health and shield by the mean damage of 400 blows. With 120 points and 4000
// damage in total, the mean is 10 and the result is 12.
double Count(Character& from, Character& to) {
  constexpr int tries = 400;
  double damage = 0;
  for (int i = 0; i < tries; ++i) {
    damage += Apply({&from, 1, AttackType::Melee, DamageType::Physic}, to).damage;
  }
  const Stats& stats = to.Stats();
  return (stats.health.MaxValue() + stats.energyShield.Value()) * tries / damage;
}

Blows Fight(engine::App& app, const std::string& className, int lvl, const Fit& fit) {
  Player& hero = MakeHero(app, className, lvl);
  if (fit.tree) LearnTree(hero);
  if (fit.rarity) Wear(hero, fit.rarity);
  // Comes after Wear, because the gems go into the pieces that the hero has on.
  if (fit.gems) InsertGems(hero, fit.gems);
  MobCharacter& foe = MakeOrdinaryFoe(app, lvl);
  const Blows blows{Count(hero, foe), Count(foe, hero)};
  foe.Object().Destroy();
  hero.Object().Destroy();
  app.Frame(0.02, false);
  return blows;
}

void PrintRow(const std::string& name, const Fit& fit, const std::vector<Blows>& row) {
  // The widths 9 and 22 add up to the 31 of the heading, and each pair of figures takes 13
  // columns, like the level above it.
  std::printf("\n%-9s%-22s", name.c_str(), fit.name);
  for (const Blows& blows : row) std::printf("%6.1f /%5.1f", blows.toKill, blows.toDie);
}

void PrintFights(engine::App& app, const std::vector<int>& lvls, const std::vector<Fit>& fits) {
  std::printf(
      "Basic attacks that kill an ordinary monster of the same level / attacks of the monster that "
      "kill the hero\n\n%-31s",
      "");
  for (int lvl : lvls) std::printf("%13d", lvl);
  // The keys are addresses of the elements of fits, so that vector mustn't change in the meantime.
  std::map<const Fit*, std::vector<Blows>> means;
  for (const std::string& className : classNames) {
    std::printf("\n");
    for (const Fit& fit : fits) {
      std::vector<Blows> row;
      // Creates zeros for the first class only. For later classes the size is already right, and
      // the sums stay.
      means[&fit].resize(lvls.size());
      for (std::size_t i = 0; i < lvls.size(); ++i) {
        row.push_back(Fight(app, className, lvls[i], fit));
        means[&fit][i].toKill += row[i].toKill / static_cast<double>(classNames.size());
        means[&fit][i].toDie += row[i].toDie / static_cast<double>(classNames.size());
      }
      PrintRow(&fit == &fits.front() ? className : "", fit, row);
    }
  }
  std::printf("\n");
  for (const Fit& fit : fits) PrintRow(&fit == &fits.front() ? "all" : "", fit, means[&fit]);
  std::printf("\n");
}

}  // namespace

void PrintBalance(engine::App& app) {
  PrintFights(app, {1, 5, 10, 15, 20}, {{"first gear"}, {"common", "common"}, {"epic", "epic"}});
}

void PrintGrowth(engine::App& app) {
  PrintFights(app, {20, 30, 45, 60, 100, 150, 200},
              {{"common", "common", true},
               {"epic", "epic", true},
               {"legendary", "legendary", true},
               {"legendary, epic gems", "legendary", true, "epic"}});
}

}  // namespace game
