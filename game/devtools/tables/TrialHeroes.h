// Heroes and foes to reckon with: what the tables have in common.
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

// Of a player who also looks about, reads and talks. The evening's fighter, who never does, kills
// some 650.
constexpr int killsAnHour = 400;

// At which everybody can buy it.
constexpr double goldForACrystal = 10;

// The names of all classes, as their files have them.
extern const std::vector<std::string> classNames;

// A new character of this level with its first gear, as the current player.
Player& MakeHero(engine::App& app, const std::string& className, int lvl);
// A goblin that chance has made neither stronger nor weaker.
MobCharacter& MakeOrdinaryFoe(engine::App& app, int lvl);

// What a class wears, one line of gear for each place, the weapon first.
std::vector<std::string> GearLinesOf(Class characterClass);
// The latest piece of a line that one can wear at this level, grown to it.
std::shared_ptr<EquipmentItem> MakeGear(const std::string& line, const std::string& rarity,
                                        int lvl);
// In place of everything that it wears.
void Wear(Player& hero, const std::string& rarity);
// All nodes that its points are enough for, in their order.
void LearnTree(Player& hero);

}  // namespace game
