#pragma once

namespace engine {
class App;
}

namespace game {

// What each level asks for, alone and with all before it, beside the two curves that a new table can
// be made with, and how much stats grow with the level.
void PrintExperience(engine::App& app);
// A new table, as formulas/level_exp holds one.
void PrintExperienceTable(engine::App& app);

}  // namespace game
