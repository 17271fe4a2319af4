/*
 * Runs the dialog for a hero's name. Open stores the callback and shows the input window, whose
 * ApplyEvent leads to OnApply. There the text is normalized and checked, and either a popup
 * refuses it or the callback receives it and the dialog closes.
 */
#include "game/presentation/widgets/windows/NameCreation.h"

#include <utility>

#include "engine/content/Describe.h"
#include "engine/device/Unicode.h"
#include "game/core/CharacterDatabase.h"
#include "game/core/Localization.h"
#include "game/foundation/Texts.h"
#include "game/presentation/widgets/windows/InputWindow.h"
#include "game/presentation/widgets/windows/PopupWindow.h"

namespace game {

ENGINE_CLASS(NameCreation);

namespace {

// Both limits are inclusive, and count characters rather than bytes, including the spaces between
// words.
constexpr int shortest = 3;
constexpr int longest = 16;

// Accepts only whole syllables, which is how Korean is normally written.
bool IsKoreanLetter(char32_t character) { return character >= U'가' && character <= U'힣'; }

}  // namespace

void NameCreation::Describe(engine::Description<NameCreation>& d) {
  d.Needed("inputWindow", &NameCreation::inputWindow)
      .Needed("popupWindow", &NameCreation::popupWindow)
      .Field("additionalSupportedSymbols", &NameCreation::additionalSupportedSymbols)
      .Method("Close", &NameCreation::Close);
}

void NameCreation::Awake() { inputWindow->ApplyEvent.Add(this, &NameCreation::OnApply); }

void NameCreation::Open(Callback callback, const std::string& startingText) {
  onNameCreated = std::move(callback);
  inputWindow->SetText(startingText);
  inputWindow->Open();
}

void NameCreation::Close() {
  inputWindow->Close();
  // Drops the callback, so that a dialog that was closed can't report a name later.
  onNameCreated = nullptr;
}

std::string NameCreation::Normalize(const std::string& name) {
  std::u32string normal;
  for (char32_t each : engine::Characters(name)) {
    bool blank = engine::IsWhiteSpace(each);
    // Skips blanks at the start and those that follow another blank. For example, "  Anna   B "
    // becomes "Anna B ", and the last space is removed below.
    if (blank && (normal.empty() || normal.back() == U' ')) continue;
    normal += blank ? U' ' : each;
  }
  // A single pop_back is enough, since the loop never leaves two spaces in a row.
  if (!normal.empty() && normal.back() == U' ') normal.pop_back();
  return engine::ToText(normal);
}

bool NameCreation::NameIsAppropriate(const std::string& name) const {
  std::u32string letters = engine::Characters(name);
  if (letters.size() < shortest || letters.size() > longest) return false;
  std::u32string additional = engine::Characters(additionalSupportedSymbols);
  for (char32_t each : letters) {
    if (each == U' ' || engine::IsDigit(each)) continue;
    if (IsLatinLetter(each) || IsCyrillicLetter(each) || IsKoreanLetter(each)) continue;
    // Only the entered character is converted to upper case, not the list. This is why a lower
    // case form in the list has no effect.
    if (additional.find(engine::ToUpper(each)) == std::u32string::npos) return false;
  }
  return true;
}

void NameCreation::OnApply(const std::string& entered) {
  // From here on only the normalized name is used, so the name that is checked is also the one
  // that the callback gets.
  std::string name = Normalize(entered);
  const auto refuse = [this](const char* heading, const char* description) {
    // The input window stays open with the player's text behind the popup, and gets the focus back
    // when the popup closes.
    popupWindow->Open(Localize(heading), Localize(description), Localize("Okay"), {},
                      [this] { inputWindow->Focus(); });
  };
  if (!NameIsAppropriate(name)) return refuse("InappropriateNickname", "NicknameDescription");
  if (CharacterDatabase::CharWithNameExists(name)) {
    return refuse("NicknameIsAlreadyUsed", "NicknameIsAlreadyUsedDescription");
  }
  // Calls a copy, because the callback may itself call Close or Open, which replaces onNameCreated
  // while it is running.
  Callback callback = onNameCreated;
  if (callback) callback(name);
  Close();
}

}  // namespace game
