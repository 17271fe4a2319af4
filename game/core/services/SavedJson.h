#pragma once

#include <memory>

#include "engine/content/Describe.h"

namespace game {

// A piece of JSON that somebody else saved, carried as it is.
struct SavedJson {
  std::shared_ptr<const engine::Json> value;  // none: null
};

}  // namespace game

template <>
struct engine::Format<game::SavedJson> {
  static void Read(const Reader& reader, game::SavedJson& json);
  static void Write(const game::SavedJson& json, Writer& writer);
};
