#include "game/core/services/RewardedAds.h"
#include "tests/TestWorld.h"

namespace game {
namespace {

// Has no film until it is told so, and lets the player stop watching.
struct PoorService : engine::LocalAdvertising {
  static inline bool hasFilms;
  static inline int asked;
  void Load(std::function<void(bool)> onLoaded) override {
    ++asked;
    if (hasFilms) return LocalAdvertising::Load(onLoaded);
    onLoaded(false);
  }
};

}  // namespace

TEST(RewardedAds, RewardOnlyWhoCouldWatch) {
  engine::TestWorld world;
  auto& ads = world.Make<RewardedAds>();
  std::string told;
  auto watch = [&] {
    ads.WatchAd([&] { told += "watched "; }, [&] { told += "failed "; }, "Test");
  };
  watch();
  EXPECT_TRUE(ads.AdIsReachable());  // the next one

  PoorService::hasFilms = false;
  PoorService::asked = 0;
  ads.SetService(std::make_unique<PoorService>());
  EXPECT_FALSE(ads.AdIsReachable());
  watch();
  EXPECT_EQ(told, "watched failed ");

  PoorService::hasFilms = true;
  world.clock.SetScale(0);  // also in a pause
  world.Run(29);
  EXPECT_EQ(PoorService::asked, 1);
  world.Run(2);
  EXPECT_EQ(PoorService::asked, 2);
  EXPECT_TRUE(ads.AdIsReachable());
}

}  // namespace game
