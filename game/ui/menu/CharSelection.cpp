/*
 * Shows the heroes from CharacterDatabase in a fixed number of slots and carries out what the
 * player does with them. A slot keeps a copy of its hero's id and name, and hands each action to
 * the CharSelection above it. Renaming and deleting pass through another window, whose callback
 * changes the database and then fills all slots anew. Selecting a hero closes the list at once.
 */
#include "game/ui/menu/CharSelection.h"

#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "engine/content/Describe.h"
#include "engine/graphics/Sprite.h"
#include "engine/object/RequireComponent.h"
#include "engine/object/SceneObject.h"
#include "game/characters/classes/CharacterClass.h"
#include "game/core/CharacterDatabase.h"
#include "game/core/Localization.h"
#include "game/foundation/Texts.h"
#include "game/items/CharacterConfig.h"
#include "game/presentation/widgets/windows/NameCreation.h"
#include "game/presentation/widgets/windows/PopupWindow.h"
#include "game/ui/menu/HeroPicture.h"

namespace game {

ENGINE_CLASS(CharWindow);
ENGINE_CLASS(CharSelection);

void CharWindow::Describe(engine::Description<CharWindow>& d) {
  d.Needed("iconImage", &CharWindow::iconImage)
      .Needed("nickText", &CharWindow::nickText)
      .Needed("lvlText", &CharWindow::lvlText)
      .Method("Select", &CharWindow::Select)
      .Method("Rename", &CharWindow::Rename)
      .Method("Delete", &CharWindow::Delete);
}

// The list is looked up when the action happens, so a slot stores no reference to it, but has to
// be placed below it in the object tree.
void CharWindow::Select() { RequireInParents<CharSelection>(*this).SelectChar(this); }
void CharWindow::Rename() { RequireInParents<CharSelection>(*this).RenameChar(this); }
void CharWindow::Delete() { RequireInParents<CharSelection>(*this).DeleteCharPopup(this); }

void CharWindow::Initialize(engine::Ref<engine::Sprite> icon, const std::string& newId,
                            const std::string& name, int level) {
  id = newId;
  nick = name;
  iconImage->SetSprite(icon);
  nickText->SetText(name);
  lvlText->SetText(Format("{0} {1}", Localize("Lvl"), level));
}

void CharSelection::Describe(engine::Description<CharSelection>& d) {
  d.Base<Window>()
      .Needed("charUpperText", &CharSelection::charUpperText)
      .Needed("nameCreation", &CharSelection::nameCreation)
      .Needed("deleteWindow", &CharSelection::deleteWindow)
      .Needed("newCharWindow", &CharSelection::newCharWindow)
      .Needed("charWindows", &CharSelection::charWindows)
      .Field("characterConfigs", &CharSelection::characterConfigs);
}

void CharSelection::Redraw() {
  std::vector<std::string> ids = CharacterDatabase::CharacterIds();
  // Slots are filled from the front. With 2 heroes and 5 slots, slots 0 and 1 are shown, slots 2
  // to 4 are hidden, and the heading ends in "(2/5)".
  for (std::size_t i = 0; i < charWindows.size(); ++i) {
    CharWindow& slot = *charWindows[i];
    slot.Object().SetActive(i < ids.size());
    // A hidden slot keeps its old id and texts. They are replaced before it is shown again.
    if (i >= ids.size()) continue;
    // Can be null. The hero is still listed then, with its name and level but without an icon.
    const CharacterConfig* config = ConfigOf(CharacterDatabase::GetClass(ids[i]));
    slot.Initialize(config ? config->Icon() : nullptr, ids[i], CharacterDatabase::GetName(ids[i]),
                    CharacterDatabase::GetLvl(ids[i]));
    auto* picture = slot.Object().Get<HeroPicture>();
    if (picture && config) picture->Show(*config);
  }
  // Offers a new hero only while a slot is free, since a hero beyond the last slot wouldn't be
  // listed.
  newCharWindow->SetActive(ids.size() < charWindows.size());
  charUpperText->SetText(
      Format("{0} ({1}/{2})", Localize("YourCharacters"), ids.size(), charWindows.size()));
}

// Also returns null when the class exists but has no entry in characterConfigs. If several entries
// have the same class, the first one counts.
const CharacterConfig* CharSelection::ConfigOf(const std::string& className) const {
  auto wanted = engine::ByName<Class>(className, true);
  for (const auto& config : characterConfigs) {
    if (wanted && config->CharacterClass().Enum() == *wanted) return config.Get();
  }
  return nullptr;
}

void CharSelection::SelectChar(engine::Ref<CharWindow> slot) {
  CharacterDatabase::SelectChar(slot->Id());
  Close();
}

void CharSelection::RenameChar(engine::Ref<CharWindow> slot) {
  // The callback keeps a copy of the id rather than the slot, because Redraw can assign the slot
  // to another hero.
  nameCreation->Open(
      [this, id = slot->Id()](const std::string& name) {
        CharacterDatabase::SetName(id, name);
        Redraw();
        // MainPanel shows the current hero and updates itself on this event. A new name for
        // another hero changes nothing there.
        if (id == CharacterDatabase::CurrentCharId()) CharacterDatabase::CharacterChangedEvent();
      },
      slot->Nick());
}

void CharSelection::DeleteCharPopup(engine::Ref<CharWindow> slot) {
  // The "С" after "Deleting" is a Cyrillic letter, because the keys in the text files contain it,
  // too.
  std::string name = "<color=white>" + slot->Nick() + "</color>";
  // Nothing is deleted yet. The callback holds its own copy of the id and calls DeleteChar.
  deleteWindow->Open(Localize("DeletingСharacter"),
                     Format(Localize("DeletingСharacterDescription"), name), Localize("Delete"),
                     [this, id = slot->Id()] { DeleteChar(id); });
}

void CharSelection::DeleteChar(const std::string& id) {
  CharacterDatabase::DeleteChar(id);
  // Fills the slots from the front again. After one of 3 heroes is deleted, slots 0 and 1 are in
  // use, slot 2 is hidden, and there is room for a new hero.
  Redraw();
}

}  // namespace game
