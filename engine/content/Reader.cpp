/*
 * Walks through a parsed JSON document with small Readers, which point to a value and to the
 * Reader around it. ForEach, ForEachMember and With create the inner Readers just for the duration
 * of a callback, so a callback must not keep one. They share one ReadingContext, where failed
 * reads end up by way of Expected and Complain if reading is strict. ReadSaved is the lenient way
 * in: there the same failures leave no trace but the returned false.
 */
#include "engine/content/Reader.h"

#include <cmath>
#include <nlohmann/json.hpp>

#include "engine/content/Assets.h"

namespace engine {
namespace {

std::string Shortened(const Json& value) {
  constexpr std::size_t longest = 40;
  // With "replace", invalid UTF-8 in a text becomes a replacement character. The default handler
  // would throw, and a Reader must not.
  std::string text = value.dump(-1, ' ', false, Json::error_handler_t::replace);
  return text.size() > longest ? text.substr(0, longest) + "…" : text;
}

// JSON has only one type for numbers. So 3.0 is read as 3, while 2.7 and numbers that are too large
// for T are errors.
template <class T>
bool ReadInteger(const Reader& reader, T& value) {
  const Json& json = reader.Value();
  // This test has to come first, because is_number_integer is also true for unsigned numbers, and
  // those above the int64 range would be changed by the second branch. 3000000000 fits
  // std::uint32_t but not std::int32_t.
  if (json.is_number_unsigned()) {
    auto number = json.get<std::uint64_t>();
    if (std::in_range<T>(number)) {
      value = static_cast<T>(number);
      return true;
    }
  } else if (json.is_number_integer()) {
    auto number = json.get<std::int64_t>();
    if (std::in_range<T>(number)) {
      value = static_cast<T>(number);
      return true;
    }
  } else if (json.is_number_float()) {
    constexpr double exact = 9007199254740992;  // 2^53: beyond it, doubles skip whole numbers
    auto number = json.get<double>();
    // The order matters: converting a double outside the int64 range is undefined, so its size is
    // checked before the cast. 2.7 already fails the comparison with its floor, 2.
    if (number == std::floor(number) && std::abs(number) <= exact &&
        std::in_range<T>(static_cast<std::int64_t>(number))) {
      value = static_cast<T>(number);
      return true;
    }
  }
  return reader.Expected("a whole number that fits into its field");
}

}  // namespace

bool Reader::Read(bool& value) const {
  if (!json->is_boolean()) return Expected("true or false");
  value = json->get<bool>();
  return true;
}
bool Reader::Read(std::int32_t& value) const { return ReadInteger(*this, value); }
bool Reader::Read(std::uint32_t& value) const { return ReadInteger(*this, value); }
bool Reader::Read(std::int64_t& value) const { return ReadInteger(*this, value); }
bool Reader::Read(double& value) const {
  if (!json->is_number()) return Expected("a number");
  value = json->get<double>();
  return true;
}
bool Reader::Read(float& value) const {
  double wide = 0;
  if (!Read(wide)) return false;
  // A double such as 1e39 is beyond the largest float, about 3.4e38, and converting it would be
  // undefined. The check comes before the assignment, so the target stays as it was.
  if (std::abs(wide) > std::numeric_limits<float>::max()) return Expected("a smaller number");
  value = static_cast<float>(wide);
  return true;
}
bool Reader::Read(std::string& value) const {
  if (!json->is_string()) return Expected("a text");
  value = json->get_ref<const std::string&>();
  return true;
}

bool Reader::IsNull() const { return json->is_null(); }
bool Reader::IsObject() const { return json->is_object(); }
bool Reader::IsArray() const { return json->is_array(); }
bool Reader::IsText() const { return json->is_string(); }
bool Reader::IsNumber() const { return json->is_number(); }

void Reader::ForEach(const std::function<void(const Reader&)>& visit) const {
  if (!json->is_array()) {
    Expected("a list");
    return;
  }
  int element = 0;
  // An index from 0 up marks an element of a list, and its name stays empty. Members get the index
  // -1 instead, which is how Place tells them apart.
  for (const Json& value : *json) visit(Reader(value, *this, {}, element++));
}

void Reader::ForEachMember(
    const std::function<void(std::string_view, const Reader&)>& visit) const {
  if (!json->is_object()) {
    Expected("an object with members");
    return;
  }
  for (const auto& [name, value] : json->get_ref<const Json::object_t&>()) {
    visit(name, Reader(value, *this, name, -1));
  }
}

bool Reader::Has(std::string_view name) const { return json->is_object() && json->contains(name); }

void Reader::With(std::string_view name, const std::function<void(const Reader&)>& visit) const {
  // Unlike ForEachMember, this is silent if the value isn't an object. A caller that wants this
  // reported has to call ForEachMember too.
  if (!json->is_object()) return;
  auto found = json->find(name);
  if (found != json->end()) visit(Reader(*found, *this, name, -1));
}

std::string Reader::Place() const {
  // Builds the path from the outermost Reader inwards: "", then "children", then "children[2]",
  // then "children[2].speed". The text is put together only on request, so reading without errors
  // doesn't pay for it.
  std::string place = outer ? outer->Place() : "";
  if (index >= 0) return place + "[" + std::to_string(index) + "]";
  if (member.empty()) return place;
  return place + (place.empty() ? "" : ".") + std::string(member);
}

bool Reader::Expected(std::string_view what) const {
  // Complain checks this too, but here it saves writing out the value for a message that nobody
  // gets.
  if (!context->strict) return false;
  return Complain("expected " + std::string(what) + ", found " + Shortened(*json));
}

bool Reader::Complain(std::string_view message) const {
  if (!context->strict) return false;
  // Lenient reading returns before this, so neither the count nor the list grows for values that a
  // save file merely skips.
  ++context->failures;
  context->errors.push_back({Place(), std::string(message)});
  return false;
}

void Reader::NameText(std::string_view ending) const {
  if (!context->strict || !context->assets || !json->is_string()) return;
  const auto& key = json->get_ref<const std::string&>();
  if (!key.empty())
    context->assets->NameText(key + std::string(ending), context->file + ": " + Place());
}

bool ReadSaved(std::string_view text, const std::function<void(const Reader&)>& read) {
  Json json;
  std::string error;
  if (!ParseJson(text, json, error)) return false;
  // A new context is lenient by default. The result is true once the text is valid JSON, even if
  // values in it didn't fit. The document and the context end with this call, so "read" must not
  // keep its Reader.
  ReadingContext context;
  read(Reader(json, context));
  return true;
}

}  // namespace engine
