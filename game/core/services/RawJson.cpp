/*
 * Keeps pieces of JSON as shared constant values when loading, and replays them to the writer by
 * walking down the tree when saving.
 */
#include "game/core/services/RawJson.h"

#include <nlohmann/json.hpp>

namespace {

void Write(const engine::Json& value, engine::Writer& writer) {
  if (value.is_object()) {
    writer.BeginObject();
    for (const auto& [name, member] : value.items()) {
      writer.Member(name);
      Write(member, writer);
    }
    writer.EndObject();
  } else if (value.is_array()) {
    writer.BeginArray();
    for (const engine::Json& element : value) {
      writer.Element();
      Write(element, writer);
    }
    writer.EndArray();
  } else if (value.is_string()) {
    writer.Text(value.get_ref<const std::string&>());
  } else if (value.is_boolean()) {
    writer.Bool(value.get<bool>());
  } else if (value.is_number_integer()) {
    // Integers must be tested before other numbers, because is_number holds for them too, and a
    // double can't hold every integer above 2^53 exactly.
    writer.Int(value.get<std::int64_t>());
  } else if (value.is_number()) {
    writer.Double(value.get<double>());
  } else {
    writer.Null();
  }
}

}  // namespace

void engine::Format<game::RawJson>::Read(const Reader& reader, game::RawJson& json) {
  json.value = std::make_shared<const Json>(reader.Value());
}

void engine::Format<game::RawJson>::Write(const game::RawJson& json, Writer& writer) {
  // Without the leading colons, the name would mean this member function instead of the recursive
  // one above.
  json.value ? ::Write(*json.value, writer) : writer.Null();
}
