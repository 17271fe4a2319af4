/*
 * Binds the language and the list of key and text pairs to their field names in content.
 */
#include "game/core/deprecated/SingleLanguageAsset.h"

#include "engine/content/Describe.h"

namespace game {

ENGINE_CLASS(SingleLanguageAsset);

void SingleLanguageAsset::Describe(engine::Description<SingleLanguageAsset>& description) {
  description.Field("language", &SingleLanguageAsset::language)
      .Field("pairs", &SingleLanguageAsset::pairs);
}

}  // namespace game
