/*
 * Supplies the localized text of a story's pictures and moves a running story from one picture to
 * another.
 */
#include "game/ui/cutscenes/Cutscene.h"

#include "engine/content/Describe.h"
#include "engine/graphics/Sprite.h"
#include "game/core/Localization.h"
#include "game/presentation/sound/AudioManager.h"

namespace game {

ENGINE_CLASS(CutsceneAsset);

std::string Content::Text() const { return Localize(localizationKey); }

void Content::Describe(engine::Description<Content>& d) {
  d.Field("sprite", &Content::sprite)
      .Field("localizationKey", &Content::localizationKey)
      .NamesText();
}

void CutsceneAsset::Describe(engine::Description<CutsceneAsset>& d) {
  d.Field("contents", &CutsceneAsset::contents).Field("music", &CutsceneAsset::music);
}

// Keeps currentPosition valid for CurrentContent. With 3 pictures, IncreaseIndex at index 2 asks
// for 3 and gets false, which tells CutscenePlayer to close.
bool Cutscene::ChangeIndex(std::size_t position) {
  if (position >= contents.size()) return false;
  currentPosition = position;
  return true;
}

}  // namespace game
