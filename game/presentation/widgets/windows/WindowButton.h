#pragma once

#include <functional>
#include <string>

#include "engine/object/Component.h"
#include "engine/object/Ref.h"

namespace engine {
class Button;
class Label;
}  // namespace engine

namespace game {

// A button whose text and action depend on what its window shows. While this component is disabled,
// pressing the button has no effect. A closing window disables its buttons in this way, so that no
// action runs twice.
class WindowButton : public engine::Component {
 public:
  void Initialize(const std::string& text, std::function<void()> action);
  void Terminate();

  bool Interactable() const;
  void SetInteractable(bool interactable);
  void OnClick();

  static void Describe(engine::Description<WindowButton>& d);

 private:
  engine::Ref<engine::Button> button;
  engine::Ref<engine::Label> textLabel;
  std::function<void()> clickAction;
};

}  // namespace game
