#pragma once

#include "engine/content/Template.h"
#include "game/foundation/collections/AutoIncreasedList.h"

namespace engine {
class RectTransform;
}

namespace game {

// Divides a circle into equal parts by drawing lines, for example one part for each charge of a
// skill. A circle with fewer than two parts has no lines.
class CircleSegmenter : public engine::Component {
 public:
  void Build(int newSegmentAmount);
  // Draws the lines for the number of parts that is set in the JSON.
  void BuildInEditor() { Build(segmentAmount); }
  // Marks all lines as unused, but doesn't hide them. Build does this by itself.
  void Clear() { segments.ResetIndex(); }

  static void Describe(engine::Description<CircleSegmenter>& d);

 private:
  engine::RectTransform* SpawnSegment();

  int segmentAmount = 3;
  engine::Ref<engine::RectTransform> rectTransform;  // the parent of the lines
  engine::TemplateOf<engine::RectTransform> lineTemplate;
  float startingRotation = 0;  // degrees
  AutoIncreasedList<engine::RectTransform*> segments{[this] { return SpawnSegment(); }};
};

}  // namespace game
