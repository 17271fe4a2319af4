// The window of a person: portrait, name, and a button for all that one can ask for.
#pragma once

#include <string>

#include "engine/content/Template.h"
#include "engine/object/Component.h"
#include "engine/object/Ref.h"
#include "game/foundation/collections/AutoIncreasedList.h"
#include "game/presentation/widgets/windows/Window.h"

namespace engine {
class Button;
class Image;
class Label;
}  // namespace engine

namespace game {

class InteractAction;
class Npc;
class NpcWindow;

// One of the buttons.
class InteractActionTranslation : public engine::Component {
 public:
  void Initialize(NpcWindow& newWindow) { window = &newWindow; }
  void SetTranslation(InteractAction& newAction);
  // Why it can't be used now.
  void SetReason(const std::string& reason);
  void Clear();
  void Click();

  static void Describe(engine::Description<InteractActionTranslation>& d);

 private:
  engine::Ref<engine::Image> image;
  engine::Ref<engine::Label> text;
  engine::Ref<engine::Button> button;
  engine::Ref<engine::Label> tooltipText;
  engine::Ref<NpcWindow> window;
  engine::Ref<InteractAction> action;
};

// Follows the person's changes. Closes by itself when the person is gone, or has nothing left to
// offer. What it opens lies in front, in the place of its buttons; the portrait stays.
class NpcWindow : public Window {
 public:
  void Open(Npc& person);

  static void Describe(engine::Description<NpcWindow>& d);

 protected:
  void OnOpened() override;
  void OnClosed() override;
  void LateUpdate() override;

 private:
  InteractActionTranslation* MakeRow();
  void SetNpc(Npc* other);
  void UpdateTabs();
  void OnNpcChanged();

  engine::Ref<engine::Label> npcNameText;
  engine::Ref<engine::Label> greetingText;
  engine::Ref<engine::Image> portrait;
  engine::Ref<engine::SceneObject> content;
  engine::TemplateOf<InteractActionTranslation> actionTemplate;
  AutoIncreasedList<InteractActionTranslation*> actionTranslations{[this] { return MakeRow(); }};
  engine::Ref<Npc> npc;
};

}  // namespace game
