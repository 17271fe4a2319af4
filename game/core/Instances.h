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

// Names a template that is loaded only when somebody needs it, and leaves memory with the last
// object made from it. In content it is written as the template's key.
class TemplateReference {
 public:
  std::string key;

  explicit operator bool() const { return !key.empty(); }
  bool operator==(const TemplateReference&) const = default;

  // At the origin, once everything that it shows is in memory. Fails when there is no such
  // template.
  engine::Task<engine::SceneObject*> GetInstance() const;
  // Waits for that memory, which is there as long as somebody holds the handle.
  engine::Task<engine::AssetHandle> Load() const { return Load(key); }

 private:
  static engine::Task<engine::AssetHandle> Load(std::string templateKey);
  static engine::Task<engine::SceneObject*> Make(std::string templateKey);
};

// The same, for templates whose root has a certain component.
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

// For content: complains about the key of a template that doesn't exist.
void ReadTemplateKey(const engine::Reader& reader, std::string& key);
void WriteTemplateKey(const std::string& key, engine::Writer& writer);
// Whether even what the game would load later is to be looked at.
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

// Whether its template has the component is only looked at where all content is checked: the game
// has no need of that template yet.
template <class T>
struct Format<game::ComponentReference<T>> : Format<game::TemplateReference> {
  static void Read(const Reader& reader, game::ComponentReference<T>& value) {
    game::ReadTemplateKey(reader, value.key);
    TemplateOf<T> found;
    if (value && game::IsCheckingAll(reader)) Format<TemplateOf<T>>::Read(reader, found);
  }
};

}  // namespace engine
