/*
 * Lets the JSON choose the step that TryCall compares with before it runs Call.
 */
#include "game/skills/bases/SkillCallbackReceiver.h"

#include "engine/content/Describe.h"

namespace game {

ENGINE_CLASS(SkillCallbackReceiver);

void SkillCallbackReceiver::Describe(engine::Description<SkillCallbackReceiver>& d) {
  d.Field("eventType", &SkillCallbackReceiver::eventType);
}

}  // namespace game
