#pragma once

#include <stdexcept>
#include <string>

#include "engine/device/Links.h"
#include "engine/time/Task.h"

namespace engine {

// Lets players rate the game without leaving it. The game doesn't learn whether they do.
class Reviews : public Tracked {
 public:
  virtual ~Reviews() = default;
  // "page" is the address of the game's page in the store, for devices that can only open it in a
  // browser.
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
