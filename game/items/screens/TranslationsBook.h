#pragma once

#include <memory>
#include <vector>

#include "engine/object/Component.h"
#include "engine/object/Ref.h"
#include "game/items/tooltip/ItemInspectionData.h"

namespace game {

class InspectableItemTranslation;
class PageButtons;

// More tiles than fit, page by page.
class TranslationsBook : public engine::Component {
 public:
  using Shown = std::vector<std::shared_ptr<const IItemTranslatable>>;

  // Stays on its page as far as there is one.
  void Translate(Shown newEntries);
  void ResetPage();

  static void Describe(engine::Description<TranslationsBook>& d);

 protected:
  void Awake() override;

 private:
  void UpdateUI();

  engine::Ref<PageButtons> pages;
  // Of one page.
  std::vector<engine::Ref<InspectableItemTranslation>> translations;
  Shown entries;
};

}  // namespace game
