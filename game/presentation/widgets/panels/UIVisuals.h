#pragma once

#include "engine/content/Asset.h"
#include "engine/object/Component.h"
#include "engine/object/Ref.h"

namespace engine {
class CanvasGroup;
}

namespace game {

// Hides the whole user interface of the game, for example during a cutscene. Hidden elements keep
// running.
class UIVisuals : public engine::Component {
 public:
  void Hide();
  void Reveal();

  static void Describe(engine::Description<UIVisuals>& d);

 private:
  engine::Ref<engine::CanvasGroup> canvasGroup;
};

// Lets events in any object template hide and show the user interface of the game. A template can't
// refer to the UIVisuals in another template, but it can refer to this asset.
class InterfaceMethods : public engine::Asset {
 public:
  void RevealGameUI();
  void HideGameUI();

  static void Describe(engine::Description<InterfaceMethods>& d);
};

}  // namespace game
