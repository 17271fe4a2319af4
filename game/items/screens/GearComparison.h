#pragma once

#include "engine/object/Component.h"
#include "engine/object/Ref.h"

namespace engine {
class Label;
class SceneObject;
}  // namespace engine

namespace game {

class Equipment;
class Item;

// Tells whether the hero would be better off wearing what is shown, by its gear score against that
// of the weakest piece in its place. It belongs beside an ItemTranslation or an
// ItemDescriptionPanel, which know what that is.
class GearComparison : public engine::Component {
 public:
  // 0 for what can't be worn now, or is worn.
  static int GetGain(Equipment& worn, const Item& item);

  // Null for what is no single item.
  void Show(const Item* item);

  static void Describe(engine::Description<GearComparison>& d);

 private:
  void Compare();

  engine::Ref<engine::SceneObject> better;  // seen when it is
  engine::Ref<engine::Label> difference;    // "+120", or "-30"
  engine::Ref<const Item> shown;
  engine::Ref<Equipment> worn;
};

}  // namespace game
