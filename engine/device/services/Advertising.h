#pragma once

#include <functional>

#include "engine/time/Task.h"

namespace engine {

// Short films that a player chooses to watch for a reward. One has to be loaded before it can be
// shown, and each is shown once.
class Advertising {
 public:
  virtual ~Advertising() = default;
  // Whether films may be asked for at all. Where the law wants it, the player decides that first.
  virtual Task<bool> AskConsent() = 0;
  // What counts when that failed: his last answer.
  virtual bool IsAllowed() const { return false; }
  // Whether he can look at that decision again; and lets him, with the new answer.
  virtual bool HasConsentForm() const { return false; }
  virtual Task<bool> ShowConsentForm() { return AskConsent(); }
  // Forgets it, so that he is asked as if for the first time.
  virtual void ResetConsent() {}
  // Tells whether there is one now.
  virtual Task<bool> Load() = 0;
  virtual bool IsLoaded() const = 0;
  // Tells whether it was watched to its end.
  virtual Task<bool> Show() = 0;
};

// Where no such service exists: the game shows films of its own, where it can.
class LocalAdvertising : public Advertising {
 public:
  // Shows one, and tells whether it was watched to its end. None: there are no films now.
  std::function<Task<bool>()> play;

  Task<bool> AskConsent() override { return Task<bool>::Done(true); }
  Task<bool> Load() override {
    loaded = true;
    return Task<bool>::Done(true);
  }
  bool IsLoaded() const override { return loaded && play; }
  Task<bool> Show() override {
    return std::exchange(loaded, false) && play ? play() : Task<bool>::Done(false);
  }

 private:
  bool loaded = false;
};

}  // namespace engine
