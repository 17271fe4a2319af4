/*
 * Finds the picture for the mark above an NPC's head. Npc picks the highest mark among its running
 * actions, asks GetSprite for the picture and passes the result on to the mark.
 */
#include "game/people/ActionMark.h"

#include "engine/content/Describe.h"
#include "engine/graphics/Sprite.h"

namespace game {

ENGINE_CLASS(ActionMarkSprites);

engine::Ref<engine::Sprite> ActionMarkSprites::GetSprite(ActionMark mark) const {
  // There is no default, so that compilers can warn about a mark that was added to the enum but
  // not here. A mark without a case would get a null sprite.
  switch (mark) {
    case ActionMark::GreyQuestionMark:
      return greyQuestionMark;
    case ActionMark::YellowExclamationMark:
      return yellowExclamationMark;
    case ActionMark::BlueExclamationMark:
      return blueExclamationMark;
    case ActionMark::YellowQuestionMark:
      return yellowQuestionMark;
    case ActionMark::BlueQuestionMark:
      return blueQuestionMark;
    case ActionMark::None:
      break;
  }
  return {};
}

void ActionMarkSprites::Describe(engine::Description<ActionMarkSprites>& d) {
  d.Field("yellowExclamationMark", &ActionMarkSprites::yellowExclamationMark)
      .Field("yellowQuestionMark", &ActionMarkSprites::yellowQuestionMark)
      .Field("blueExclamationMark", &ActionMarkSprites::blueExclamationMark)
      .Field("blueQuestionMark", &ActionMarkSprites::blueQuestionMark)
      .Field("greyQuestionMark", &ActionMarkSprites::greyQuestionMark);
}

}  // namespace game
