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

// An error in a document, with the place of the value, such as "children[2].speed".
struct ContentError {
  std::string place;
  std::string message;
  bool operator==(const ContentError&) const = default;
};

// What all Readers of one document share: the settings for reading it, and the errors found so far.
struct ReadingContext {
  // Content files are read strictly: everything that the reader doesn't understand is added to
  // "errors". Save files are read leniently: everything that the reader doesn't understand is
  // skipped.
  bool strict = false;
  // Whether a missing required field or component is an error.
  bool complete = false;
  // True while reading a template that is marked as "unfinished" and only serves as a base for
  // other templates. Its paths may refer to parents that only the finished templates have.
  bool isPart = false;
  std::string file;
  std::vector<ContentError> errors;
  Assets* assets = nullptr;
  // The object from which paths to other objects start.
  SceneObject* object = nullptr;
  // Objects that lack a component or a child because of an error that was reported already. If
  // something else isn't found in such an object, that is only a consequence, and isn't reported.
  std::set<const SceneObject*> lacking;
  // How many values could not be read so far.
  int failures = 0;
  // Collects the assets that the document names, so that their data can be loaded. May be null.
  NamedContent* named = nullptr;
};

// Reads one value of a JSON document, and knows the value's place there for error messages. Never
// throws: if the value doesn't fit, the target keeps its old value.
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

  // Calls "visit" for each element of an array. Reports an error if the value isn't an array.
  void ForEach(const std::function<void(const Reader&)>& visit) const;
  // Calls "visit" for each member of an object, in the order of the text. Reports an error if the
  // value isn't an object.
  void ForEachMember(const std::function<void(std::string_view, const Reader&)>& visit) const;
  bool Has(std::string_view member) const;
  // Calls "visit" for this member if the object has it.
  void With(std::string_view member, const std::function<void(const Reader&)>& visit) const;

  bool IsStrict() const { return context->strict; }
  ReadingContext& Context() const { return *context; }
  const Json& Value() const { return *json; }

  // Records that the document names a localized text. The text's key is this value plus the ending;
  // see Description::NamesText. Does nothing if the value is empty.
  void NameText(std::string_view ending) const;

  // Both report an error at the place of this value, but only when reading strictly. Expected("a
  // number") reports "expected a number, found ..." with the value. Both return false, so that the
  // caller can return the result.
  bool Expected(std::string_view what) const;
  bool Complain(std::string_view message) const;
  // Counts this value as unreadable without reporting an error, because the cause is reported
  // elsewhere.
  void Excuse() const { ++context->failures; }
  // Where the value is in the document, such as "children[2].speed". Empty for the whole document.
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

// Reads a save file: skips everything that doesn't fit. Returns false when the text isn't JSON.
bool ReadSaved(std::string_view text, const std::function<void(const Reader&)>& read);

}  // namespace engine
