#pragma once

#include <memory>
#include <string>

#include "engine/object/Component.h"
#include "engine/object/Geometry.h"
#include "engine/object/Ref.h"

namespace engine {

class DrawList;
class Material;
class RenderSystem;

// Base of all components that are seen in the scene. Renderers are painted by sorting layer, then
// by sorting order, then in the order in which they were enabled. When a renderer comes into the
// camera's view or leaves it, OnVisible or OnInvisible is called on all components of its object.
class Renderer : public Component {
 public:
  Renderer();
  ~Renderer() override;

  // A name from RenderSystem::sortingLayers.
  const std::string& SortingLayer() const { return sortingLayer; }
  void SetSortingLayer(const std::string& name);
  int SortingOrder() const { return sortingOrder; }
  void SetSortingOrder(int order) { sortingOrder = order; }

  // Null for the shader "Plain". Other renderers may share the material: a change of it shows on
  // all of them.
  Ref<engine::Material> Material() const { return material; }
  void SetMaterial(Ref<engine::Material> newMaterial) { material = newMaterial; }
  // Returns a copy of the material that only this renderer uses, so that it can be changed. The
  // copy takes the place of the shared material.
  engine::Material& OwnMaterial();

  // Whether the renderer is in the camera's view. Updated once per frame.
  bool IsVisible() const { return visible; }
  virtual Rect WorldBounds() const = 0;

  static void Describe(Description<Renderer>& description);

 protected:
  void OnEnable() override;
  void OnDisable() override;
  void OnParentChanged() override;

  // Adds triangles to the list, in world coordinates.
  virtual void Paint(DrawList& list) const = 0;
  // Where to draw the object. Physics moves bodies in steps of a fixed length. In a frame between
  // two steps, a body is drawn between its last two positions.
  Transform2D DrawnTransform() const;

 private:
  friend class RenderSystem;
  friend class SortingGroup;

  std::string sortingLayer = "Default";
  int sortingOrder = 0;
  int layerIndex = -1;
  Ref<engine::Material> material;
  std::unique_ptr<engine::Material> ownMaterial;
  bool visible = false;
  // The nearest SortingGroup on this object or its parents. Its layer and order decide how the
  // renderer is sorted among others. The renderer's own layer and order count only within the
  // group.
  Ref<class SortingGroup> group;
};

// Sorts all renderers on its object and all descendants as if they were one, so that no other
// renderer is painted between them.
class SortingGroup : public Component {
 public:
  SortingGroup();

  std::string sortingLayer = "Default";
  int sortingOrder = 0;
  // Different for each group, so that the renderers of two groups with the same layer and order
  // don't mix.
  const int number;

  static void Describe(Description<SortingGroup>& description);

 protected:
  void OnEnable() override;
};

}  // namespace engine
