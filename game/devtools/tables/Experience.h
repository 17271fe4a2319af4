#pragma once

namespace engine {
class App;
}

namespace game {

// Prints a line for each level: the experience that this level requires, the experience for all
// levels up to this one, and how much stats grow. For comparison, also prints the experience by two
// older and steeper formulas.
void PrintExperience(engine::App& app);
// Prints the experience for all levels by the old formula GetExpOld. The output is JSON, in the
// format of formulas/level_exp.
void PrintExperienceTable(engine::App& app);

}  // namespace game
