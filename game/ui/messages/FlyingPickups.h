#pragma once

#include <vector>

#include "engine/content/Template.h"
#include "engine/object/Component.h"
#include "engine/object/Geometry.h"
#include "engine/time/Routine.h"

namespace engine {
class AudioClip;
class Image;
}  // namespace engine

namespace game {

class Item;

// Shows how an item that the hero picks up flies into the bag: its icon moves from where the item
// lay to the button on this component's object. The sound at the end tells how rare the item is.
class FlyingPickups : public engine::Component {
 public:
  static void Describe(engine::Description<FlyingPickups>& d);

 protected:
  void Awake() override;

 private:
  void OnPickedUp(Item& item, engine::Vector2 place);
  engine::Routine Fly(engine::Ref<engine::Image> picture, engine::Vector2 from,
                      engine::Ref<engine::AudioClip> arrival);
  engine::Image& FreePicture();
  engine::Ref<engine::AudioClip> SoundOf(const Item& item) const;

  engine::TemplateOf<engine::Image> pictureTemplate;
  engine::Ref<engine::AudioClip> sound;
  engine::Ref<engine::AudioClip> rareSound;
  engine::Ref<engine::AudioClip> uniqueSound;
  std::vector<engine::Ref<engine::Image>> pictures;
};

}  // namespace game
