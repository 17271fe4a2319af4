// All places of the game, each as one finds it at the hardest difficulty.
#pragma once

#include "game/world/locations/Location.h"
#include "game/world/locations/LocationManager.h"
#include "tests/Folders.h"
#include "tests/game/RealGame.h"

namespace game {

// Also those that maps open.
inline std::vector<std::string> AllPlaces() {
  std::vector<std::string> places;
  const auto folder = std::filesystem::path(SOURCE_FOLDER) / "content/locations";
  const std::string end = "_place";
  for (const auto& file : std::filesystem::directory_iterator(folder)) {
    const std::string name = file.path().stem();
    if (name.ends_with(end)) places.push_back(name.substr(0, name.size() - end.size()));
  }
  for (const auto& file : std::filesystem::directory_iterator(folder / "unwritten")) {
    const std::string name = file.path().stem();
    if (name.find("_and_") != std::string::npos) places.push_back("unwritten/" + name);
  }
  std::ranges::sort(places);
  return places;
}

inline std::string NameOfPlace(const testing::TestParamInfo<std::string>& each) {
  return each.param.substr(each.param.find('/') + 1);
}

class RealPlacesTest : public RealGameTest {
 protected:
  // At one of its road stones, or where one arrives first.
  void Enter(const std::string& place, std::optional<int> stone = {}) {
    const std::string key = "locations/" + place;
    if (place.starts_with("unwritten")) {
      LocationContent content = *assets.Get<LocationAsset>("locations/oldwood");
      content.templateReference.key = key;
      Travel(*LocationAsset::Create(content), stone);
    } else {
      Travel(*assets.Get<LocationAsset>(key), stone);
    }
  }
  static engine::SceneObject& Place() {
    return LocationManager::Instance()->CurrentLocation()->Object();
  }
  // With all that is around it: some fights begin with a quest.
  static void Awake(engine::SceneObject& fight) {
    for (auto* each = &fight; each != &Place(); each = each->Parent()) each->SetActive(true);
  }
  // In larger frames, for when little happens.
  void Wait(int seconds) {
    for (int i = 0; i < seconds * 10; ++i) app.Frame(0.1, false);
  }

 private:
  void Travel(LocationAsset& asset, std::optional<int> stone) {
    LocationManager::Instance()->LoadLocationAsync(
        asset, {.SelectedDifficulty = asset.Difficulties().back(), .Stone = stone});
    Run(2);
  }
};

}  // namespace game
