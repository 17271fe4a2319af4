// The marks of locations on the map of the world. They keep their size on the screen when the map
// is zoomed, and are hidden when they would cover one another.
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

// Marks a location on the map. If the hero has already visited the location, a tap on the mark
// opens the LocationWindow.
class LocationUI : public engine::Component {
 public:
  using OnClickAction = std::function<void(LocationAsset&)>;

  void Initialize(Scalable& map, OnClickAction onClick);
  LocationAsset& LocationBase() const { return *locationBase; }

  // Updates the text with the levels, because in some locations they follow the hero's level.
  void ShowLvls();
  void SetUnlocked(bool isUnlocked);
  // Marks a location that the hero hasn't visited yet, but to which a road leads from a visited
  // one. Has no effect on visited locations.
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
  bool secret = false;  // hidden on the map until the hero may travel there
  OnClickAction onClickAction;
  std::optional<ScaleFixer> scaleFixer;
};

// An arrow that points at the location in which the hero is.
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
