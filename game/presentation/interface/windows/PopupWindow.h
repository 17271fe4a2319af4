#pragma once

#include <functional>
#include <string>

#include "engine/object/Component.h"
#include "engine/object/Ref.h"
#include "game/foundation/GameTime.h"

namespace engine {
class Button;
class Label;
struct Color;
}  // namespace engine

namespace game {

class UIAnimator;

// Tells or asks the player something. The game is paused while it is open. With something to do
// on its button it is a question, and also shows a second, safe button that just closes it.
class PopupWindow : public engine::Component, public IPauseCaller {
 public:
  using Callback = std::function<void()>;

  // The click also closes; closing by any other way only runs the second callback. The last
  // popup opened lies above the others.
  void Open(const std::string& heading, const std::string& description,
            const std::string& textOnButton = "", Callback newOnClick = {},
            Callback newOnClose = {}, float fontSize = 16);
  void Click();
  void Close();
  // Stays for later openings.
  void SetHeadingColor(const engine::Color& color);

  static void Describe(engine::Description<PopupWindow>& d);

 protected:
  void OnEnable() override;
  void OnDisable() override;

 private:
  void SetInteractable(bool interactable);

  engine::Ref<UIAnimator> animator;
  engine::Ref<engine::Label> headingText;
  engine::Ref<engine::Label> descriptionText;
  engine::Ref<engine::Label> buttonText;
  engine::Ref<engine::Button> button;
  engine::Ref<engine::Button> closeButton;  // may be none
  Callback onClick;
  Callback onClose;
  bool open = false;
};

}  // namespace game
