// The window for dialogues with an NPC.
#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "engine/content/Template.h"
#include "engine/object/Component.h"
#include "engine/object/Ref.h"
#include "engine/time/Routine.h"
#include "game/foundation/collections/AutoIncreasedList.h"
#include "game/people/dialogues/Dialogue.h"
#include "game/presentation/widgets/windows/Window.h"

namespace engine {
class Hotkey;
class Label;
}  // namespace engine

namespace game {

class Printer;

namespace DialoguesV2 {

using OnVariantSelected = std::function<void(const IVariant&)>;

// The button of one answer that the player can choose.
class DialogueVariantUI : public engine::Component {
 public:
  void Initialize(OnVariantSelected onSelected) { onVariantSelectedAction = std::move(onSelected); }
  void Translate(const IVariant& newVariant, bool isLast);
  void Clear();
  void Select();

  static void Describe(engine::Description<DialogueVariantUI>& d);

 private:
  engine::Ref<engine::Label> label;
  engine::Ref<engine::SceneObject> lastSign;  // visible if the answer ends the dialogue
  OnVariantSelected onVariantSelectedAction;
  const IVariant* variant = nullptr;
};

// The list of all answers that the player can choose.
class DialogueVariantsPanel : public engine::Component {
 public:
  void Initialize(OnVariantSelected onSelected);
  void Translate(const Dialogue& dialogue);

  static void Describe(engine::Description<DialogueVariantsPanel>& d);

 protected:
  void OnEnable() override;

 private:
  engine::Routine ListenToKeysSoon();

  engine::Ref<engine::SceneObject> content;
  engine::TemplateOf<DialogueVariantUI> variantUITemplate;
  AutoIncreasedList<engine::Ref<DialogueVariantUI>> variantsUI;
  engine::Ref<engine::Hotkey> firstAnswerKey;
};

// Prints what the NPC says letter by letter, and then shows the possible answers. Closes when the
// dialogue has ended.
//
// A Printer writes the text. When the text is complete, the Printer activates the object that is
// set as its endMark. In the object template of this window, this is the list of answers.
class DialoguePanel : public Window {
 public:
  using OnDialogueEnd = std::function<void(EndResult)>;

  // npcName is a localization key. onEnd gets the result of the dialogue. If the player closes the
  // window earlier, onEnd isn't called.
  void Open(Dialogue newDialogue, const std::string& npcName, OnDialogueEnd onEnd = nullptr);
  // Shows the rest of the current text at once.
  void ForcePrintAll();

  static void Describe(engine::Description<DialoguePanel>& d);

 protected:
  void OnClosed() override;

 private:
  void Continue();

  engine::Ref<engine::Label> nameText;
  engine::Ref<Printer> printer;
  engine::Ref<DialogueVariantsPanel> variantsPanel;
  bool initialized = false;
  std::optional<Dialogue> dialogue;
  OnDialogueEnd onDialogueEndAction;
};

}  // namespace DialoguesV2
}  // namespace game
