/*
 * Shows one page of a list on a fixed set of tiles. Translate stores the list and tells the page
 * buttons its size, and UpdateUI fills the tiles, both then and when a page is turned.
 */
#include "game/items/screens/TranslationsBook.h"

#include "engine/content/Describe.h"
#include "game/items/screens/ItemTranslation.h"
#include "game/presentation/widgets/choices/PageButtons.h"

namespace game {

ENGINE_CLASS(TranslationsBook);

void TranslationsBook::Describe(engine::Description<TranslationsBook>& d) {
  d.Needed("pages", &TranslationsBook::pages)
      .Needed("translations", &TranslationsBook::translations);
}

void TranslationsBook::Awake() { pages->Turned.Add(this, &TranslationsBook::UpdateUI); }

void TranslationsBook::Translate(Shown newEntries) {
  entries = std::move(newEntries);
  pages->SetCount(static_cast<int>(entries.size()), static_cast<int>(translations.size()));
  UpdateUI();
}

void TranslationsBook::ResetPage() { pages->ResetPage(); }

void TranslationsBook::UpdateUI() {
  for (std::size_t i = 0; i < translations.size(); ++i) {
    // With 8 tiles, 20 entries and First() at 16, the first four tiles show entries 16 to 19 and
    // the others get null.
    const std::size_t index = static_cast<std::size_t>(pages->First()) + i;
    translations[i]->SetTranslation(index < entries.size() ? entries[index] : nullptr);
  }
}

}  // namespace game
