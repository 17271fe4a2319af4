// What lies on the map besides its roads. All of it keeps its size when the map is zoomed, and goes
// when that would be too crowded.
#pragma once

#include <functional>
#include <optional>
#include <vector>

#include "engine/object/Component.h"
#include "engine/object/Ref.h"
#include "game/world/maps/ZoomedView.h"

namespace engine {
class Button;
class CanvasGroup;
class Graphic;
class Image;
class Label;
class Sprite;
}  // namespace engine

namespace game {

class AsyncAlphaChanger;
class Follower;
class LocationAsset;

// A place. One that the player has been to can be touched.
class LocationUI : public engine::Component {
 public:
  using OnClickAction = std::function<void(LocationAsset&)>;

  void Initialize(Scalable& map, OnClickAction onClick);
  LocationAsset& LocationBase() const { return *locationBase; }

  // Those of some places change with the player's.
  void ShowLvls();
  void SetUnlocked(bool isUnlocked);
  // A road leads there from where the player has been.
  void SetWithinReach(bool isWithinReach);
  void SetHasQuestObjectives(bool hasObjectives);
  void SetArrowHolder(class ArrowHolder& arrow) const;
  void OnClick() { onClickAction(*locationBase); }

  static void Describe(engine::Description<LocationUI>& d);

 private:
  void OnScaled(engine::Vector2 scale);

  engine::Ref<Scalable> scalable;
  engine::Ref<LocationAsset> locationBase;
  engine::Ref<engine::Button> button;
  engine::Ref<AsyncAlphaChanger> asyncAlphaChanger;
  engine::Ref<engine::CanvasGroup> canvasGroup;
  engine::Ref<engine::Label> nameText;
  engine::Ref<engine::Label> lvlText;
  engine::Ref<AsyncAlphaChanger> textAsyncAlphaChanger;
  engine::Ref<engine::SceneObject> arrowPoint;
  engine::Ref<engine::SceneObject> hasQuestObjectiveFrame;
  engine::Ref<engine::Image> medal;
  engine::Ref<engine::Sprite> visitedMedal;
  engine::Ref<engine::Sprite> openMedal;
  engine::Ref<engine::Sprite> unknownMedal;
  std::vector<engine::Ref<engine::Graphic>> faintWhileUnknown;
  bool secret = false;  // isn't on the map before the player can go there
  OnClickAction onClickAction;
  std::optional<ScaleFixer> scaleFixer;
};

// Points at the place that the player is in.
class ArrowHolder : public engine::Component {
 public:
  void Initialize(Scalable& map);
  void SetTarget(engine::SceneObject& target);
  void Hide() { SetVisibility(false); }
  void Reveal() { SetVisibility(true); }
  void SetVisibility(bool isVisible);

  static void Describe(engine::Description<ArrowHolder>& d);

 private:
  void OnScaled(engine::Vector2 scale);

  engine::Ref<Follower> follower;
  engine::Ref<Scalable> scalable;
  engine::Ref<engine::CanvasGroup> canvasGroup;
  std::optional<ScaleFixer> scaleFixer;
};

}  // namespace game
