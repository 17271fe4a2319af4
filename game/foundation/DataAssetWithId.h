#pragma once

#include <string>

#include "engine/content/Asset.h"
#include "engine/object/Component.h"

namespace game {

// An asset that saved games and other assets know by an id of its own: it may be moved or renamed.
class DataAssetWithId : public engine::Asset {
 public:
  const std::string& Id() const { return id; }

  static void Describe(engine::Description<DataAssetWithId>& d);

 protected:
  std::string id;
};

// The same; its ids are short ones.
using DataAssetWithShortId = DataAssetWithId;

// An object that others know by an id of its own.
class BehaviourWithId : public engine::Component {
 public:
  const std::string& Id() const { return id; }

  static void Describe(engine::Description<BehaviourWithId>& d);

 private:
  std::string id;
};

}  // namespace game
