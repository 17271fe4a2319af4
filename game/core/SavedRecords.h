// Saves and loads records, lists and dictionaries, both in the key-value store and in files. Every
// class with a Describe function can be saved. Include this header only in source files.
//
// Loading never fails: if something is missing or damaged, the result is a new record or an empty
// list.
#pragma once

#include <map>
#include <optional>
#include <string>
#include <vector>

#include "engine/content/Describe.h"
#include "engine/device/KeyValueStore.h"
#include "game/core/SaveSystem.h"
#include "game/foundation/collections/SerializablePair.h"

namespace game {

// The form in which lists are saved: {"Objects": [...]}.
template <class T>
struct Envelope {
  std::vector<T> Objects;

  // Whether the JSON contains the list "Objects", which may be empty. Without it the text is
  // damaged, even if it is valid JSON.
  static bool IsOne(const engine::Reader& reader) {
    bool hasList = false;
    reader.With("Objects", [&](const engine::Reader& list) { hasList = list.IsArray(); });
    return hasList;
  }
  static void Describe(engine::Description<Envelope>& description) {
    description.Field("Objects", &Envelope::Objects);
  }
};

// Reads a record from its JSON text. If the text is damaged or has no record of this form, returns
// false and leaves `record` unchanged.
template <class T>
bool ReadRecord(std::string_view text, T& record) {
  bool sound = false;
  engine::ReadSaved(text, [&](const engine::Reader& reader) {
    if constexpr (requires { T::IsOne(reader); }) {
      sound = T::IsOne(reader);
    } else {
      sound = reader.IsObject();
    }
    if (sound) engine::Format<T>::Read(reader, record);
  });
  return sound;
}

template <class T>
void SaveObject(const std::string& key, const T& object) {
  SaveSystem::SaveText(key, engine::ToJson(object));
}

template <class T>
T LoadObject(const std::string& key) {
  T object{};
  SaveSystem::LoadText(key,
                       [&object](const std::string& text) { return ReadRecord(text, object); });
  return object;
}

// Returns the text of a record without interpreting it, for backup copies. Returns a damaged text
// only if there is no other.
inline std::string LoadAsItIs(const std::string& key) {
  std::string found;
  SaveSystem::LoadText(key, [&found](const std::string& text) {
    const bool isWhole = engine::ReadSaved(text, [](const engine::Reader&) {});
    if (isWhole || found.empty()) found = text;
    return isWhole;
  });
  return found;
}

template <class T>
void SaveList(const std::string& key, const std::vector<T>& list) {
  SaveObject(key, Envelope<T>{list});
}
template <class T>
std::vector<T> LoadList(const std::string& key) {
  return LoadObject<Envelope<T>>(key).Objects;
}

// Dictionaries are saved as lists of pairs.
template <class Key, class Value>
void SaveDictionary(const std::string& key, const std::map<Key, Value>& dictionary) {
  SaveList(key, ToSerializablePairs(dictionary));
}
// If several pairs have the same key, the first one counts.
template <class Key, class Value>
std::map<Key, Value> LoadDictionary(const std::string& key) {
  std::map<Key, Value> dictionary;
  for (auto& pair : LoadList<SerializablePair<Key, Value>>(key)) {
    dictionary.emplace(std::move(pair.key), std::move(pair.value));
  }
  return dictionary;
}

// The functions with Prefs in their names save in the key-value store instead of in files.
template <class T>
void SaveObjectPrefs(const std::string& key, const T& object) {
  SaveSystem::Settings().SetString(key, engine::ToJson(object));
}
template <class T>
T LoadObjectPrefs(const std::string& key) {
  T object{};
  ReadRecord(SaveSystem::Settings().GetString(key), object);
  return object;
}
template <class T>
void SaveListPrefs(const std::string& key, const std::vector<T>& list) {
  SaveSystem::Settings().SetString(key, engine::ToJson(Envelope<T>{list}, true));
}
template <class T>
std::vector<T> LoadListPrefs(const std::string& key) {
  return LoadObjectPrefs<Envelope<T>>(key).Objects;
}

// Reads a list from a page of the game's website: {"objects": [...]}. Returns nothing if the text
// has another form.
template <class T>
std::optional<std::vector<T>> TryParseArrayFromJson(std::string_view text) {
  struct Page {
    std::vector<T> objects;

    static bool IsOne(const engine::Reader& reader) {
      bool hasList = false;
      reader.With("objects", [&](const engine::Reader& list) { hasList = list.IsArray(); });
      return hasList;
    }
    static void Describe(engine::Description<Page>& description) {
      description.Field("objects", &Page::objects);
    }
  };
  Page page;
  if (!ReadRecord(text, page)) return std::nullopt;
  return std::move(page.objects);
}

}  // namespace game
