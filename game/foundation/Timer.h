#pragma once

namespace game {

// Counts seconds until Finish is called. After that its value is always 0.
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
