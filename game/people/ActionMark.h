#pragma once

#include "engine/content/Asset.h"
#include "engine/content/Enum.h"
#include "engine/object/Ref.h"

namespace engine {
class Sprite;
}

namespace game {

// The mark above an NPC's head. If the NPC's actions ask for different marks, the NPC shows the one
// that comes last in this list.
ENGINE_ENUM(ActionMark, int, None, GreyQuestionMark, YellowExclamationMark, BlueExclamationMark,
            YellowQuestionMark, BlueQuestionMark);

class ActionMarkSprites : public engine::Asset {
 public:
  engine::Ref<engine::Sprite> yellowExclamationMark;
  engine::Ref<engine::Sprite> yellowQuestionMark;
  engine::Ref<engine::Sprite> blueExclamationMark;
  engine::Ref<engine::Sprite> blueQuestionMark;
  engine::Ref<engine::Sprite> greyQuestionMark;

  // Null for ActionMark::None.
  engine::Ref<engine::Sprite> GetSprite(ActionMark mark) const;

  static void Describe(engine::Description<ActionMarkSprites>& d);
};

}  // namespace game
