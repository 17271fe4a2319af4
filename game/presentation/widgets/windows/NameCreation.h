#pragma once

#include <functional>
#include <string>

#include "engine/object/Component.h"
#include "engine/object/Ref.h"

namespace game {

class InputWindow;
class PopupWindow;

// Lets the player name a hero, and says why a name won't do.
class NameCreation : public engine::Component {
 public:
  using Callback = std::function<void(const std::string&)>;

  // Calls back with a name that is free and follows the rules; never, when the window is closed.
  void Open(Callback callback, const std::string& startingText);
  void Close();
  void OnApply(const std::string& entered);

  // Without blanks at its ends, and with single ones between its words.
  static std::string Normalize(const std::string& name);
  // From 3 to 16 letters, digits and blanks.
  bool NameIsAppropriate(const std::string& name) const;

  static void Describe(engine::Description<NameCreation>& d);

 protected:
  void Awake() override;

 private:
  engine::Ref<InputWindow> inputWindow;
  engine::Ref<PopupWindow> popupWindow;
  // Letters besides the plain Latin, the Cyrillic and the Korean ones, in upper case.
  std::string additionalSupportedSymbols;
  Callback onNameCreated;
};

}  // namespace game
