#pragma once

#include <stdexcept>
#include <string>

#include "engine/device/Links.h"
#include "engine/time/Task.h"

namespace engine {

// Lets the player rate the game without leaving it. Nobody learns whether he did.
class Reviews : public Tracked {
 public:
  virtual ~Reviews() = default;
  // The page is the game's in its store, for platforms where only a browser can show it.
  virtual Task<> Ask(std::string page) = 0;
};

class BrowserReviews : public Reviews {
 public:
  Task<> Ask(std::string page) override {
    if (!OpenLink(page)) throw std::runtime_error("the game's page can't be opened");
    co_return;
  }
};

}  // namespace engine
