#pragma once

#include <memory>
#include <vector>

#include "engine/object/Component.h"
#include "engine/object/Ref.h"
#include "game/items/tooltip/ItemInspectionData.h"

namespace game {

class InspectableItemTranslation;
class PageButtons;

// Shows a list of items as tiles, in pages.
class TranslationsBook : public engine::Component {
 public:
  using Shown = std::vector<std::shared_ptr<const IItemTranslatable>>;

  // Stays on the current page if the new list has enough pages.
  void Translate(Shown newEntries);
  void ResetPage();

  static void Describe(engine::Description<TranslationsBook>& d);

 protected:
  void Awake() override;

 private:
  void UpdateUI();

  engine::Ref<PageButtons> pages;
  // The tiles of one page.
  std::vector<engine::Ref<InspectableItemTranslation>> translations;
  Shown entries;
};

}  // namespace game
