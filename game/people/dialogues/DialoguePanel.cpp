/*
 * Runs a dialogue on the screen, one text at a time. Open stores the dialogue and calls Continue,
 * which prints the current text and fills the answer rows. A click on a row goes from Select
 * through the handler given to Initialize, which moves the dialogue on and calls Continue again.
 * This repeats until the dialogue has a result; then the window closes and the caller's callback
 * gets it.
 */
#include "game/people/dialogues/DialoguePanel.h"

#include "engine/canvas/Hotkey.h"
#include "engine/canvas/Label.h"
#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "engine/time/Routines.h"
#include "game/presentation/sound/AudioManager.h"
#include "game/presentation/widgets/buttons/MainButton.h"
#include "game/ui/cutscenes/Printer.h"

namespace game::DialoguesV2 {

ENGINE_CLASS(DialogueVariantUI);
ENGINE_CLASS(DialogueVariantsPanel);
ENGINE_CLASS(DialoguePanel);

void DialogueVariantUI::Describe(engine::Description<DialogueVariantUI>& d) {
  d.Needed("label", &DialogueVariantUI::label)
      .Needed("lastSign", &DialogueVariantUI::lastSign)
      .Method("Select", &DialogueVariantUI::Select);
}

void DialogueVariantUI::Translate(const IVariant& newVariant, bool isLast) {
  // Keeps only a pointer. The variant belongs to the DialogueAsset, so the asset must outlive its
  // use in this row.
  variant = &newVariant;
  label->SetText(variant->Text());
  lastSign->SetActive(isLast);
}

void DialogueVariantUI::Clear() {
  variant = nullptr;
  label->SetText("");
}

void DialogueVariantUI::Select() {
  // A cleared row has no variant, so a click on it does nothing.
  if (variant) onVariantSelectedAction(*variant);
}

void DialogueVariantsPanel::Describe(engine::Description<DialogueVariantsPanel>& d) {
  d.Needed("content", &DialogueVariantsPanel::content)
      .Needed("variantUITemplate", &DialogueVariantsPanel::variantUITemplate);
}

void DialogueVariantsPanel::Initialize(OnVariantSelected onSelected) {
  // The list calls this function when it needs another row. Count doesn't include the new row yet,
  // so the first is named Answer1 and is the only one to become the main button.
  variantsUI = AutoIncreasedList<engine::Ref<DialogueVariantUI>>([this, onSelected] {
    DialogueVariantUI& made = variantUITemplate.Create(content.Get());
    made.Object().name = "Answer" + std::to_string(variantsUI.Count() + 1);
    made.Initialize(onSelected);
    if (variantsUI.Count() == 0) {
      MakeMainButton(made.Object());
      firstAnswerKey = made.Object().Get<engine::Hotkey>();
    }
    return engine::Ref(&made);
  });
}

void DialogueVariantsPanel::OnEnable() { StartRoutine(ListenToKeysSoon()); }

// The Enter key completes a text, and chooses the first answer. A player may press it twice, or
// just when the text is complete anyway. Ignore the key until the player has seen the answers, or
// it would answer a text that nobody has read.
engine::Routine DialogueVariantsPanel::ListenToKeysSoon() {
  constexpr float seenAfter = 0.2f;
  // Empty until the first row has been made, for example if the panel is enabled before any
  // answers were shown.
  if (!firstAnswerKey) co_return;
  firstAnswerKey->SetEnabled(false);
  co_yield engine::RealSeconds{seenAfter};
  firstAnswerKey->SetEnabled(true);
}

void DialogueVariantsPanel::Translate(const Dialogue& dialogue) {
  variantsUI.Show(dialogue.Variants(), [&](DialogueVariantUI& row, const IVariant* variant) {
    row.Translate(*variant, dialogue.IsLast(*variant));
  });
}

void DialoguePanel::Describe(engine::Description<DialoguePanel>& d) {
  d.Base<Window>()
      .Needed("nameText", &DialoguePanel::nameText)
      .Needed("printer", &DialoguePanel::printer)
      .Needed("variantsPanel", &DialoguePanel::variantsPanel)
      .Method("ForcePrintAll", &DialoguePanel::ForcePrintAll);
}

void DialoguePanel::Open(Dialogue newDialogue, const std::string& npcName, OnDialogueEnd onEnd) {
  // Initialize replaces the list of rows, so it runs only for the first dialogue. The handler
  // reads the dialogue member at the time of the click and therefore also serves later dialogues.
  if (!std::exchange(initialized, true)) {
    variantsPanel->Initialize([this](const IVariant& variant) {
      dialogue->SelectVariant(variant);
      Continue();
    });
  }
  dialogue = std::move(newDialogue);
  onDialogueEndAction = std::move(onEnd);
  nameText->SetText(Localize(npcName));
  Window::Open();
  // Comes after Window::Open because a dialogue that starts at an EndAsset makes Continue close
  // the window at once.
  Continue();
}

void DialoguePanel::Continue() {
  if (auto result = dialogue->Ended()) {
    // Close first: onEnd may open the next dialogue in this window.
    OnDialogueEnd onEnd = std::exchange(onDialogueEndAction, nullptr);
    Close();
    // Both onEnd and result are local copies, so the callback can call Open, which overwrites the
    // members, without disturbing this call.
    if (onEnd) onEnd(*result);
    return;
  }
  printer->Print(dialogue->Text());
  variantsPanel->Translate(*dialogue);
}

void DialoguePanel::ForcePrintAll() { printer->ForcePrintAll(); }

void DialoguePanel::OnClosed() { AudioManager::PlaySound("Button2"); }

}  // namespace game::DialoguesV2
