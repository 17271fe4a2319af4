#pragma once

#include <functional>
#include <string>

#include "engine/object/Component.h"
#include "engine/object/Ref.h"

namespace game {

class InputWindow;
class PopupWindow;

// Asks the player for the name of a new hero. If a name isn't allowed, a popup says why.
class NameCreation : public engine::Component {
 public:
  using Callback = std::function<void(const std::string&)>;

  // Opens the window. When the player has entered a name that is allowed and that no other hero
  // has, calls `callback` with this name. If the player closes the window instead, `callback` is
  // never called.
  void Open(Callback callback, const std::string& startingText);
  void Close();
  void OnApply(const std::string& entered);

  // Removes spaces at both ends, and replaces several spaces between words by a single one.
  static std::string Normalize(const std::string& name);
  // Checks the length and the characters, which must be letters, digits or spaces.
  bool NameIsAppropriate(const std::string& name) const;

  static void Describe(engine::Description<NameCreation>& d);

 protected:
  void Awake() override;

 private:
  engine::Ref<InputWindow> inputWindow;
  engine::Ref<PopupWindow> popupWindow;
  // More letters that are allowed in names, besides plain Latin, Cyrillic and Korean ones. List
  // only their upper case forms: the lower case forms are then allowed, too.
  std::string additionalSupportedSymbols;
  Callback onNameCreated;
};

}  // namespace game
