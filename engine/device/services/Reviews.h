#pragma once

#include <stdexcept>

#include "engine/time/Task.h"

namespace engine {

// Lets the player rate the game without leaving it. Nobody learns whether he did.
class Reviews : public Tracked {
 public:
  virtual ~Reviews() = default;
  virtual Task<> Ask() = 0;
};

// Where the game comes from no store.
class NoReviews : public Reviews {
 public:
  Task<> Ask() override {
    throw std::runtime_error("there is no store to rate the game in");
    co_return;
  }
};

}  // namespace engine
