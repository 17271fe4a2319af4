#pragma once

#include <deque>
#include <filesystem>
#include <map>
#include <set>
#include <string>
#include <vector>

#include "engine/graphics/GpuRenderer.h"
#include "engine/object/Ref.h"
#include "engine/object/Tracked.h"

namespace engine {
class App;
}

namespace game {
class Character;
class Player;
struct HitResult;
}  // namespace game

namespace drive {

// The number of living enemies near the hero.
int EnemiesAbout(engine::App& app);

// Keeps two screenshots of each hit that the hero takes while many enemies are near: one of the hit
// itself, and one from half a second earlier. In the earlier one, a player should already see the
// attack coming. Also counts for each kind of enemy how many of its attacks had already begun half
// a second before the hit.
class Busiest : public engine::Tracked {
 public:
  explicit Busiest(std::size_t howMany) : wanted(howMany) {}

  // Call this once per frame.
  void Look(engine::App& app);
  // Writes one file for each hit (NAME01.png and so on), beginning with the hit at which the most
  // enemies were near. Each file shows the earlier screenshot above the later one. Also prints the
  // counts.
  void Write(const std::filesystem::path& folder, const std::string& name) const;

 private:
  struct Picture {
    double time = 0;
    engine::Pixels pixels;
    std::set<const game::Character*> windingUp;
  };
  struct Moment {
    int enemies = 0;
    std::string striker;
    Picture before;
    Picture blow;
  };

  // Counts the hits by one kind of enemy.
  struct Blows {
    int all = 0;
    int shown = 0;  // attacks that had begun half a second before the hit
  };

  void OnDamageTaken(const game::HitResult& hit);
  void Keep(Moment moment);

  std::size_t wanted;
  engine::Ref<game::Player> watched;
  engine::Ref<game::Character> striker;
  bool struck = false;  // the hero was hit since the last frame
  float healthBefore = 0;
  std::deque<Picture> latest;
  std::vector<Moment> moments;
  std::map<std::string, Blows> blows;
};

}  // namespace drive
