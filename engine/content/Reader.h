#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "engine/content/Json.h"

namespace engine {

class Assets;
class SceneObject;
struct NamedContent;

// What is wrong in a document, and where, as in "children[2].speed".
struct ContentError {
  std::string place;
  std::string message;
  bool operator==(const ContentError&) const = default;
};

// What belongs to the whole reading of one document.
struct ReadingContext {
  // Authored content is strict: what isn't understood is an error, and ends up in "errors".
  // Saved data is lenient: what isn't understood is skipped.
  bool strict = false;
  // Whether everything that is needed has to be there.
  bool complete = false;
  // Whether this is a part that only others use, so that objects above it may be missing.
  bool isPart = false;
  std::string file;
  std::vector<ContentError> errors;
  Assets* assets = nullptr;
  // The object that scene references start from.
  SceneObject* object = nullptr;
  // Objects that lack something because of an error. Who looks for it there needn't complain.
  std::set<const SceneObject*> lacking;
  // How many values could not be read so far.
  int failures = 0;
  // Collects what is named, for who must have it in memory.
  NamedContent* named = nullptr;
};

// One value of a JSON document and its place there, so that a complaint can say where. Reading
// never throws: when the value doesn't fit, the target keeps what it had.
class Reader {
 public:
  Reader(const Json& value, ReadingContext& whole) : json(&value), context(&whole) {}

  bool Read(bool& value) const;
  bool Read(std::int32_t& value) const;
  bool Read(std::uint32_t& value) const;
  bool Read(std::int64_t& value) const;
  bool Read(float& value) const;
  bool Read(double& value) const;
  bool Read(std::string& value) const;

  bool IsNull() const;
  bool IsObject() const;
  bool IsArray() const;
  bool IsText() const;
  bool IsNumber() const;

  // Elements of an array; complains and does nothing when it is none.
  void ForEach(const std::function<void(const Reader&)>& visit) const;
  // Members of an object, in their order.
  void ForEachMember(const std::function<void(std::string_view, const Reader&)>& visit) const;
  bool Has(std::string_view member) const;
  // Visits one member when it is there.
  void With(std::string_view member, const std::function<void(const Reader&)>& visit) const;

  bool IsStrict() const { return context->strict; }
  ReadingContext& Context() const { return *context; }
  const Json& Value() const { return *json; }

  // Notes that this value, with the ending, is the key of a text. Empty ones name none.
  void NameText(std::string_view ending) const;

  // Notes an error with file, place, what was expected and what is there. Always false.
  bool Expected(std::string_view what) const;
  bool Complain(std::string_view message) const;
  // Notes that this value can't be read because of an error that is told elsewhere.
  void Excuse() const { ++context->failures; }
  // As in "children[2].speed". Empty for the whole document.
  std::string Place() const;

 private:
  Reader(const Json& value, const Reader& from, std::string_view name, int element)
      : json(&value), context(from.context), outer(&from), member(name), index(element) {}

  const Json* json;
  ReadingContext* context;
  const Reader* outer = nullptr;
  std::string_view member;
  int index = -1;
};

// Reads a saved document leniently; false when it is no JSON.
bool ReadSaved(std::string_view text, const std::function<void(const Reader&)>& read);

}  // namespace engine
