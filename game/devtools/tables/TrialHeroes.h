// Creates the heroes, monsters and gear for the calculations of the balance tables (see Tables.h).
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

// How many monsters a player kills in an hour, if the player also explores, reads and talks. The
// automatic player of tests/drive/evening, who only fights, kills some 650.
constexpr int killsAnHour = 400;

// How much gold the player gets for one crystal in the store.
constexpr double goldForACrystal = 10;

// The names of the character classes as in the keys of their content files, for example "warrior"
// in characters/players/warrior.
extern const std::vector<std::string> classNames;

// Creates a character of this level with its starting gear, and makes it the current player.
Player& MakeHero(engine::App& app, const std::string& className, int lvl);
// Creates a goblin without any of the random traits that make monsters stronger or weaker.
MobCharacter& MakeOrdinaryFoe(engine::App& app, int lvl);

// Returns the lines of gear that a class wears, one for each slot, the weapon first. A line is the
// first part of an item's id, such as "helmet" in helmet_5_rare.
std::vector<std::string> GearLinesOf(Class characterClass);
// Creates a piece of gear of this line and rarity: the best one that a hero of this level can wear,
// raised to the hero's level.
std::shared_ptr<EquipmentItem> MakeGear(const std::string& line, const std::string& rarity,
                                        int lvl);
// Replaces all gear of the hero with gear of this rarity.
void Wear(Player& hero, const std::string& rarity);
// Learns nodes of the hero's passive tree, in their order, until the points are spent.
void LearnTree(Player& hero);

}  // namespace game
