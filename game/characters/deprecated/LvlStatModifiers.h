#pragma once

#include <string>
#include <vector>

#include "engine/object/Event.h"
#include "game/characters/stats/StatModifier.h"

namespace game {

class Stats;

// Attributes that players could raise in a former version of the game, by one point for each level.
// Nothing creates this object any more. But characters from that version still have a save file
// with their attributes.
class LvlStatModifiers : public engine::Tracked {
 public:
  struct Data {
    int AvailablePoints = 0;
    int Strength = 0;
    int Stamina = 0;
    int Dexterity = 0;
    int Intelligence = 0;
    static void Describe(engine::Description<Data>& d);
  };

  // Loads the attributes that are saved for this character.
  LvlStatModifiers(const std::string& characterId, Stats& ownerStats);

  int AvailablePoints() const { return data.AvailablePoints; }
  void AddStr() { AddModifier(data.Strength); }
  void AddSta() { AddModifier(data.Stamina); }
  void AddDex() { AddModifier(data.Dexterity); }
  void AddInt() { AddModifier(data.Intelligence); }
  void ChangePoints(int points) { data.AvailablePoints = points; }
  // Takes all points back from the attributes, so that the player can spend them again, and saves.
  void Reset();
  void Save() const;
  void ApplyModifiers();

  engine::Event<> Changed;

 private:
  void AddModifier(int& attribute);

  std::string saveKey;
  Data data;
  Stats& stats;
  std::vector<StatModifier> givenModifiers;
};

}  // namespace game
