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

// Something heavy behind an asset, such as the pixels of an atlas. It stays in memory as long as
// somebody holds it, and gets ready in the background.
class Resource : public Tracked {
 public:
  virtual ~Resource() = default;
  virtual bool IsReady() const = 0;
  // Waits for it, for when there is no time to go on without.
  virtual void Finish() = 0;
};

using Resources = std::vector<std::shared_ptr<Resource>>;

// Where assets of one class come from that aren't written in JSON: pictures, sounds, fonts.
class AssetSource {
 public:
  virtual ~AssetSource() = default;
  // Null when there is none with this key. The source owns it.
  virtual Asset* Find(const std::string& key) = 0;
  // What must be in memory while this asset is used. May be null.
  virtual std::shared_ptr<Resource> Acquire(Asset& asset) = 0;
  // Whether what it needs is so small that data assets, which never leave, may keep it in memory.
  virtual bool IsSmall() const { return false; }
};

// What a template names: pictures and sounds, with where they come from, and further templates.
struct NamedContent {
  std::set<std::pair<AssetSource*, Asset*>> resources;
  std::set<const Template*> templates;
};

// Keeps an asset loaded that was asked for with Load. The last copy lets it go.
class AssetHandle {
 public:
  AssetHandle() = default;
  // Null when it could not be loaded; the reason is in the log.
  Asset* Get() const { return held ? held->asset.Get() : nullptr; }
  bool IsReady() const;
  // From 0 to 1.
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

// All authored content. An asset is a JSON file below the content folder; its path without the
// ending is its key, and one key is one object for the whole run. What an asset refers to is
// loaded with it; references may form circles.
//
// Files with a "$class" are data assets of that class, all others are object templates.
//
// Pictures are in memory for the objects that are there: for all that their templates name, and the
// templates that these name. Data assets stay for the whole run, and may name hundreds of pictures
// that nobody looks at; those come when they are shown.
class Assets : public Tracked {
 public:
  Assets(World& ownWorld, std::vector<std::filesystem::path> contentFolders);
  ~Assets();

  // None, with an error in the log, when it doesn't exist or is something else.
  template <class T>
  Ref<T> Get(const std::string& key) {
    return dynamic_cast<T*>(Find(key, typeid(T)));
  }
  // All data assets of one class below a folder, in the order of their keys. Whatever else lies
  // there isn't loaded. Content names such a folder with an AssetFolder.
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
  // Whether there is a file for it; it may still be wrong.
  bool Exists(const std::string& key) const { return !FileOf(key).empty(); }

  // Loads in the background what is heavy, and can be released again.
  AssetHandle Load(const std::string& key);
  // What the objects of a template need, loaded in the background; it stays in memory as long as
  // somebody holds it. Objects hold it themselves.
  std::shared_ptr<const Resources> Prepare(const Template& objects);
  // Likewise, for a single picture or sound.
  std::shared_ptr<const Resources> Prepare(Asset& asset);
  // Waits until everything that is wanted is ready.
  void FinishLoading();
  // After a whole scene was made: what that took beyond what stays is given back, little by little
  // beside the game. Ends what an earlier call has begun.
  void CompressUnused();

  template <class T>
  void AddSource(std::shared_ptr<AssetSource> source) {
    sources[typeid(T)] = std::move(source);
  }

  // Loads everything there is, makes one object of every template, and says what is wrong:
  // one line each, with file, place, and what was expected.
  std::vector<std::string> CheckAll();
  // Then even what the game would load later is looked at.
  bool IsCheckingAll() const { return collected != nullptr; }
  // The keys of all texts that content has named so far, each with the first place that did.
  const std::map<std::string, std::string>& NamedTexts() const { return namedTexts; }
  void NameText(std::string key, std::string place) {
    if (collected) namedTexts.try_emplace(std::move(key), std::move(place));
  }

  // For those who read content: an asset by its key, null with a reason when there is none. The
  // reason is empty if the file itself is wrong, which was told. The asset is added to what "named"
  // holds, if given.
  Asset* Resolve(const std::string& key, const std::type_info& type, NamedContent* named,
                 std::string& reason);
  // Likewise, a template for another to start from, which needs no more than its text.
  const Template* Base(const std::string& key, std::string& reason);

 private:
  struct Entry {
    std::unique_ptr<Asset> asset;
    Resources resources;     // of data assets
    bool pinned = false;     // somebody may refer to it, so that it stays
    bool unchecked = false;  // a template that others only start from
    int handles = 0;
  };
  // An object that exists, and the text that its fields are still to be read from.
  struct Unread;
  // What another thread does to tidy up.
  struct Packing;

  Asset* Find(const std::string& key, const std::type_info& type);
  bool ParseFile(const std::string& key, Json& json, std::string& reason) const;
  std::filesystem::path FileOf(const std::string& key) const;
  Entry* LoadFile(const std::string& key, std::string& reason);
  Entry* Add(const std::string& key, Json json);
  void ReadFields();
  void CheckSoon(Entry& entry);
  void Read(Unread& next);
  // Logs an error, or keeps it for CheckAll. The same one is told once.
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
  std::set<std::string> told;
  std::map<std::string, std::string> namedTexts;
  std::unique_ptr<Packing> packing;
};

}  // namespace engine
