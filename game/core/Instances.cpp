/*
 * Creates objects from templates that are loaded on demand, and checks template keys when they are
 * read. Make waits for Load, creates the object and hands it the asset handle, which ties the
 * template's time in memory to the object's life.
 */
#include "game/core/Instances.h"

#include <stdexcept>

#include "engine/content/Reader.h"
#include "engine/content/Template.h"
#include "engine/content/Writer.h"
#include "engine/object/Component.h"
#include "engine/time/World.h"

namespace game {
namespace {

// Keeps the template of an object in memory until the object is destroyed.
class LoadedTemplate : public engine::Component {
 public:
  engine::AssetHandle handle;
};

}  // namespace

engine::Task<engine::SceneObject*> TemplateReference::GetInstance() const { return Make(key); }

// Takes the key by value: the coroutine may still be suspended when the caller's string is gone.
engine::Task<engine::AssetHandle> TemplateReference::Load(std::string templateKey) {
  engine::World& world = engine::World::Current();
  engine::AssetHandle handle = world.Get<engine::Assets>().Load(templateKey);
  while (!handle.IsReady()) co_await world.NextPoll();
  co_return handle;
}

engine::Task<engine::SceneObject*> TemplateReference::Make(std::string templateKey) {
  engine::AssetHandle handle = co_await Load(templateKey);
  auto* loaded = dynamic_cast<engine::Template*>(handle.Get());
  // The cast also gives null if the key belongs to an asset of another kind.
  if (!loaded) throw std::runtime_error("there is no template \"" + templateKey + "\"");
  engine::SceneObject& object = loaded->Create();
  object.Add<LoadedTemplate>().handle = handle;
  co_return &object;
}

void ReadTemplateKey(const engine::Reader& reader, std::string& key) {
  std::string read;
  if (!reader.Read(read)) return;
  engine::Assets* assets = reader.Context().assets;
  // An empty key is valid and means no template. After an error, `key` keeps its old value.
  if (!read.empty() && assets && !assets->Exists(read)) {
    reader.Expected("the key of a template");
  } else {
    key = read;
  }
}

void WriteTemplateKey(const std::string& key, engine::Writer& writer) { writer.Text(key); }

bool IsCheckingAll(const engine::Reader& reader) {
  const engine::Assets* assets = reader.Context().assets;
  return assets && assets->IsCheckingAll();
}

}  // namespace game
