#pragma once

#include "engine/content/Asset.h"
#include "engine/object/Ref.h"
#include "game/core/StartUp.h"

namespace engine {
class PhysicsMaterial;
}

namespace game {

class ItemFiles;
class LevelExpFormula;

// The registry through which everybody reaches the authored content that has one place in the
// whole game. Loaded at the start and there for the whole run.
class Files : public engine::Asset, public IAsyncInitializable {
 public:
  static Files& Instance();
  // The level formula and others of all items.
  static ItemFiles& Items();

  engine::Ref<ItemFiles> itemFiles;
  engine::Ref<LevelExpFormula> levelExpFormula;

  // Of a character on the move, and of one that stands: also on a slope.
  engine::Ref<engine::PhysicsMaterial> Zero;
  engine::Ref<engine::PhysicsMaterial> Sticky;

  // Makes this the registry, and builds what looks things up by their names.
  engine::Task<> Initialize() override;
  void Use();

  static void Describe(engine::Description<Files>& description);
};

}  // namespace game
