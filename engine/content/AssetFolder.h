#pragma once

#include <vector>

#include "engine/content/Asset.h"
#include "engine/content/Writer.h"
#include "engine/object/Ref.h"

namespace engine {

class Reader;
template <class T>
struct Format;

// A field that holds all data assets of class T in a folder and its subfolders, sorted by key. In
// the JSON its value is the folder's name, such as "effects". So a new file in that folder needs no
// entry in any list.
template <class T>
struct AssetFolder : std::vector<Ref<T>> {};

// Reads the name of a folder. Returns those data assets in the folder and its subfolders for which
// "fits" is true. Reports an error when there are none.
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
