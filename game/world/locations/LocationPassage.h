#pragma once

#include <string>

#include "engine/content/Enum.h"
#include "engine/object/Component.h"
#include "engine/object/Event.h"
#include "engine/object/Ref.h"
#include "game/foundation/Contracts.h"
#include "game/foundation/Interaction.h"

namespace game {

class Location;
class LocationAsset;

ENGINE_ENUM(PassageVisualsType, int, ShowOnMap, HideOnMap);

// The location to which a passage leads, and the id of the passage at which the hero arrives there.
struct PassageData {
  engine::Ref<LocationAsset> locationAssetToLoad;
  std::string passageId;

  static void Describe(engine::Description<PassageData>& d);
};

// A way out of a location. The hero can take it while standing in its trigger.
class LocationPassage : public engine::Component,
                        public IInitializable<Location&>,
                        public ITouchable,
                        public IInteractable {
 public:
  const std::string& Id() const { return id; }
  const game::PassageData& PassageData() const { return passageData; }
  PassageVisualsType VisualsType() const { return visualsType; }
  // The point on the ground at which the hero arrives.
  engine::SceneObject& BottomPoint() const { return *bottomPoint; }
  engine::Ref<LocationAsset> GetLocationAssetToLoad() const;

  // Opens the LocationWindow, in which the player decides whether to leave.
  void Interact();
  void OnClick() { Interact(); }

  int Order() const override { return 100; }
  void Initialize(Location& location) override;
  void Touch(Player& player) override { TouchEvent(player); }
  void Untouch(Player& player) override { UntouchEvent(player); }
  IInteractable::Data InteractableData() const override;
  void Interact(Player&) override { Interact(); }

  engine::Event<Player&> TouchEvent;
  engine::Event<Player&> UntouchEvent;

  static void Describe(engine::Description<LocationPassage>& d);

 private:
  std::string id;
  engine::Ref<engine::Sprite> icon;
  game::PassageData passageData;
  PassageVisualsType visualsType = PassageVisualsType::ShowOnMap;
  engine::Ref<engine::SceneObject> bottomPoint;
  engine::Ref<LocationAsset> locationBaseToLoad;  // replaces the location in passageData, if set
  engine::Ref<LocationAsset> currentLocationAsset;
};

}  // namespace game
