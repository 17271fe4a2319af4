#pragma once

#include <functional>

#include "engine/time/Task.h"

namespace engine {

// Shows rewarded ads: short videos that players choose to watch for a reward. Each must be loaded
// before it is shown, and can be shown only once.
class Advertising {
 public:
  virtual ~Advertising() = default;
  // Asks the player to allow ads where the law requires that. Returns whether ads may be loaded.
  virtual Task<bool> AskConsent() = 0;
  // The player's last answer to AskConsent. Used if a new call of AskConsent has failed.
  virtual bool IsAllowed() const { return false; }
  // Whether the player can change the answer to AskConsent. ShowConsentForm lets them do so, and
  // returns the new answer.
  virtual bool HasConsentForm() const { return false; }
  virtual Task<bool> ShowConsentForm() { return AskConsent(); }
  // Forgets the player's answer, so that AskConsent asks again.
  virtual void ResetConsent() {}
  // Loads an ad. Returns whether one is ready now.
  virtual Task<bool> Load() = 0;
  virtual bool IsLoaded() const = 0;
  // Shows the loaded ad. Returns whether the player has watched it to the end.
  virtual Task<bool> Show() = 0;
};

// Used on devices without an advertising service. The game can show something of its own instead of
// ads.
class LocalAdvertising : public Advertising {
 public:
  // Shows the game's replacement for an ad, and returns whether it was watched to the end. Empty if
  // the game can't show any now.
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
