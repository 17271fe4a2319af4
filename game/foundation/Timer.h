#pragma once

namespace game {

// Counts seconds. After Finish, its value is always 0, so that what it has triggered doesn't happen
// again.
class Timer {
 public:
  void Update(float delta) { counter += delta; }
  void Finish() { Finished = true; }
  operator float() const { return Finished ? 0 : counter; }

  bool Finished = false;

 private:
  float counter = 0;
};

}  // namespace game
