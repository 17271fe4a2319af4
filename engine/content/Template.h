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

// A tree of objects with components, written once and made as often as needed:
//
//   {"from": "characters/fighter", "layer": 8,
//    "components": {"Body": {"gravity": 30}, "BoxCollider": {...}, "BoxCollider#2": {...}},
//    "children": [{"name": "Head", "position": [0, 30], "from": "parts/head"}]}
//
// A thing that is nothing but a picture is one line: its sprite, sorting layer and order.
//
//   {"picture": ["field/fern", "Behind", 5], "position": [116, 80], "scale": [-1, 1]}
//
// "from" starts with another template: members written here change single fields of it, also those
// of objects inside a field, unless these become another "$class". Children are matched by name,
// and null takes a component away.
class Template : public Asset {
 public:
  Template();
  explicit Template(Json own);
  ~Template() override;

  // Awake and ready for use when the call returns, unless the template itself is inactive. Keeps
  // its own position, below the parent if there is one.
  SceneObject& Create(SceneObject* parent = nullptr) const;
  SceneObject& CreateAt(Vector2 worldPosition, SceneObject* parent = nullptr) const;
  // Inactive, whatever the template says; SetActive wakes it.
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

  // Makes one object, finds all that is wrong and all that is named, and drops it.
  void Check(ReadingContext& context);
  // What Check found wrong, but for what is wrong in the templates that this one starts from, which
  // must have been checked as well.
  std::vector<ContentError> OwnErrors();
  // Whether the root has a component whose class there isn't, so that it may lack anything.
  bool LacksComponent() const;

 private:
  friend class Assets;

  const Json& Tree(const ReadingContext& reader) const;
  void Expand(Json& node, ReadingContext& context, const std::string& place, int depth) const;
  SceneObject& Build(SceneObject* parent, ReadingContext& context) const;
  bool AnyComponent(const std::function<bool(Component&)>& fits) const;

  // Trees are large. So a template that isn't used keeps its own as packed text, until the next
  // object. Another thread packs it: it may read the tree meanwhile, as everybody else.
  mutable std::shared_ptr<Json> tree;  // none while it is packed
  mutable std::string packed;
  mutable bool isUsed = true;  // since the packing began
  mutable bool expanded = false;
  mutable std::unordered_map<std::type_index, bool> has;
  NamedContent named;
  // Where this tree starts from others, until its own errors are known.
  mutable std::vector<std::pair<std::string, const Template*>> bases;
  mutable std::vector<ContentError> errors;
  mutable std::weak_ptr<const Resources> prepared;
};

// A template whose root has a certain component, as in "TemplateOf<Projectile> arrow;".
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

// The key of a template whose root passes the test; complains otherwise.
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
