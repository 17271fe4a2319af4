// The look of the locations that a MapItem opens: the world has colours only around the hero.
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

// Shows colours only around the hero, or around what the camera follows instead. The higher the
// level of the location, the smaller the coloured area. Also replaces the sky in the landscape of
// the location.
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
  // Changes the sky in Start and not in Initialize: the landscape is created after everything else
  // in the location.
  void Start() override {
    auto* follow = Camera2DFollow::Instance();
    if (!follow) return;
    // The landscape of the previous location may still be there, so take the last one.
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
  // size of the smallest coloured area, as a share of the area at level 0
  float leastReach = 0.75f;
  float leastFrom = 200;  // from this level on, the coloured area has its smallest size
};
ENGINE_CLASS(FadingPage);

}  // namespace
}  // namespace game
