#pragma once

#include <string>
#include <vector>

#include "engine/content/Template.h"
#include "engine/time/Routine.h"
#include "game/presentation/widgets/windows/Window.h"
#include "game/world/maps/MapCaller.h"

namespace engine {
class Image;
}  // namespace engine

namespace game {

class ArrowHolder;
class LocationAsset;
class LocationUI;
class Localizer;
class MapLineUI;
class Scalable;

// The map of the world, a page of the hero's road book. Shows where the hero is and where its
// quests have something to do. The player can choose each visited location to travel there.
class MapUI : public Window, public IWorldMap {
 public:
  void Open() override;
  void CloseMap() { Close(); }

  static void Describe(engine::Description<MapUI>& d);

 protected:
  void OnOpened() override;
  void OnClosed() override;

 private:
  void Initialize();
  engine::Routine ShowPicture();
  void ShowRoads();
  void OnLocationClicked(LocationAsset& location);
  // Called when the LocationWindow closes. Also closes the map if the hero travels, or is already
  // in the chosen location.
  void OnWindowClose(bool travels);

  // The object that the player moves and zooms. The picture on it is so large that it is loaded
  // only while the map is open.
  engine::Ref<Scalable> content;
  engine::TemplateOf<engine::Image> pictureTemplate;
  engine::Ref<engine::Image> picture;
  engine::Ref<ArrowHolder> arrowHolder;
  // Explains how to travel, or warns that the hero can't come back to the current location.
  engine::Ref<Localizer> note;
  std::vector<engine::Ref<LocationUI>> locationsUI;
  std::vector<engine::Ref<MapLineUI>> linesUI;
  bool initialized = false;
};

}  // namespace game
