/*
 * Joins two numbers with a slash, each formatted by ShowAsInt, and puts them on a label.
 */
#include "engine/canvas/Label.h"
#include "engine/content/Describe.h"
#include "engine/object/Component.h"
#include "game/foundation/Numbers.h"

namespace game {
namespace {

// Writes a value and its maximum on a label: "874 / 1 120".
class ValueText : public engine::Component {
 public:
  void SetValueText(float current, float maximum);

  static void Describe(engine::Description<ValueText>& d);

 private:
  engine::Ref<engine::Label> text;
};

void ValueText::Describe(engine::Description<ValueText>& d) {
  d.Needed("text", &ValueText::text).Method("SetValueText", &ValueText::SetValueText);
}

// The two numbers are formatted independently and current isn't limited to maximum, so 130 and 100
// give "130 / 100".
void ValueText::SetValueText(float current, float maximum) {
  text->SetText(ShowAsInt(current) + " / " + ShowAsInt(maximum));
}

ENGINE_CLASS(ValueText);

}  // namespace
}  // namespace game
