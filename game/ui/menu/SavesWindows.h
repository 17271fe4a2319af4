// What the player is told when something is wrong with what is saved.
#pragma once

#include <functional>
#include <map>
#include <string>

#include "engine/device/StorageProblem.h"
#include "engine/object/Component.h"
#include "engine/object/Ref.h"

namespace engine {
class Label;
}

namespace game {

class PopupWindow;
enum class RecoveryResult;

// Stands before the game while its saves can't be read: to try again, or to leave. The game goes on
// by itself as soon as they can be.
class UnreadableSaves : public engine::Component {
 public:
  static void Describe(engine::Description<UnreadableSaves>& d);

 protected:
  void Update() override;

 private:
  void Open();
  void Close();

  engine::Ref<PopupWindow> popup;
  engine::Ref<engine::Label> exitText;
  engine::StorageProblem shown = engine::StorageProblem::None;
  float lasts = 0;  // seconds
  bool triesAgain = false;
};

// Says once when nothing can be saved any more; and of damaged files, what the backup had and what
// is lost. Once the saves are gone, it only leads out of the game. For the whole run.
class SavesWarning : public engine::Component {
 public:
  using Damage = std::map<std::string, RecoveryResult>;  // by the keys of what is saved

  static void Describe(engine::Description<SavesWarning>&) {}

 protected:
  void Update() override;

 private:
  void Tell(const char* heading, const std::string& text, const std::function<void()>& wasRead);
  void LeadOut();

  // What the player hasn't closed yet. When it goes with its scene, the next one shows it again.
  engine::Ref<PopupWindow> popup, wayOut;
  float lasts = 0;  // seconds since nothing can be saved
  bool toldProblem = false;
  Damage toldDamage;
};

}  // namespace game
