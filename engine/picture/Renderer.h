#pragma once

#include <memory>
#include <string>

#include "engine/object/Component.h"
#include "engine/object/Geometry.h"
#include "engine/object/Ref.h"

namespace engine {

class DrawList;
class Material;
class Pictures;

// Something that is seen in the scene. Painted by sorting layer, then by order, then as it was
// added. Its object is told when it comes into the camera's view and when it leaves it.
class Renderer : public Component {
 public:
  Renderer();
  ~Renderer() override;

  // A name from Pictures::sortingLayers.
  const std::string& SortingLayer() const { return sortingLayer; }
  void SetSortingLayer(const std::string& name);
  int SortingOrder() const { return sortingOrder; }
  void SetSortingOrder(int order) { sortingOrder = order; }

  // Shared with others, none for the ordinary one. A change of it shows on all of them.
  Ref<engine::Material> Material() const { return material; }
  void SetMaterial(Ref<engine::Material> newMaterial) { material = newMaterial; }
  // Gives this renderer a copy of its material for itself alone, to be changed.
  engine::Material& OwnMaterial();

  // In the camera's view when it was last looked at.
  bool IsVisible() const { return visible; }
  virtual Rect WorldBounds() const = 0;

  static void Describe(Description<Renderer>& description);

 protected:
  void OnEnable() override;
  void OnDisable() override;
  void OnParentChanged() override;

  // In world coordinates.
  virtual void Paint(DrawList& list) const = 0;
  // Where its object is drawn, which can lie between two steps of its body.
  Placement DrawnPlacement() const;

 private:
  friend class Pictures;
  friend class SortingGroup;

  std::string sortingLayer = "Default";
  int sortingOrder = 0;
  int layerIndex = -1;
  Ref<engine::Material> material;
  std::unique_ptr<engine::Material> ownMaterial;
  bool visible = false;
  // The nearest SortingGroup above, whose place in the order counts first.
  Ref<class SortingGroup> group;
};

// Keeps all renderers below its object together, as if they were one.
class SortingGroup : public Component {
 public:
  SortingGroup();

  std::string sortingLayer = "Default";
  int sortingOrder = 0;
  // Keeps groups of the same order apart.
  const int number;

  static void Describe(Description<SortingGroup>& description);

 protected:
  void OnEnable() override;
};

}  // namespace engine
