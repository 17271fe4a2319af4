#pragma once

#include <vector>

#include "engine/content/Template.h"
#include "engine/object/Component.h"

namespace engine {
class RectTransform;
}

namespace game {

class PopupWindow;

// Keeps the popups that every screen may use. Each call hands out one that is free, which the
// caller opens:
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

  engine::Ref<engine::RectTransform> rectTransform;  // new popups lie in it
  engine::TemplateOf<PopupWindow> defaultWindowTemplate;
  engine::TemplateOf<PopupWindow> specialWindowTemplate;
  Popups defaultWindows;
  Popups specialWindows;
};

}  // namespace game
