#pragma once

#include "game/core/Instances.h"

namespace game {

// An asset that names a template. Content which chooses among assets can choose templates this way;
// the asset's name is that of its own file.
class ObjectReference : public engine::Asset {
 public:
  const game::TemplateReference& TemplateReference() const { return templateReference; }

  static void Describe(engine::Description<ObjectReference>& d);

 private:
  game::TemplateReference templateReference;
};

}  // namespace game
