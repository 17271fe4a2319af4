#pragma once

#include <memory>

#include "engine/content/Describe.h"

namespace game {

// A piece of JSON that is loaded and saved unchanged, without knowing its meaning.
struct RawJson {
  std::shared_ptr<const engine::Json> value;  // null stands for the JSON value null
};

}  // namespace game

template <>
struct engine::Format<game::RawJson> {
  static void Read(const Reader& reader, game::RawJson& json);
  static void Write(const game::RawJson& json, Writer& writer);
};
