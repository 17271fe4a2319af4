#pragma once

#include "engine/time/Task.h"

namespace engine {

// Short films that a player chooses to watch for a reward. One has to be loaded before it can be
// shown, and each is shown once.
class Advertising {
 public:
  virtual ~Advertising() = default;
  // Whether films may be asked for at all. Where the law wants it, the player decides that first.
  virtual Task<bool> AskConsent() = 0;
  // Tells whether there is one now.
  virtual Task<bool> Load() = 0;
  virtual bool IsLoaded() const = 0;
  // Tells whether it was watched to its end.
  virtual Task<bool> Show() = 0;
};

// Where no such service exists: there is always a film, of no length, and it counts as watched.
class LocalAdvertising : public Advertising {
 public:
  Task<bool> AskConsent() override { return Task<bool>::Done(true); }
  Task<bool> Load() override {
    loaded = true;
    return Task<bool>::Done(true);
  }
  bool IsLoaded() const override { return loaded; }
  Task<bool> Show() override { return Task<bool>::Done(std::exchange(loaded, false)); }

 private:
  bool loaded = false;
};

}  // namespace engine
