#pragma once

#include "engine/content/Asset.h"
#include "engine/object/Component.h"
#include "engine/object/Ref.h"

namespace engine {
class CanvasGroup;
}

namespace game {

// Hides the whole interface of the game while it goes on working, as for a cutscene.
class UIVisuals : public engine::Component {
 public:
  void Hide();
  void Reveal();

  static void Describe(engine::Description<UIVisuals>& d);

 private:
  engine::Ref<engine::CanvasGroup> canvasGroup;
};

// The same for content that can't refer to the interface, since it lies in another template.
class InterfaceMethods : public engine::Asset {
 public:
  void RevealGameUI();
  void HideGameUI();

  static void Describe(engine::Description<InterfaceMethods>& d);
};

}  // namespace game
