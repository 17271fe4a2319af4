/*
 * Turns experience into levels. Both GiveExp functions lead to CheckExp, which calls LevelUp until
 * the rest is too small for another level. SetLvl and SetExp set the state directly, without
 * LvlUpEvent.
 */
#include "game/characters/stats/Levels.h"

#include <algorithm>

#include "game/characters/CharacterFiles.h"
#include "game/characters/stats/Formulas.h"
#include "game/characters/stats/Stat.h"

namespace game {

void Levels::SetLvl(int level) {
  lvl = std::clamp(level, 1, MAX_LVL);
  requiredExp = CharacterFiles::Instance()->levelExpFormula->Evaluate(lvl);
  LvlChanged(lvl);
  ChangedEvent();
}

void Levels::SetExp(float exp) {
  currentExp = std::max(exp, 0.0f);
  ExpChanged(currentExp, requiredExp);
}

void Levels::GiveExp(const IExpGiver& giver) {
  // A giver five levels higher counts 1.5 times, one ten or more levels higher twice.
  float factor = 1 + static_cast<float>(giver.Lvl() - lvl) / 10;
  GiveExp(giver.Exp() * std::clamp(factor, 0.0f, 2.0f));
}

void Levels::GiveExp(float amount) {
  // The limit applies to the amount before expGain scales it.
  if (amount < 1 || lvl == MAX_LVL) return;
  float added = amount * expGain.Value() / 100;
  currentExp += added;
  CheckExp();
  ExpGiven(added);
}

void Levels::CheckExp() {
  while (true) {
    if (lvl == MAX_LVL) currentExp = 0;
    ExpChanged(currentExp, requiredExp);
    if (currentExp < requiredExp || lvl == MAX_LVL) return;
    // Save the surplus now, because LevelUp sets currentExp to 0: 250 with 100 required leaves 150
    // for the next level.
    float left = currentExp - requiredExp;
    LevelUp();
    // Add to currentExp instead of setting it, because listeners of LvlUpEvent may have given
    // experience, too.
    currentExp += left;
  }
}

void Levels::LevelUp() {
  ++lvl;
  currentExp = 0;
  requiredExp = CharacterFiles::Instance()->levelExpFormula->Evaluate(lvl);
  LvlUpEvent();
  LvlChanged(lvl);
  ChangedEvent();
}

}  // namespace game
