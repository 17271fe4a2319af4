#pragma once

namespace game {

// Counts seconds until Finish is called. From then on its value is 0, so that a check such as
// "timer > 5" can't succeed a second time.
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
