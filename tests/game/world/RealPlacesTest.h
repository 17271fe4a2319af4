// Base class for tests that visit all locations of the game, each on its highest difficulty.
#pragma once

#include "game/world/locations/Location.h"
#include "game/world/locations/LocationManager.h"
#include "tests/Folders.h"
#include "tests/game/RealGame.h"

namespace game {

// Returns the names of all locations, including those that are opened by a map.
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
  // Moves the hero to this location: to the road stone with this number, or to the usual start.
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
  // Activates the object and all its parents. Some fights are inactive until a quest needs them.
  static void Awake(engine::SceneObject& fight) {
    for (auto* each = &fight; each != &Place(); each = each->Parent()) each->SetActive(true);
  }
  // Runs the game with longer frames. This is faster, and good enough while little happens.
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
