#pragma once

#include "game/core/Instances.h"

namespace game {

// An asset that refers to a template. With it, a JSON field that accepts only assets can also name
// a template.
class ObjectReference : public engine::Asset {
 public:
  const game::TemplateReference& TemplateReference() const { return templateReference; }

  static void Describe(engine::Description<ObjectReference>& d);

 private:
  game::TemplateReference templateReference;
};

}  // namespace game
