// Messages to the player when something is wrong with the saves.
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

// Opens a window while the saves can't be read, because the game can't start then. The player can
// try again or quit. If the saves become readable, the game starts by itself.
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
  float lasts = 0;  // seconds since the problem began
  bool triesAgain = false;
};

// Tells the player about problems with the saves. This component exists as long as the game runs.
// - When nothing can be saved any more, it says so once.
// - When saved data was damaged, it lists what was restored from the backup, and what is lost.
// - When the saves are gone (see KeyValueStore::IsGone), it makes the player quit the game.
class SavesWarning : public engine::Component {
 public:
  // What was damaged, by the keys under which the data is saved.
  using Damage = std::map<std::string, RecoveryResult>;

  static void Describe(engine::Description<SavesWarning>&) {}

 protected:
  void Update() override;

 private:
  void Tell(const char* heading, const std::string& text, const std::function<void()>& wasRead);
  void LeadOut();

  // Windows that the player hasn't closed yet. If one is destroyed with its scene, the next scene
  // shows it again.
  engine::Ref<PopupWindow> popup, wayOut;
  float lasts = 0;  // seconds for which saving has failed; 0 while it works
  bool toldProblem = false;
  Damage toldDamage;
};

}  // namespace game
