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

// How many there are near the player.
int EnemiesAbout(engine::App& app);

// Keeps pictures of the moments at which the player is struck while the most enemies are about: one
// of the blow, and one of half a second before, which has to say what comes. Tells of all blows who
// struck, and how many of them were winding up by then.
class Busiest : public engine::Tracked {
 public:
  explicit Busiest(std::size_t howMany) : wanted(howMany) {}

  // Once a frame.
  void Look(engine::App& app);
  // NAME01.png and so on, the earlier picture above the later one; the fullest moment first.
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

  // Of one kind of enemy.
  struct Blows {
    int all = 0;
    int shown = 0;  // half a second before
  };

  void OnDamageTaken(const game::HitResult& hit);
  void Keep(Moment moment);

  std::size_t wanted;
  engine::Ref<game::Player> watched;
  engine::Ref<game::Character> striker;
  bool struck = false;  // since the last frame
  float healthBefore = 0;
  std::deque<Picture> latest;
  std::vector<Moment> moments;
  std::map<std::string, Blows> blows;
};

}  // namespace drive
