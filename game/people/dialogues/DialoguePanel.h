// The window in which somebody talks with the player.
#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "engine/content/Template.h"
#include "engine/object/Component.h"
#include "engine/object/Ref.h"
#include "game/foundation/collections/AutoIncreasedList.h"
#include "game/people/dialogues/Dialogue.h"
#include "game/presentation/widgets/windows/Window.h"

namespace engine {
class Label;
}

namespace game {

class Printer;

namespace DialoguesV2 {

using OnVariantSelected = std::function<void(const IVariant&)>;

// One answer.
class DialogueVariantUI : public engine::Component {
 public:
  void Initialize(OnVariantSelected onSelected) { onVariantSelectedAction = std::move(onSelected); }
  void Translate(const IVariant& newVariant, bool isLast);
  void Clear();
  void Select();

  static void Describe(engine::Description<DialogueVariantUI>& d);

 private:
  engine::Ref<engine::Label> label;
  engine::Ref<engine::SceneObject> lastSign;  // nobody answers it
  OnVariantSelected onVariantSelectedAction;
  const IVariant* variant = nullptr;
};

// All answers, one below the other.
class DialogueVariantsPanel : public engine::Component {
 public:
  void Initialize(OnVariantSelected onSelected);
  void Translate(const Dialogue& dialogue);

  static void Describe(engine::Description<DialogueVariantsPanel>& d);

 private:
  engine::Ref<engine::SceneObject> content;
  engine::TemplateOf<DialogueVariantUI> variantUITemplate;
  AutoIncreasedList<engine::Ref<DialogueVariantUI>> variantsUI;
};

// Types what is said, then offers the answers. Closes by itself when the talk has ended.
class DialoguePanel : public Window {
 public:
  using OnDialogueEnd = std::function<void(EndResult)>;

  // The name is the key of a text. Whoever asks is told how the talk ended; not when the player
  // closes the window before that.
  void Open(Dialogue newDialogue, const std::string& npcName, OnDialogueEnd onEnd = nullptr);
  // Shows the rest of what is being said.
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
