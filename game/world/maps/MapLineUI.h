// The roads on the map of the world.
#pragma once

#include <optional>
#include <vector>

#include "engine/canvas/Graphic.h"
#include "engine/object/Ref.h"
#include "engine/time/Routine.h"
#include "game/world/maps/ZoomedView.h"

namespace engine {
class AudioClip;
class Sprite;
}  // namespace engine

namespace game {

class StretcherUI;

// Draws a line of short strokes. The beginning of the line is drawn in ink, the rest in faint
// scratches; see SetWritten.
class InkedWay : public engine::Graphic {
 public:
  // Sets the points of the line, in local coordinates of this object.
  void SetPoints(std::vector<engine::Vector2> curve);
  // Sets how much of the line is drawn in ink, from 0 to 1.
  void SetWritten(float share);

  void Paint(const Painting& painting) override;

  static void Describe(engine::Description<InkedWay>& d);

 private:
  struct Stroke {
    engine::Vector2 place;
    float degrees = 0;
  };

  engine::Ref<engine::Sprite> ink;
  engine::Ref<engine::Sprite> scratch;
  engine::Vector2 strokeSize{9, 4.2f};
  float distance = 9.6f;  // from one stroke to the next
  float gap = 22;         // free space for the location's mark at each end of the line
  std::vector<Stroke> strokes;
  float written = 0;
};

// Draws the road between two locations. Its strokes keep their size when the map is zoomed.
class MapLineUI : public engine::Component {
 public:
  void Initialize(Scalable& map);
  void SetValues(engine::SceneObject& first, engine::SceneObject& second);
  void Stretch();

  engine::SceneObject* First() const { return firstTransform.Get(); }
  engine::SceneObject* Second() const { return secondTransform.Get(); }
  void Show(bool isWon);
  // Draws the road in ink stroke by stroke, with a sound.
  void Write();

  static void Describe(engine::Description<MapLineUI>& d);

 private:
  void OnScaled(engine::Vector2 scale);
  engine::Routine WriteSlowly();

  engine::Ref<engine::SceneObject> firstTransform;
  engine::Ref<engine::SceneObject> secondTransform;
  engine::Ref<StretcherUI> stretcher;
  engine::Ref<Scalable> scalable;
  engine::Ref<InkedWay> way;
  // Positions on the map through which the road passes between its two ends.
  std::vector<engine::Vector2> bends;
  engine::Ref<engine::AudioClip> writingSound;
  std::optional<ScaleFixer> scaleFixer;
};

}  // namespace game
