#pragma once

#include "game/core/Instances.h"

namespace game {

// An asset that refers to a template. With it, content that chooses among assets can also choose
// among templates.
class ObjectReference : public engine::Asset {
 public:
  const game::TemplateReference& TemplateReference() const { return templateReference; }

  static void Describe(engine::Description<ObjectReference>& d);

 private:
  game::TemplateReference templateReference;
};

}  // namespace game
