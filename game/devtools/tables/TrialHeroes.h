// Heroes and monsters with which the tables calculate.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "game/foundation/Class.h"

namespace engine {
class App;
}

namespace game {

class EquipmentItem;
class MobCharacter;
class Player;

// Monsters that a player kills in an hour who also explores, reads and talks. The automatic player
// of tests/drive/evening, who only fights, kills some 650.
constexpr int killsAnHour = 400;

// How much gold the store gives for one crystal.
constexpr double goldForACrystal = 10;

// The names of the classes in the keys of their content files.
extern const std::vector<std::string> classNames;

// Creates a character of this level with its starting gear, and makes it the current player.
Player& MakeHero(engine::App& app, const std::string& className, int lvl);
// Creates a goblin without any of the random traits that make monsters stronger or weaker.
MobCharacter& MakeOrdinaryFoe(engine::App& app, int lvl);

// The lines of gear that a class wears, one for each slot, the weapon first. A line is the first
// part of an item's id: "helmet" in helmet_5_rare.
std::vector<std::string> GearLinesOf(Class characterClass);
// Creates the best piece of a line that can be worn at this level, raised to that level.
std::shared_ptr<EquipmentItem> MakeGear(const std::string& line, const std::string& rarity,
                                        int lvl);
// Replaces all gear of the hero with gear of this rarity.
void Wear(Player& hero, const std::string& rarity);
// Learns nodes of the hero's passive tree, in their order, until the points are spent.
void LearnTree(Player& hero);

}  // namespace game
