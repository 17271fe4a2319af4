#pragma once

#include <filesystem>
#include <functional>
#include <map>
#include <memory>
#include <set>
#include <string>
#include <typeindex>
#include <unordered_map>
#include <vector>

#include "engine/content/Asset.h"
#include "engine/content/Json.h"
#include "engine/object/Ref.h"
#include "engine/time/Task.h"

namespace engine {

class World;
class Template;
struct ContentError;

// Large data that an asset needs while it is used, such as the pixels of an atlas. It is loaded in
// the background, and stays in memory while anybody holds a shared_ptr to it.
class Resource : public Tracked {
 public:
  virtual ~Resource() = default;
  virtual bool IsReady() const = 0;
  // Blocks until the data is loaded.
  virtual void Finish() = 0;
};

using Resources = std::vector<std::shared_ptr<Resource>>;

// Provides all assets of a class that has no JSON files, such as all sprites, all sounds or all
// fonts.
class AssetSource {
 public:
  virtual ~AssetSource() = default;
  // Null when there is no asset with this key. The source owns the asset.
  virtual Asset* Find(const std::string& key) = 0;
  // Returns the data that must be in memory while this asset is used. May be null.
  virtual std::shared_ptr<Resource> Acquire(Asset& asset) = 0;
  // Whether each asset needs only little memory, as sounds do. A data asset that refers to such a
  // small asset keeps it in memory for the whole run.
  virtual bool IsSmall() const { return false; }
};

// The content to which a template or a data asset refers, and which has to be loaded together with
// it. "resources" are the sprites, sounds and other assets that don't have a JSON file of their
// own. Each is stored with the AssetSource that provides it.
struct NamedContent {
  std::set<std::pair<AssetSource*, Asset*>> resources;
  std::set<const Template*> templates;
};

// Keeps an asset loaded that was requested with Assets::Load. When the last copy of the handle is
// released, the asset may be unloaded.
class AssetHandle {
 public:
  AssetHandle() = default;
  // Null when the asset could not be loaded. The reason is in the log.
  Asset* Get() const { return held ? held->asset.Get() : nullptr; }
  bool IsReady() const;
  // How much of the asset's data is loaded, from 0 to 1.
  float Progress() const;
  void Release() { held.reset(); }

 private:
  friend class Assets;
  struct Held {
    Ref<Asset> asset;
    std::shared_ptr<const Resources> resources;
    std::function<void()> release;
    ~Held() {
      if (release) release();
    }
  };
  std::shared_ptr<Held> held;
};

// Loads and owns all assets from the content folder. An asset is a JSON file there. Its key is the
// path of the file without ".json", and for each key there is one object during the whole run.
// Loading an asset also loads the assets that it refers to. Two assets may refer to each other.
//
// A file with a "$class" is a data asset of that class. All others are object templates.
//
// While an object exists that was created from a template, the sprites that the template refers to
// stay in memory, also those of templates inside it. Data assets are different: they stay for the
// whole run, and some refer to hundreds of sprites that are hardly ever shown. So they keep only
// small data such as sounds in memory, and their sprites are loaded when they are drawn.
class Assets : public Tracked {
 public:
  Assets(World& ownWorld, std::vector<std::filesystem::path> contentFolders);
  ~Assets();

  // Returns null and logs an error when there is no such asset. Also returns null when the asset
  // isn't a T, but then logs nothing, since some callers use this to find out the class.
  template <class T>
  Ref<T> Get(const std::string& key) {
    return dynamic_cast<T*>(Find(key, typeid(T)));
  }
  // All data assets of class T in a folder and its subfolders, sorted by key. Files there with
  // other assets aren't loaded. To name such a folder in a JSON file, use a field of type
  // AssetFolder.
  template <class T>
  std::vector<Ref<T>> GetAll(const std::string& folder) {
    std::vector<Ref<T>> all;
    for (Asset* asset : FindData(folder, [](const Authored& object) {
           return dynamic_cast<const T*>(&object) != nullptr;
         })) {
      all.push_back(dynamic_cast<T*>(asset));
    }
    return all;
  }
  std::vector<Asset*> FindData(const std::string& folder, bool (*fits)(const Authored&));
  std::vector<std::string> KeysBelow(const std::string& folder) const;
  // Whether there is a content file for this key. The file may still contain errors.
  bool Exists(const std::string& key) const { return !FileOf(key).empty(); }

  // Loads an asset that can be unloaded again. The data that it needs is loaded in the background.
  AssetHandle Load(const std::string& key);
  // Begins to load in the background what objects of this template need, such as sprites. Keep the
  // result until the objects exist: each object then holds its own reference to the same data.
  std::shared_ptr<const Resources> Prepare(const Template& objects);
  // Begins to load the data of a single sprite or sound in the background. The data stays in memory
  // as long as the result is kept.
  std::shared_ptr<const Resources> Prepare(Asset& asset);
  // Blocks until everything that is being loaded is ready.
  void FinishLoading();
  // Frees memory after a scene was created: other threads compress the JSON trees of templates. A
  // template that is used meanwhile keeps its tree. Waits if an earlier call is still compressing.
  void CompressUnused();

  template <class T>
  void AddSource(std::shared_ptr<AssetSource> source) {
    sources[typeid(T)] = std::move(source);
  }

  // Loads every file, creates one object from every template, and returns the errors. Each is one
  // line with file, place and what was expected. Call this on a new Assets: files that are loaded
  // already aren't checked again.
  std::vector<std::string> CheckAll();
  // True during CheckAll. Some fields normally load their template only when the game needs it.
  // During CheckAll they load it at once, so that errors in it are found.
  bool IsCheckingAll() const { return collected != nullptr; }
  // The keys of all localized texts that content files name, each with the first place that names
  // it. Only CheckAll collects them.
  const std::map<std::string, std::string>& NamedTexts() const { return namedTexts; }
  void NameText(std::string key, std::string place) {
    if (collected) namedTexts.try_emplace(std::move(key), std::move(place));
  }

  // For code that reads content files: finds the asset that a field refers to. When there is none,
  // returns null and sets "reason". "reason" stays empty if the asset's own file is broken, since
  // that is reported already. Adds the asset to "named" unless that is null.
  Asset* Resolve(const std::string& key, const std::type_info& type, NamedContent* named,
                 std::string& reason);
  // Finds the template that another template names in "from". Only loads the JSON tree, and doesn't
  // create an object to check it. Returns null and sets "reason" if there is no such template.
  const Template* Base(const std::string& key, std::string& reason);

 private:
  struct Entry {
    std::unique_ptr<Asset> asset;
    Resources resources;     // what a data asset keeps in memory
    bool pinned = false;     // set once anything may refer to the asset: it is never unloaded then
    bool unchecked = false;  // whether this is a template that hasn't been queued for Check yet
    int handles = 0;
  };
  // An asset whose fields are still to be read, or a template that is still to be checked.
  struct Unread;
  // The work that CompressUnused has begun on other threads.
  struct Packing;

  Asset* Find(const std::string& key, const std::type_info& type);
  bool ParseFile(const std::string& key, Json& json, std::string& reason) const;
  std::filesystem::path FileOf(const std::string& key) const;
  Entry* LoadFile(const std::string& key, std::string& reason);
  Entry* Add(const std::string& key, Json json);
  void ReadFields();
  void CheckSoon(Entry& entry);
  void Read(Unread& next);
  // Logs an error, or adds it to the result of CheckAll. Does nothing if the same error was
  // reported before.
  void Report(const std::string& key, const ContentError& error);
  void Release(const std::string& key);
  void AddTo(Resources& resources, const NamedContent& named, bool onlySmall);
  void TakePacked();

  World& world;
  std::vector<std::filesystem::path> folders;
  std::map<std::string, Entry, std::less<>> entries;
  std::unordered_map<std::type_index, std::shared_ptr<AssetSource>> sources;
  std::vector<std::weak_ptr<Resource>> loading;
  std::vector<std::unique_ptr<Unread>> unread;
  bool reading = false;
  std::vector<std::string>* collected = nullptr;
  std::set<std::string> reported;
  std::map<std::string, std::string> namedTexts;
  std::unique_ptr<Packing> packing;
};

}  // namespace engine
