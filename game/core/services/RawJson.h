#pragma once

#include <memory>

#include "engine/content/Describe.h"

namespace game {

// A piece of JSON that somebody else saved, carried as it is.
struct RawJson {
  std::shared_ptr<const engine::Json> value;  // none: null
};

}  // namespace game

template <>
struct engine::Format<game::RawJson> {
  static void Read(const Reader& reader, game::RawJson& json);
  static void Write(const game::RawJson& json, Writer& writer);
};
