/*
 * Makes the id of assets and components readable from content, under the same key "id" for both.
 */
#include "game/foundation/DataAssetWithId.h"

#include "engine/content/Describe.h"

namespace game {

void DataAssetWithId::Describe(engine::Description<DataAssetWithId>& d) {
  d.Field("id", &DataAssetWithId::id);
}

void BehaviourWithId::Describe(engine::Description<BehaviourWithId>& d) {
  d.Field("id", &BehaviourWithId::id);
}

}  // namespace game
