// Components of the map that no file in content/ uses.
#include <charconv>
#include <optional>

#include "engine/canvas/TextField.h"
#include "engine/content/Describe.h"
#include "engine/object/Component.h"
#include "engine/object/Geometry.h"
#include "engine/object/Ref.h"
#include "game/characters/actors/Player.h"
#include "game/presentation/scenery/Stretching.h"
#include "game/presentation/widgets/fades/CanvasFades.h"
#include "game/world/maps/ZoomedView.h"

namespace game {
namespace {

// A label that is visible only while the map is zoomed out. The label keeps its size on the screen:
// the smaller the map, the larger the label's own scale. It is shown when this scale is above
// showIfScale.
class MapEntity : public engine::Component {
 public:
  static void Describe(engine::Description<MapEntity>& d) {
    d.Needed("asyncAlphaChanger", &MapEntity::asyncAlphaChanger)
        .Needed("scalable", &MapEntity::scalable)
        .Needed("contentScalable", &MapEntity::contentScalable)
        .Field("showIfScale", &MapEntity::showIfScale);
  }

 protected:
  void Awake() override {
    asyncAlphaChanger->HideInstantly();
    scalable->ScaleChanged.Add(this, &MapEntity::OnScaled);
    scaleFixer.emplace(*scalable, *contentScalable);
    OnScaled(scalable->LocalScale());
  }

 private:
  void OnScaled(engine::Vector2 scale) {
    scale.x > showIfScale ? asyncAlphaChanger->Reveal() : asyncAlphaChanger->Hide();
  }

  engine::Ref<AsyncAlphaChanger> asyncAlphaChanger;
  engine::Ref<Scalable> scalable;
  engine::Ref<Scalable> contentScalable;
  float showIfScale = 1.6f;
  std::optional<ScaleFixer> scaleFixer;
};
ENGINE_CLASS(MapEntity);

// Follows the player's position, so that a camera on this object shows the surroundings.
class Minimap : public engine::Component {
 public:
  static void Describe(engine::Description<Minimap>&) {}

 protected:
  void Awake() override {
    if (const Player* player = Player::Current()) target = &player->Object();
  }
  void LateUpdate() override {
    if (target) Object().SetPosition(target->Position());
  }

 private:
  engine::Ref<engine::SceneObject> target;
};
ENGINE_CLASS(Minimap);

// Copies the number in a text field to RectZoomer::androidMagicNumber, which no other code reads.
class RectZoomerSettings : public engine::Component {
 public:
  static void Describe(engine::Description<RectZoomerSettings>& d) {
    d.Needed("rectZoomer", &RectZoomerSettings::rectZoomer)
        .Needed("inputField", &RectZoomerSettings::inputField);
  }

 protected:
  void Update() override {
    const std::string& text = inputField->Text();
    float number = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    const bool isNumber = error == std::errc() && end == text.data() + text.size();
    if (isNumber) rectZoomer->androidMagicNumber = number;
  }

 private:
  engine::Ref<RectZoomer> rectZoomer;
  engine::Ref<engine::TextField> inputField;
};
ENGINE_CLASS(RectZoomerSettings);

}  // namespace
}  // namespace game
