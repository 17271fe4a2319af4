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

// The map of the world, a page of the road book. Says where the player is and where it has
// something to do, and leads to every place where it has been.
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
  // The player travels, or is there already.
  void OnWindowClose(bool travels);

  // What is moved and zoomed, and what is drawn on it: so large that it is in memory only while
  // somebody looks at it.
  engine::Ref<Scalable> content;
  engine::TemplateOf<engine::Image> pictureTemplate;
  engine::Ref<engine::Image> picture;
  engine::Ref<ArrowHolder> arrowHolder;
  engine::Ref<Localizer> note;  // how to travel, or what that costs here
  std::vector<engine::Ref<LocationUI>> locationsUI;
  std::vector<engine::Ref<MapLineUI>> linesUI;
  bool initialized = false;
};

}  // namespace game
