#pragma once

#include "engine/content/Asset.h"
#include "engine/content/Enum.h"
#include "engine/object/Ref.h"

namespace engine {
class Sprite;
}

namespace game {

// What stands over somebody's head. Of several the highest counts.
ENGINE_ENUM(ActionMark, int, None, GreyQuestionMark, YellowExclamationMark, BlueExclamationMark,
            YellowQuestionMark, BlueQuestionMark);

// The pictures of the marks.
class ActionMarkSprites : public engine::Asset {
 public:
  engine::Ref<engine::Sprite> yellowExclamationMark;
  engine::Ref<engine::Sprite> yellowQuestionMark;
  engine::Ref<engine::Sprite> blueExclamationMark;
  engine::Ref<engine::Sprite> blueQuestionMark;
  engine::Ref<engine::Sprite> greyQuestionMark;

  // None for no mark.
  engine::Ref<engine::Sprite> GetSprite(ActionMark mark) const;

  static void Describe(engine::Description<ActionMarkSprites>& d);
};

}  // namespace game
