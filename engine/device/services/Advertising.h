#pragma once

#include <functional>

namespace engine {

// Short films that a player chooses to watch for a reward. One has to be loaded before it can be
// shown, and each is shown once.
class Advertising {
 public:
  virtual ~Advertising() = default;
  // Tells whether there is one now.
  virtual void Load(std::function<void(bool)> onLoaded) = 0;
  virtual bool IsLoaded() const = 0;
  // Tells whether it was watched to its end.
  virtual void Show(std::function<void(bool)> onEnd) = 0;
};

// Where no such service exists: there is always a film, of no length, and it counts as watched.
class LocalAdvertising : public Advertising {
 public:
  void Load(std::function<void(bool)> onLoaded) override {
    loaded = true;
    onLoaded(true);
  }
  bool IsLoaded() const override { return loaded; }
  void Show(std::function<void(bool)> onEnd) override {
    bool watched = loaded;
    loaded = false;
    onEnd(watched);
  }

 private:
  bool loaded = false;
};

}  // namespace engine
