#pragma once

#include "engine/object/Color.h"
#include "engine/object/Component.h"
#include "engine/object/Ref.h"

namespace engine {
class SpriteRenderer;
}

namespace game {

// For components that a tool can bring up to date.
class IPopulatable {
 public:
  virtual ~IPopulatable() = default;
  virtual void Populate() = 0;
};

// Gives all sprites on its object and below the same colour when content calls ChangeColor.
class ChangeChildrenColor : public engine::Component, public IPopulatable {
 public:
  engine::Color color;

  void ChangeColor();
  void Populate() override { ChangeColor(); }

  static void Describe(engine::Description<ChangeChildrenColor>& d);
};

// Gives a sprite the material of PresentationFiles::DefaultMaterial, as characters have it.
class SetDefaultMaterial : public engine::Component {
 public:
  engine::Ref<engine::SpriteRenderer> spriteRenderer;

  static void Describe(engine::Description<SetDefaultMaterial>& d);

 protected:
  void Awake() override;
};

}  // namespace game
