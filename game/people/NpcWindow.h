// The window of an NPC: its portrait, its name, and a button for each of its visible actions.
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

// The button of one action in the NPC's window.
class InteractActionTranslation : public engine::Component {
 public:
  void Initialize(NpcWindow& newWindow) { window = &newWindow; }
  void SetTranslation(InteractAction& newAction);
  // Shows why the action can't be used now. An empty text hides the reason.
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

// The window of an NPC. Updates the buttons when the NPC's actions change. Closes when the NPC
// disappears or has no more visible actions. Windows that an action opens cover the buttons, but
// not the portrait.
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
