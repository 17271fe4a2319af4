/*
 * Tests when RewardedAds loads ads, whom it rewards and how it treats consent. A played service
 * replaces the real one and counts the requests, while the tests change its flags and let
 * simulated time pass. The callbacks of Watch append to one string, which shows their order and
 * that only one of them is called for each ad.
 */
#include "engine/device/Files.h"
#include "engine/device/KeyValueStore.h"
#include "engine/device/services/Services.h"
#include "game/core/services/RewardedAds.h"
#include "tests/TempFolder.h"
#include "tests/TestWorld.h"

namespace game {
namespace {

// A simulated ad service. The test sets whether it has ads, whether the player allows ads, and
// whether the service can be reached.
struct PlayedService : engine::LocalAdvertising {
  bool hasFilms = false;
  bool isAllowed = true;
  bool isReachable = true;
  int asked = 0;
  static engine::Task<bool> Answer(bool isThere, bool allows) {
    // Answer is a coroutine, so this exception is thrown where the task is awaited, not where
    // Answer is called.
    if (!isThere) throw std::runtime_error("the service can't be reached");
    co_return allows;
  }
  engine::Task<bool> AskConsent() override { return Answer(isReachable, isAllowed); }
  bool IsAllowed() const override { return isAllowed; }
  bool HasConsentForm() const override { return isReachable; }
  void ResetConsent() override { isAllowed = false; }
  engine::Task<bool> Load() override {
    // Requests are counted even if there is no ad, so that the tests can see repeated attempts.
    ++asked;
    return hasFilms ? LocalAdvertising::Load() : engine::Task<bool>::Done(false);
  }
};

class RewardedAdsTest : public testing::Test {
 protected:
  RewardedAdsTest() {
    world.Add<engine::KeyValueStore>(folder.path / "settings").SetInt("Analytics", 1);
    auto made = std::make_unique<PlayedService>();
    made->play = [] { return engine::Task<bool>::Done(true); };
    // The pointer is taken before the move. The services own the object from then on, and it keeps
    // its address.
    service = made.get();
    services.advertising = std::move(made);
  }
  void Watch(RewardedAds& ads) {
    ads.WatchAd([this] { told += "watched "; }, [this] { told += "failed "; }, "Test");
  }

  // Members are destroyed in reverse order, so the folder must come first to outlive the world
  // that uses it.
  engine::TempFolder folder;
  engine::TestWorld world;
  engine::Services& services =
      world.Add<engine::Services>(engine::Folders{folder.path, folder.path});
  PlayedService* service;
  std::string told;
};

}  // namespace

TEST_F(RewardedAdsTest, RewardOnlyPlayersWhoHaveWatchedThem) {
  world.clock.SetScale(0);  // ads must work while the game is paused
  auto& ads = world.Make<RewardedAds>();
  EXPECT_FALSE(ads.AdIsReachable());
  Watch(ads);
  EXPECT_EQ(told, "failed ");

  service->hasFilms = true;
  // The first request was made at the start and found nothing. After 29 seconds there is still no
  // second one, but after 29 + 2 = 31 seconds there is.
  world.Run(29);
  EXPECT_EQ(service->asked, 1);
  world.Run(2);
  EXPECT_EQ(service->asked, 2);
  Watch(ads);
  EXPECT_EQ(told, "failed watched ");
  EXPECT_TRUE(ads.AdIsReachable());  // the next ad has been loaded
  std::string events = engine::ReadFile(folder.path / "events.log").value();
  EXPECT_TRUE(events.ends_with(" AdWatched_Test\n")) << events;
}

TEST_F(RewardedAdsTest, AreNotLoadedWithoutConsent) {
  service->isAllowed = false;
  service->hasFilms = true;
  auto& ads = world.Make<RewardedAds>();
  // This is far longer than the pause between two requests, so a count of 0 means that none is
  // made without consent.
  world.Run(100);
  EXPECT_EQ(service->asked, 0);
  EXPECT_FALSE(ads.AdIsReachable());

  // The player opens the consent form a second time, and agrees now.
  service->isAllowed = true;
  ads.TryLoadConsentForm();
  world.Run(1);
  EXPECT_TRUE(ads.AdIsReachable());

  RewardedAds::ResetConsent();
  EXPECT_FALSE(service->isAllowed);
}

TEST_F(RewardedAdsTest, UseTheLastConsentWhenTheServiceIsUnreachable) {
  service->isReachable = false;
  service->hasFilms = true;
  auto& ads = world.Make<RewardedAds>();
  world.Run(1);
  // AskConsent throws here, but IsAllowed still returns true from before, and that is enough to
  // load an ad.
  EXPECT_TRUE(ads.AdIsReachable());
}

}  // namespace game
