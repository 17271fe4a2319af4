#pragma once

#include <string>

#include "engine/content/Assets.h"
#include "engine/content/Template.h"
#include "engine/object/SceneObject.h"
#include "engine/time/Task.h"

namespace engine {
class Reader;
class Writer;
}  // namespace engine

namespace game {

// A reference to a template, by its key. The template is loaded only when it is needed, and
// unloaded when the last object made from it is destroyed. All other kinds of references in the
// JSON load their assets at once.
class TemplateReference {
 public:
  std::string key;

  explicit operator bool() const { return !key.empty(); }
  bool operator==(const TemplateReference&) const = default;

  // Loads the template and creates an object from it at the origin. Throws an exception if the
  // template doesn't exist.
  engine::Task<engine::SceneObject*> GetInstance() const;
  // Loads the template. It stays in memory as long as the handle exists.
  engine::Task<engine::AssetHandle> Load() const { return Load(key); }

 private:
  static engine::Task<engine::AssetHandle> Load(std::string templateKey);
  static engine::Task<engine::SceneObject*> Make(std::string templateKey);
};

// A reference to a template whose root has a component of this class.
template <class T>
class ComponentReference : public TemplateReference {
 public:
  engine::Task<T*> GetComponent() const { return Take(GetInstance()); }

 private:
  static engine::Task<T*> Take(engine::Task<engine::SceneObject*> task) {
    engine::SceneObject* object = co_await task;
    co_return object->Get<T>();
  }
};

// Reads a template's key from the JSON. Reports an error if the template doesn't exist.
void ReadTemplateKey(const engine::Reader& reader, std::string& key);
void WriteTemplateKey(const std::string& key, engine::Writer& writer);
// True while a test loads all content files (JSON) to check them, including those that the game
// would load later.
bool IsCheckingAll(const engine::Reader& reader);

}  // namespace game

namespace engine {

template <class T>
struct Format;

template <class T>
requires std::is_base_of_v<game::TemplateReference, T>
struct Format<T> {
  static void Read(const Reader& reader, T& value) { game::ReadTemplateKey(reader, value.key); }
  static void Write(const T& value, Writer& writer) { game::WriteTemplateKey(value.key, writer); }
};

// Checks that the template has the component, but only while a test checks all content files. In
// the game, this check would load the template before it is needed.
template <class T>
struct Format<game::ComponentReference<T>> : Format<game::TemplateReference> {
  static void Read(const Reader& reader, game::ComponentReference<T>& value) {
    game::ReadTemplateKey(reader, value.key);
    TemplateOf<T> found;
    if (value && game::IsCheckingAll(reader)) Format<TemplateOf<T>>::Read(reader, found);
  }
};

}  // namespace engine
