// A place that nobody has written down: it is there as far as the hero remembers it.
#include <cmath>

#include "engine/content/Describe.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/WorldFilter.h"
#include "engine/object/SceneObject.h"
#include "game/foundation/Contracts.h"
#include "game/presentation/camera/Camera2DFollow.h"
#include "game/presentation/scenery/PlaceBackdrop.h"
#include "game/world/locations/Location.h"

namespace game {
namespace {

// Lets the colours of the page go with the hero, or with whomever the camera shows instead, less
// far the stronger those are who live there, and puts a sky of its own where the place's landscape
// has its most distant layer.
class FadingPage : public InitializableBehaviour<Location&> {
 public:
  void Initialize(Location& location) override {
    filter->OwnMaterial().floats["_Reach"] = Reach(location.Asset().Lvls().GetAverage());
  }

  static void Describe(engine::Description<FadingPage>& d) {
    d.Needed("filter", &FadingPage::filter)
        .Needed("sky", &FadingPage::sky)
        .Field("leastReach", &FadingPage::leastReach)
        .Field("leastFrom", &FadingPage::leastFrom);
  }

 protected:
  // The landscape comes last of all.
  void Start() override {
    auto* follow = Camera2DFollow::Instance();
    if (!follow) return;
    // That of the place before may still be there.
    const auto landscapes = follow->Camera().Object().GetAllInChildren<PlaceBackdrop>();
    if (!landscapes.empty()) landscapes.back()->layers.at(0) = sky->layers.at(0);
  }

  void Update() override {
    auto* follow = Camera2DFollow::Instance();
    filter->focus = follow ? follow->Target() : nullptr;
  }

 private:
  float Reach(int lvl) const {
    return std::lerp(1.0f, leastReach, std::min(static_cast<float>(lvl) / leastFrom, 1.0f));
  }

  engine::Ref<engine::WorldFilter> filter;
  engine::Ref<PlaceBackdrop> sky;
  float leastReach = 0.75f;  // of what one sees at the lowest level …
  float leastFrom = 200;     // … from this one on
};
ENGINE_CLASS(FadingPage);

}  // namespace
}  // namespace game
