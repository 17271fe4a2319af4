/*
 * Binds the asset's one field name in content to the template reference it holds.
 */
#include "game/core/deprecated/ObjectReference.h"

#include "engine/content/Describe.h"

namespace game {

ENGINE_CLASS(ObjectReference);

void ObjectReference::Describe(engine::Description<ObjectReference>& d) {
  d.Field("templateReference", &ObjectReference::templateReference);
}

}  // namespace game
