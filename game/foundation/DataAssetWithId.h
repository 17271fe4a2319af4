#pragma once

#include <string>

#include "engine/content/Asset.h"
#include "engine/object/Component.h"

namespace game {

// An asset with an id that never changes. Save files and other assets refer to the asset by this
// id, so its file can be moved or renamed.
class DataAssetWithId : public engine::Asset {
 public:
  const std::string& Id() const { return id; }

  static void Describe(engine::Description<DataAssetWithId>& d);

 protected:
  std::string id;
};

// Another name for the same class. It only says that the ids of these assets are short.
using DataAssetWithShortId = DataAssetWithId;

// A component with an id by which other code refers to it.
class BehaviourWithId : public engine::Component {
 public:
  const std::string& Id() const { return id; }

  static void Describe(engine::Description<BehaviourWithId>& d);

 private:
  std::string id;
};

}  // namespace game
