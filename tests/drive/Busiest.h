#pragma once

#include <deque>
#include <filesystem>
#include <string>
#include <vector>

#include "engine/object/Ref.h"
#include "engine/object/Tracked.h"
#include "engine/picture/Painter.h"

namespace engine {
class App;
}

namespace game {
class Player;
struct HitResult;
}  // namespace game

namespace drive {

// Keeps pictures of the moments at which the player is struck while the most enemies are about: one
// of the blow, and one of half a second before, which has to say what comes.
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
  };
  struct Moment {
    int enemies = 0;
    Picture before;
    Picture blow;
  };

  void OnDamageTaken(const game::HitResult& hit);
  void Keep(Moment moment);

  std::size_t wanted;
  engine::Ref<game::Player> watched;
  bool struck = false;  // since the last frame
  float healthBefore = 0;
  std::deque<Picture> latest;
  std::vector<Moment> moments;
};

}  // namespace drive
