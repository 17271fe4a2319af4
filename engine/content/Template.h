#pragma once

#include <memory>
#include <typeindex>
#include <unordered_map>

#include "engine/content/Assets.h"
#include "engine/content/Json.h"
#include "engine/object/SceneObject.h"

namespace engine {

class Reader;
class Writer;
struct ContentError;
struct ReadingContext;

// An object template (a prefab): a tree of objects with components, written once as JSON, from
// which any number of objects can be created:
//
//   {"from": "characters/fighter", "layer": 8,
//    "components": {"Body": {"gravity": 30}, "BoxCollider": {...}, "BoxCollider#2": {...}},
//    "children": [{"name": "Head", "position": [0, 30], "from": "parts/head"}]}
//
// An object that only shows a sprite is one line with the sprite, its sorting layer and order:
//
//   {"picture": ["field/fern", "Behind", 5], "position": [116, 80], "scale": [-1, 1]}
//
// "from" takes over everything from another template. The members beside "from" then change only
// what they name: a field of a component, or even one member of a JSON object in such a field,
// unless that JSON object gets another "$class". Children are matched by name. A component that is
// set to null is removed.
class Template : public Asset {
 public:
  Template();
  explicit Template(Json own);
  ~Template() override;

  // Creates an object that is active and ready for use when the call returns, unless the template
  // itself is inactive. The object's position is that of the template, relative to the parent if
  // there is one.
  SceneObject& Create(SceneObject* parent = nullptr) const;
  SceneObject& CreateAt(Vector2 worldPosition, SceneObject* parent = nullptr) const;
  // Creates an object that is inactive until SetActive(true) is called, even if the template is
  // active.
  SceneObject& CreateAsleep(SceneObject* parent = nullptr) const;

  // Whether the root has a component of this class or interface.
  template <class T>
  bool Has() const {
    auto [known, isNew] = has.try_emplace(typeid(T));
    if (isNew) {
      known->second = AnyComponent([](Component& each) { return dynamic_cast<T*>(&each); });
    }
    return known->second;
  }

  // Checks the template by creating one object and destroying it again. Collects all errors, and
  // all assets that the template names.
  void Check(ReadingContext& context);
  // Those errors that Check has found in this template's own file. Errors that come from the
  // templates named in "from" are left out; to recognize them, call Check for those templates
  // first.
  std::vector<ContentError> OwnErrors();
  // Whether the root lacks a component because of another error: a component class doesn't exist,
  // or the template named in "from" wasn't found.
  bool LacksComponent() const;

 private:
  friend class Assets;

  const Json& Tree(const ReadingContext& reader) const;
  void Expand(Json& node, ReadingContext& context, const std::string& place, int depth) const;
  SceneObject& Build(SceneObject* parent, ReadingContext& context) const;
  bool AnyComponent(const std::function<bool(Component&)>& fits) const;

  // The template's JSON. It takes much memory, so Assets::CompressUnused lets another thread
  // compress the trees of unused templates. A tree may be read while that thread works, but not
  // changed. Creating the next object unpacks it again.
  mutable std::shared_ptr<Json> tree;  // null while only the compressed text is there
  mutable std::string packed;
  mutable bool isUsed = true;  // whether the tree was used since CompressUnused was called
  mutable bool expanded = false;
  mutable std::unordered_map<std::type_index, bool> has;
  NamedContent named;
  // All places in this tree that have a "from", each with the template that is named there. Emptied
  // once OwnErrors has used them.
  mutable std::vector<std::pair<std::string, const Template*>> bases;
  mutable std::vector<ContentError> errors;
  mutable std::weak_ptr<const Resources> prepared;
};

// A template whose root has a component of class T, as in "TemplateOf<Projectile> arrow;".
template <class T>
class TemplateOf {
 public:
  TemplateOf() = default;
  TemplateOf(Ref<Template> template_) : whole(template_) {}

  Ref<Template> Get() const { return whole; }
  explicit operator bool() const { return bool(whole); }
  bool operator==(const TemplateOf&) const = default;

  T& Create(SceneObject* parent = nullptr) const {
    return *whole->Create(parent).template Get<T>();
  }
  T& CreateAt(Vector2 position, SceneObject* parent = nullptr) const {
    return *whole->CreateAt(position, parent).template Get<T>();
  }

 private:
  Ref<Template> whole;
};

template <class T>
struct Format;

// Reads the key of a template. Reports an error if "fits" is false for the template.
Ref<Template> ReadTemplate(const Reader& reader, bool (*fits)(const Template&),
                           const std::type_info& type);
void WriteTemplate(const Ref<Template>& value, Writer& writer);

template <class T>
struct Format<TemplateOf<T>> {
  static void Read(const Reader& reader, TemplateOf<T>& value) {
    auto fits = [](const Template& each) { return each.Has<T>(); };
    if (Ref<Template> read = ReadTemplate(reader, fits, typeid(T))) value = read;
  }
  static void Write(const TemplateOf<T>& value, Writer& writer) {
    WriteTemplate(value.Get(), writer);
  }
};

}  // namespace engine
