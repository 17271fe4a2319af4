#pragma once

namespace engine {
class App;
}

namespace game {

// What each level asks for, alone and with all before it, beside two older and steeper curves, and
// how much stats grow with the level.
void PrintExperience(engine::App& app);
// The older curve for 200 levels, as formulas/level_exp would hold it.
void PrintExperienceTable(engine::App& app);

}  // namespace game
