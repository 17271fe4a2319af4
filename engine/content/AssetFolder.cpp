/*
 * Turns a folder's name into its fitting assets. An unreadable name or a context without Assets
 * gives an empty list and no further error here.
 */
#include "engine/content/AssetFolder.h"

#include "engine/content/Assets.h"
#include "engine/content/Reader.h"

namespace engine {

std::vector<Asset*> ReadFolder(const Reader& reader, bool (*fits)(const Authored&)) {
  std::string folder;
  if (!reader.Read(folder) || !reader.Context().assets) return {};
  std::vector<Asset*> found = reader.Context().assets->FindData(folder, fits);
  if (found.empty()) reader.Expected("a folder with such assets");
  return found;
}

}  // namespace engine
