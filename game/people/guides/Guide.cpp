/*
 * Supplies the localized texts of guide pages, the descriptions for loading guides, and the check
 * that keeps a reader on an existing page.
 */
#include "game/people/guides/Guide.h"

#include "engine/content/Describe.h"
#include "engine/graphics/Sprite.h"
#include "game/core/Localization.h"

namespace game {

ENGINE_CLASS(GuideAsset);

std::string GuidePage::Header() const { return Localize(headerKey); }
std::string GuidePage::Text() const { return Localize(textKey); }

void GuidePage::Describe(engine::Description<GuidePage>& d) {
  d.Needed("sprite", &GuidePage::sprite)
      .Needed("headerKey", &GuidePage::headerKey)
      .Needed("textKey", &GuidePage::textKey)
      .Field("control", &GuidePage::control);
}

void GuideAsset::Describe(engine::Description<GuideAsset>& d) {
  d.Needed("pages", &GuideAsset::pages);
}

bool Guide::ChangeIndex(std::size_t index) {
  // Also covers DecreaseIndex on the first page: 0 - 1 wraps around to the largest std::size_t,
  // which is rejected here.
  if (index >= Length()) return false;
  currentIndex = index;
  return true;
}

}  // namespace game
