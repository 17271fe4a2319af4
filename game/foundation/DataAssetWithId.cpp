#include "game/foundation/DataAssetWithId.h"

#include "engine/content/Describe.h"

namespace game {

void DataAssetWithId::Describe(engine::Description<DataAssetWithId>& d) {
  d.Field("id", &DataAssetWithId::id);
}

}  // namespace game
