#pragma once

#include <string>

#include "engine/content/Asset.h"

namespace game {

// An asset that saved games and other assets know by an id of its own: it may be moved or renamed.
class DataAssetWithId : public engine::Asset {
 public:
  const std::string& Id() const { return id; }

  static void Describe(engine::Description<DataAssetWithId>& d);

 protected:
  std::string id;
};

}  // namespace game
