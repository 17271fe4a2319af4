/*
 * Sets up the desktop version of each service, so that none of the pointers is null once the
 * constructor is done.
 */
#include "engine/device/services/Services.h"

#include "engine/device/Files.h"

namespace engine {

// Log, exports and saved games lie below folders.data, apart from the cache.
Services::Services(World& world, const Folders& folders)
    : cache(folders.cache),
      advertising(std::make_unique<LocalAdvertising>()),
      analytics(std::make_unique<LocalAnalytics>(world, folders.data / "events.log")),
      files(std::make_unique<DesktopFileDialogs>(world, folders.data / "exported")),
      games(std::make_unique<LocalGameServices>(world, folders.data / "cloud")),
      reviews(std::make_unique<BrowserReviews>()),
      sharing(std::make_unique<LocalSharing>()) {}

}  // namespace engine
