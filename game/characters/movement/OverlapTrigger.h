// Shapes that find the colliders inside them when asked, and cost nothing otherwise. They move with
// their object and are mirrored with it.
#pragma once

#include <vector>

#include "engine/object/Component.h"
#include "engine/object/Geometry.h"
#include "engine/object/Ref.h"
#include "game/characters/movement/PhysicalLayers.h"

namespace engine {
class BoxCollider;
enum class CapsuleDirection;
enum class Triggers;
}  // namespace engine

namespace game {

class OverlapTriggerBase : public engine::Component {
 public:
  virtual std::vector<engine::Collider*> GetColliders() const = 0;

  static void Describe(engine::Description<OverlapTriggerBase>&) {}
};

class OverlapTrigger : public OverlapTriggerBase {
 public:
  // The scale of the object. x is negative if the object faces left.
  engine::Vector2 Scale() const;
  engine::Vector2 Center() const;
  // The middle of the lower edge. Doesn't take the object's scale into account.
  engine::Vector2 Buttom() const { return {Center().x, Center().y - Size().y / 2}; }
  engine::Vector2 Offset() const { return offset; }
  virtual engine::Vector2 Size() const { return {}; }
  engine::Vector2 GetAbsoluteSize() const;
  // The area that the shape covers in the world.
  engine::Rect Bounds() const { return engine::Rect::FromCenter(Center(), GetAbsoluteSize()); }

  void SetOffset(engine::Vector2 newOffset) { offset = newOffset; }
  void SetLayers(LayerMask mask) { layerMask = mask; }

  static void Describe(engine::Description<OverlapTrigger>& d);

 protected:
  LayerMask Layers() const { return layerMask; }
  // Whether the shape finds triggers, too. A shape that looks only for ground doesn't, because
  // triggers aren't solid.
  engine::Triggers Triggers() const;

 private:
  std::vector<PhysicalLayer> LayerList() const { return PhysicalLayers::ToList(layerMask); }
  void SetLayerList(const std::vector<PhysicalLayer>& layers) {
    layerMask = PhysicalLayers::ToMask(layers);
  }

  LayerMask layerMask = PhysicalLayers::AttackLayers;
  engine::Vector2 offset;
};

class OverlapBoxTrigger : public OverlapTrigger {
 public:
  std::vector<engine::Collider*> GetColliders() const override;
  engine::Vector2 Size() const override { return size; }
  void SetSize(engine::Vector2 newSize) { size = newSize; }
  // Copies the offset and the size of a collider.
  void SetValues(const engine::BoxCollider& collider, LayerMask mask);

  static void Describe(engine::Description<OverlapBoxTrigger>& d);

 private:
  engine::Vector2 size{16, 16};
};

// Several shapes that act as one. Each collider is returned only once. Disabled shapes are ignored.
class CombinedOverlapTrigger : public OverlapTriggerBase {
 public:
  using Shapes = std::vector<engine::Ref<OverlapTriggerBase>>;

  std::vector<engine::Collider*> GetColliders() const override;
  void SetTriggers(Shapes shapes) { triggers = std::move(shapes); }
  void AddTrigger(OverlapTriggerBase& shape) { triggers.push_back(&shape); }
  void ClearTriggers() { triggers.clear(); }

  static void Describe(engine::Description<CombinedOverlapTrigger>& d);

 private:
  Shapes triggers;
};

}  // namespace game
