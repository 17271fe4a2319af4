#pragma once

#include <vector>

#include "engine/content/Template.h"
#include "engine/object/Component.h"

namespace engine {
class RectTransform;
}

namespace game {

class PopupWindow;

// Provides popups that all screens can use. Each call returns a popup that isn't in use, and the
// caller opens it:
//
//   UserInterface::GenericWindows().GetDefaultWindow().Open(heading, description, button, action);
class GenericWindows : public engine::Component {
 public:
  PopupWindow& GetDefaultWindow() { return GetWindow(defaultWindows, defaultWindowTemplate); }
  PopupWindow& GetSpecialWindow() { return GetWindow(specialWindows, specialWindowTemplate); }

  static void Describe(engine::Description<GenericWindows>& d);

 private:
  using Popups = std::vector<engine::Ref<PopupWindow>>;
  PopupWindow& GetWindow(Popups& windows, const engine::TemplateOf<PopupWindow>& made);

  engine::Ref<engine::RectTransform> rectTransform;  // the parent of new popups
  engine::TemplateOf<PopupWindow> defaultWindowTemplate;
  engine::TemplateOf<PopupWindow> specialWindowTemplate;
  Popups defaultWindows;
  Popups specialWindows;
};

}  // namespace game
