#pragma once

#include <vector>

#include "engine/content/Asset.h"
#include "engine/content/Writer.h"
#include "engine/object/Ref.h"

namespace engine {

class Reader;
template <class T>
struct Format;

// All data assets of one class below a folder, in the order of their keys. Content names the
// folder, "effects", so that a new file there joins by itself.
template <class T>
struct AssetFolder : std::vector<Ref<T>> {};

// Complains when there is none.
std::vector<Asset*> ReadFolder(const Reader& reader, bool (*fits)(const Authored&));

template <class T>
struct Format<AssetFolder<T>> {
  static void Read(const Reader& reader, AssetFolder<T>& value) {
    value.clear();
    for (Asset* asset : ReadFolder(reader, [](const Authored& object) {
           return dynamic_cast<const T*>(&object) != nullptr;
         })) {
      value.push_back(dynamic_cast<T*>(asset));
    }
  }
  static void Write(const AssetFolder<T>&, Writer& writer) { writer.Null(); }
};

}  // namespace engine
