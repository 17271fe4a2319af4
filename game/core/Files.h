#pragma once

#include "engine/content/Asset.h"
#include "engine/object/Ref.h"

namespace game {

class ItemFiles;
class LevelExpFormula;

// The registry through which everybody reaches the authored content that has one place in the
// whole game. Loaded at the start and there for the whole run.
class Files : public engine::Asset {
 public:
  static Files& Instance();
  // The level formula and others of all items.
  static ItemFiles& Items();

  engine::Ref<ItemFiles> itemFiles;
  engine::Ref<LevelExpFormula> levelExpFormula;

  // Makes this the registry.
  void Use();

  static void Describe(engine::Description<Files>& description);
};

}  // namespace game
