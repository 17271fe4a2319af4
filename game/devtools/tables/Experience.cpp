/*
 * Prints experience per level to standard output, as an aligned comparison or as JSON. Both
 * functions run from level 1 to Levels::MAX_LVL. The comparison takes its first figures from the
 * formula asset and the others from static functions, and keeps a running total for each formula.
 */
#include "game/devtools/tables/Experience.h"

#include <cstdint>
#include <cstdio>

#include "engine/App.h"
#include "engine/content/Assets.h"
#include "game/characters/stats/Formulas.h"
#include "game/characters/stats/Levels.h"

namespace game {

void PrintExperience(engine::App& app) {
  constexpr int steepCurveEnds = 100;
  const auto formula = app.world.Get<engine::Assets>().Get<LevelExpFormula>("formulas/level_exp");
  const LevelStatIncreasementFormula stats;
  const OldStatIncreaseFormula oldStats;
  std::printf("%5s%12s%14s%14s%16s%14s%16s%8s%8s\n", "Lvl", "Exp", "Total", "Old", "Total", "New",
              "Total", "Stats", "Old");
  std::int64_t total = 0, totalOld = 0, totalNew = 0;
  for (int lvl = 1; lvl <= Levels::MAX_LVL; ++lvl) {
    const auto exp = static_cast<std::int64_t>(formula->Evaluate(lvl));
    const std::int64_t old = LevelExpFormula::GetExpOld(lvl);
    std::printf("%5d%12ld%14ld%14ld%16ld", lvl, exp, total += exp, old, totalOld += old);
    if (lvl <= steepCurveEnds) {
      const std::int64_t latest = LevelExpFormula::GetExpNew(lvl);
      std::printf("%14ld%16ld", latest, totalNew += latest);
    } else {
      // Fills the 14 and 16 columns of the two figures left out, so that the stats stay under
      // their headings.
      std::printf("%30s", "");
    }
    std::printf("%8.2f%8.2f\n", stats.Evaluate(lvl), oldStats.Evaluate(static_cast<float>(lvl)));
  }
}

void PrintExperienceTable(engine::App&) {
  std::printf("{\n  \"$class\": \"LevelExpFormula\",\n  \"lvlExperience\": [\n");
  for (int lvl = 1; lvl <= Levels::MAX_LVL; ++lvl) {
    // JSON allows no comma after the last entry.
    std::printf("    {\"key\": %d, \"value\": %d}%s\n", lvl, LevelExpFormula::GetExpOld(lvl),
                lvl < Levels::MAX_LVL ? "," : "");
  }
  std::printf("  ]\n}\n");
}

}  // namespace game
