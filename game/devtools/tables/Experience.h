#pragma once

namespace engine {
class App;
}

namespace game {

// Prints for each level the experience that it requires and the sum of all levels so far, the same
// for two older and steeper curves, and how much stats grow with the level.
void PrintExperience(engine::App& app);
// Prints the older curve for 200 levels as JSON, in the format of formulas/level_exp.
void PrintExperienceTable(engine::App& app);

}  // namespace game
