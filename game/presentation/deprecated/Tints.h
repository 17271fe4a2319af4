#pragma once

#include "engine/object/Color.h"
#include "engine/object/Component.h"
#include "engine/object/Ref.h"

namespace engine {
class SpriteRenderer;
}

namespace game {

// An interface for editor tools that update a component. No code calls Populate now.
class IPopulatable {
 public:
  virtual ~IPopulatable() = default;
  virtual void Populate() = 0;
};

// Gives all sprites on its object and on the objects below it the same color when an event in the
// JSON calls ChangeColor.
class ChangeChildrenColor : public engine::Component, public IPopulatable {
 public:
  engine::Color color;

  void ChangeColor();
  void Populate() override { ChangeColor(); }

  static void Describe(engine::Description<ChangeChildrenColor>& d);
};

// Gives a sprite the usual material of characters, PresentationFiles::DefaultMaterial.
class SetDefaultMaterial : public engine::Component {
 public:
  engine::Ref<engine::SpriteRenderer> spriteRenderer;

  static void Describe(engine::Description<SetDefaultMaterial>& d);

 protected:
  void Awake() override;
};

}  // namespace game
