/*
 * Turns keys into assets and manages the memory they need. LoadFile finds a known entry or parses
 * the file, Add creates the object and stores it in "entries", and ReadFields works through the
 * queue "unread". Because an object has its address before its fields are read, assets can refer
 * to each other in circles. Templates keep their JSON instead and are queued by CheckSoon only
 * when they need a check. CompressUnused packs their trees on another thread, and TakePacked later
 * swaps the results in.
 */
#include "engine/content/Assets.h"

#include <malloc.h>

#include <algorithm>
#include <chrono>
#include <fstream>
#include <future>
#include <nlohmann/json.hpp>

#include "engine/content/ClassInfo.h"
#include "engine/content/GZip.h"
#include "engine/content/Reader.h"
#include "engine/content/Template.h"
#include "engine/object/Log.h"
#include "engine/time/World.h"

namespace engine {

namespace fs = std::filesystem;

struct Assets::Unread {
  // Stays valid while other assets are added, since std::map doesn't move its elements.
  Entry* entry;
  Json json;
  std::vector<ContentError> errors = {};
};

struct Assets::Packing {
  struct Tree {
    Ref<Template> objects;
    // Shared with the template, so the tree outlives the compression even if the template is
    // unloaded meanwhile.
    std::shared_ptr<const Json> whole;
    std::string packed;
  };
  std::future<std::vector<Tree>> trees;
  std::future<void> clearing;

  static bool IsReady(const auto& work) {
    // A future is invalid before any work has begun and again after get(), and must not be waited
    // for then. Waiting for zero seconds only asks for the state.
    return work.valid() && work.wait_for(std::chrono::seconds(0)) == std::future_status::ready;
  }
};

namespace {

// Whether a file can hold an asset for which "fits" is true, judged by its "$class" alone. Also
// true for an unknown class, so that the file is loaded and the mistake is reported.
bool MayFit(const Json& json, bool (*fits)(const Authored&)) {
  auto className = json.find("$class");
  // Without a "$class" the file is an object template, not a data asset.
  if (className == json.end()) return false;
  const RegisteredClass* known =
      className->is_string() ? ClassByName(className->get_ref<const std::string&>()) : nullptr;
  // Creates a temporary object merely to test its class. It is destroyed at the end of this
  // statement.
  return !known || !known->create || fits(*known->create());
}

}  // namespace

Assets::Assets(World& ownWorld, std::vector<fs::path> contentFolders)
    : world(ownWorld), folders(std::move(contentFolders)), packing(std::make_unique<Packing>()) {
  world.FrameEnding.Add(this, &Assets::TakePacked);
}
// Defined here because Packing and Unread are complete types only in this file. Futures from
// std::async wait for their work when they are destroyed, so this can block.
Assets::~Assets() = default;

std::vector<std::string> Assets::KeysBelow(const std::string& folder) const {
  std::vector<std::string> keys;
  for (const fs::path& root : folders) {
    // Takes the error if a root doesn't have this folder. The iterator then equals the end, and
    // the loop goes on with the next root.
    std::error_code missing;
    for (fs::recursive_directory_iterator file(root / folder, missing), end; file != end; ++file) {
      // Skip the folder "art": its JSON files aren't assets but sources, from which tools/bake
      // makes sprites and sounds.
      if (file->path() == root / "art") file.disable_recursion_pending();
      if (file->path().extension() != ".json") continue;
      // In the root "content", the file "content/items/iron_sword.json" gets the key
      // "items/iron_sword", with forward slashes on each platform.
      keys.push_back(file->path().lexically_relative(root).replace_extension().generic_string());
    }
  }
  // Directories are listed in no particular order.
  std::ranges::sort(keys);
  return keys;
}

Asset* Assets::Find(const std::string& key, const std::type_info& type) {
  std::string reason;
  Asset* asset = Resolve(key, type, nullptr, reason);
  if (!asset && !reason.empty()) LogError("asset \"" + key + "\": " + reason);
  return asset;
}

Asset* Assets::Resolve(const std::string& key, const std::type_info& type, NamedContent* named,
                       std::string& reason) {
  if (auto source = sources.find(type); source != sources.end()) {
    Asset* asset = source->second->Find(key);
    if (!asset) {
      reason = "there is no " + PlainName(type) + " \"" + key + "\"";
    } else if (named) {
      // Only recorded here. AddTo later asks this source for the data.
      named->resources.emplace(source->second.get(), asset);
    }
    return asset;
  }
  Entry* entry = LoadFile(key, reason);
  if (!entry) return nullptr;
  entry->pinned = true;
  CheckSoon(*entry);
  // Returns at once if another asset is just being read. The fields of this one are then filled
  // later, so the caller may keep its address but can't count on its content yet.
  ReadFields();
  auto* objects = dynamic_cast<Template*>(entry->asset.get());
  if (named && objects) named->templates.insert(objects);
  return entry->asset.get();
}

const Template* Assets::Base(const std::string& key, std::string& reason) {
  Entry* entry = LoadFile(key, reason);
  if (!entry) return nullptr;
  // The caller gets a plain pointer, and Read expects to find the entry of each base by its key,
  // so the entry has to stay.
  entry->pinned = true;
  auto* objects = dynamic_cast<Template*>(entry->asset.get());
  if (!objects) {
    reason = "it is no template";
    return nullptr;
  }
  ReadingContext context;
  context.assets = this;
  objects->Tree(context);
  // Only queues the template. Its errors are reported under its own key by the next ReadFields, or
  // by the one that is running.
  if (!objects->errors.empty()) CheckSoon(*entry);
  return objects;
}

void Assets::AddTo(Resources& resources, const NamedContent& named, bool onlySmall) {
  for (const auto& [source, asset] : named.resources) {
    // Skip before Acquire, so that large data isn't even requested.
    if (onlySmall && !source->IsSmall()) continue;
    auto needed = source->Acquire(*asset);
    // Several assets can share one resource, as the sprites of an atlas do. Each resource is
    // listed once, so Progress also counts it once.
    if (!needed || std::ranges::find(resources, needed) != resources.end()) continue;
    // Kept as a weak_ptr, so this list lets FinishLoading wait for the data but doesn't hold it in
    // memory.
    if (!needed->IsReady()) loading.push_back(needed);
    resources.push_back(std::move(needed));
  }
}

std::shared_ptr<const Resources> Assets::Prepare(const Template& objects) {
  // Succeeds only while somebody still holds the earlier result. Otherwise the resources are
  // gathered again.
  if (auto prepared = objects.prepared.lock()) return prepared;
  auto resources = std::make_shared<Resources>();
  std::vector<const Template*> all{&objects};
  // "all" grows during the loop, hence the index. If A names B and C, and B names A, it becomes A,
  // B, C and the loop ends, since no template is added twice.
  for (std::size_t i = 0; i < all.size(); ++i) {
    AddTo(*resources, all[i]->named, false);
    for (const Template* next : all[i]->named.templates) {
      if (std::ranges::find(all, next) == all.end()) all.push_back(next);
    }
  }
  objects.prepared = resources;
  return resources;
}

std::shared_ptr<const Resources> Assets::Prepare(Asset& asset) {
  NamedContent named;
  // typeid gives the object's actual class here, not Asset. A class without a source leads to an
  // empty list.
  if (auto source = sources.find(typeid(asset)); source != sources.end()) {
    named.resources.emplace(source->second.get(), &asset);
  }
  auto resources = std::make_shared<Resources>();
  AddTo(*resources, named, false);
  return resources;
}

fs::path Assets::FileOf(const std::string& key) const {
  for (const fs::path& folder : folders) {
    fs::path path = folder / (key + ".json");
    // The first folder that has the file wins, so an earlier folder overrides a later one.
    if (fs::is_regular_file(path)) return path;
  }
  return {};
}

bool Assets::ParseFile(const std::string& key, Json& json, std::string& reason) const {
  const fs::path path = FileOf(key);
  std::error_code missing;
  const auto size = fs::file_size(path, missing);
  std::string text(missing ? 0 : size, ' ');
  std::ifstream(path, std::ios::binary)
      .read(text.data(), static_cast<std::streamsize>(text.size()));
  if (!ParseJson(text, json, reason, DoubledKeys::AreErrors)) return false;
  if (!json.is_object()) reason = "the file holds no object";
  return json.is_object();
}

std::vector<Asset*> Assets::FindData(const std::string& folder, bool (*fits)(const Authored&)) {
  std::vector<Asset*> all;
  for (const std::string& key : KeysBelow(folder)) {
    if (auto known = entries.find(key); known != entries.end()) {
      if (!fits(*known->second.asset)) continue;
    } else {
      // Give the parsed JSON to Add, so that Find below doesn't read the file again. If parsing
      // fails, Find reports the error.
      Json json;
      std::string reason;
      if (ParseFile(key, json, reason)) {
        // An unknown class passes MayFit. Add then reports it and returns null, so the file is
        // skipped without a second error.
        if (!MayFit(json, fits) || !Add(key, std::move(json))) continue;
      }
    }
    Asset* asset = Find(key, typeid(Asset));
    if (asset && fits(*asset)) all.push_back(asset);
  }
  return all;
}

Assets::Entry* Assets::LoadFile(const std::string& key, std::string& reason) {
  if (auto known = entries.find(key); known != entries.end() && !key.empty()) {
    return &known->second;
  }
  if (key.empty() || FileOf(key).empty()) {
    reason = "there is no file \"" + key + ".json\"";
    return nullptr;
  }
  Json json;
  if (!ParseFile(key, json, reason)) {
    // Emptying "reason" tells the caller that the error is reported already. A broken file gets no
    // entry, so the next request parses it again, but Report drops the repeated message.
    Report(key, {"", std::exchange(reason, "")});
    return nullptr;
  }
  return Add(key, std::move(json));
}

Assets::Entry* Assets::Add(const std::string& key, Json json) {
  std::unique_ptr<Asset> asset;
  if (auto className = json.find("$class"); className != json.end()) {
    const RegisteredClass* known =
        className->is_string() ? ClassByName(className->get_ref<const std::string&>()) : nullptr;
    auto made = known && known->create ? known->create() : nullptr;
    if (auto* fitting = dynamic_cast<Asset*>(made.get())) {
      // Give up ownership only after the cast has succeeded. An object of a class that isn't an
      // asset stays in "made" and is destroyed with it.
      made.release();
      asset.reset(fitting);
    } else {
      Report(key, {"$class", "expected the name of an asset's class, found " +
                                 className->dump(-1, ' ', false, Json::error_handler_t::replace)});
      return nullptr;
    }
  } else {
    asset = std::make_unique<Template>(std::exchange(json, {}));
  }
  asset->key = key;
  Entry& entry = entries[key];
  // Must come before the move below, which leaves "asset" null.
  entry.unchecked = dynamic_cast<Template*>(asset.get());
  entry.asset = std::move(asset);
  // A template isn't queued yet: Base may need only its tree. CheckSoon queues it on demand.
  if (!entry.unchecked) unread.push_back(std::make_unique<Unread>(Unread{&entry, std::move(json)}));
  return &entry;
}

void Assets::CheckSoon(Entry& entry) {
  // Clearing the flag queues each template at most once. For data assets it is false from the
  // start.
  if (std::exchange(entry.unchecked, false)) {
    unread.push_back(std::make_unique<Unread>(Unread{&entry, {}}));
  }
}

void Assets::ReadFields() {
  // Reading one asset can load others, which calls ReadFields again. These inner calls do nothing:
  // the loop below also reads the assets that were added meanwhile. So assets that refer to each
  // other cause no endless recursion.
  if (reading) return;
  reading = true;
  // Read can append to "unread", which may reallocate the vector. The index and the unique_ptrs
  // keep both the loop and the reference passed to Read valid.
  for (std::size_t i = 0; i < unread.size(); ++i) Read(*unread[i]);
  // Report only after the whole queue is read: Read may have queued the bases of a broken
  // template, and OwnErrors needs their results.
  for (const auto& each : unread) {
    Asset& asset = *each->entry->asset;
    auto* objects = dynamic_cast<Template*>(&asset);
    for (const ContentError& error : objects ? objects->OwnErrors() : each->errors) {
      Report(asset.key, error);
    }
  }
  unread.clear();
  reading = false;
}

void Assets::Read(Unread& next) {
  ReadingContext context;
  context.strict = context.complete = true;
  context.file = next.entry->asset->key + ".json";
  context.assets = this;
  if (auto* objects = dynamic_cast<Template*>(next.entry->asset.get())) {
    objects->Check(context);
    // The errors may come from the templates that this one names in "from". Check those templates,
    // too: then OwnErrors can tell which file each error comes from, and it is reported only for
    // that file.
    if (!context.errors.empty()) {
      for (const auto& [place, base] : objects->bases) CheckSoon(entries.find(base->key)->second);
    }
  } else {
    NamedContent named;
    context.named = &named;
    const RegisteredClass* known = ClassOf(*next.entry->asset);
    known->info().Read(known->cast(next.entry->asset.get()), Reader(next.json, context),
                       [](std::string_view member) { return member == "$class"; });
    AddTo(next.entry->resources, named, true);
    // Has to be set before the errors are moved away.
    next.entry->asset->isWhole = context.errors.empty();
    next.errors = std::move(context.errors);
  }
}

void Assets::Report(const std::string& key, const ContentError& error) {
  std::string text =
      key + ".json: " + error.place + (error.place.empty() ? "" : ": ") + error.message;
  if (collected) {
    // During CheckAll, errors go to its result and not to the log, and "reported" stays unchanged.
    if (std::ranges::find(*collected, text) == collected->end()) collected->push_back(text);
  } else if (reported.insert(text).second) {
    LogError(text);
  }
}

std::vector<std::string> Assets::CheckAll() {
  std::vector<std::string> errors;
  // Points to a local variable, so it must be reset before the function returns. Until then,
  // IsCheckingAll is true and NameText collects keys.
  collected = &errors;
  for (const std::string& key : KeysBelow("")) {
    std::string reported;
    Resolve(key, typeid(Asset), nullptr, reported);
  }
  collected = nullptr;
  return errors;
}

AssetHandle Assets::Load(const std::string& key) {
  AssetHandle handle;
  std::string reason;
  Entry* entry = LoadFile(key, reason);
  if (!entry) {
    if (!reason.empty()) LogError("asset \"" + key + "\": " + reason);
    return handle;
  }
  CheckSoon(*entry);
  ReadFields();
  // Counts calls of Load, not copies of the handle: the copies share one Held, which calls Release
  // once.
  ++entry->handles;
  handle.held = std::make_shared<AssetHandle::Held>();
  handle.held->asset = entry->asset.get();
  if (auto* objects = dynamic_cast<Template*>(entry->asset.get())) {
    handle.held->resources = Prepare(*objects);
  }
  // Holds a Ref and a copy of the key, so a handle that outlives Assets does nothing when it is
  // released.
  handle.held->release = [assets = Ref<Assets>(this), key] {
    if (assets) assets->Release(key);
  };
  return handle;
}

void Assets::Release(const std::string& key) {
  auto entry = entries.find(key);
  // After two calls of Load, the first Release lowers the count from 2 to 1 and returns. The
  // second reaches 0 and goes on, unless the entry is pinned.
  if (entry == entries.end() || --entry->second.handles > 0 || entry->second.pinned) return;
  // Unload only templates: objects that were made from them don't need them any more. Data assets
  // are compared by identity, so they must stay.
  if (dynamic_cast<Template*>(entry->second.asset.get())) entries.erase(entry);
}

void Assets::FinishLoading() {
  for (const auto& resource : std::exchange(loading, {})) {
    // Data that nobody holds any more is gone, and needs no waiting.
    if (auto still = resource.lock()) still->Finish();
  }
}

void Assets::CompressUnused() {
  // Take over the earlier result before its future is replaced below, or the packed trees would be
  // lost.
  if (packing->trees.valid()) packing->trees.wait();
  TakePacked();
  std::vector<Packing::Tree> all;
  for (const auto& [key, entry] : entries) {
    auto* objects = dynamic_cast<Template*>(entry.asset.get());
    // Compress only expanded trees (see Template::Expand). They don't change any more, so another
    // thread can read them.
    if (!objects || !objects->tree || !objects->expanded) continue;
    all.push_back({objects, objects->tree, {}});
    // Reset before the thread starts, so that TakePacked can tell which templates were used since
    // then.
    objects->isUsed = false;
  }
  // Without launch::async the work could be deferred until somebody asks for the result, and
  // IsReady would never be true.
  packing->trees = std::async(std::launch::async, [all = std::move(all)]() mutable {
    for (Packing::Tree& each : all) {
      each.packed = GZip(each.whole->dump(-1, ' ', false, Json::error_handler_t::replace));
      each.packed.shrink_to_fit();
    }
    // "all" is a capture, not a local variable, so it would be copied without std::move.
    return std::move(all);
  });
}

void Assets::TakePacked() {
  // A finished thread keeps its stack in memory until get() is called.
  if (Packing::IsReady(packing->clearing)) packing->clearing.get();
  if (!Packing::IsReady(packing->trees)) return;
  std::vector<Packing::Tree> all = packing->trees.get();
  for (Packing::Tree& each : all) {
    // Skip templates that were unloaded or used in the meantime.
    if (!each.objects || each.objects->isUsed) continue;
    each.objects->packed = std::move(each.packed);
    // Frees nothing yet, because "all" still shares the tree.
    each.objects->tree.reset();
  }
  // Free the trees on another thread, too. They consist of thousands of small allocations, and
  // freeing them here would delay the frame.
  packing->clearing = std::async(std::launch::async, [all = std::move(all)]() mutable {
    all.clear();
    // Returns the freed memory to the system, so it has to follow clear().
    malloc_trim(0);
  });
}

bool AssetHandle::IsReady() const { return !held || Progress() >= 1; }

float AssetHandle::Progress() const {
  // A handle without resources counts as loaded. This also avoids a division by zero.
  if (!held || !held->resources || held->resources->empty()) return 1;
  auto ready = std::ranges::count_if(*held->resources, [](const auto& r) { return r->IsReady(); });
  // With 3 of 4 resources ready the result is 0.75. When all are ready it is exactly 1, on which
  // IsReady relies.
  return static_cast<float>(ready) / static_cast<float>(held->resources->size());
}

}  // namespace engine
