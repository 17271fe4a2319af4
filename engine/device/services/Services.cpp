#include "engine/device/services/Services.h"

#include "engine/device/Files.h"

namespace engine {

Services::Services(World& world, const Folders& folders)
    : advertising(std::make_unique<LocalAdvertising>()),
      analytics(std::make_unique<LocalAnalytics>(folders.data / "events.log")),
      files(std::make_unique<DesktopFileDialogs>(world)),
      games(std::make_unique<LocalGameServices>(folders.data / "cloud")),
      reviews(std::make_unique<NoReviews>()),
      sharing(std::make_unique<LocalSharing>()) {}

}  // namespace engine
