/*
 * Keeps a list of all declared SaveKey objects and runs through it to clear, copy or restore the
 * values of one character. Constructors add a key to the list and destructors remove it, so
 * declaring a key is enough to include it. Copies hold the word without the character's id, and
 * RestoreAll adds the id that it is given.
 */
#include "game/core/SaveKey.h"

#include <algorithm>

#include "game/core/SavedRecords.h"

namespace game {
namespace {

// Created at the first call, because static keys in different source files are constructed in no
// fixed order. It is never deleted, so the destructors of keys can still use it when the program
// ends.
std::vector<const SaveKey*>& All() {
  static auto& all = *new std::vector<const SaveKey*>;
  return all;
}

template <class T>
T Read(const std::string& text) {
  T value{};
  engine::FromJson(text, value);
  return value;
}

// Notes the type that the store really holds, not the declared kind: a key of Kind::Number may
// hold an int or a float, and Restore must call the matching setter.
KeptValue Copy(const std::string& word, const engine::StoredValue& value) {
  if (const int* number = std::get_if<int>(&value)) {
    return {word, KeptAs::Int, engine::ToJson(*number)};
  }
  if (const float* number = std::get_if<float>(&value)) {
    return {word, KeptAs::Float, engine::ToJson(*number)};
  }
  return {word, KeptAs::Text, std::get<std::string>(value)};
}

void Restore(const std::string& key, const KeptValue& copy) {
  engine::KeyValueStore& settings = SaveSystem::Settings();
  switch (copy.kind) {
    case KeptAs::Int:
      return settings.SetInt(key, Read<int>(copy.value));
    case KeptAs::Float:
      return settings.SetFloat(key, Read<float>(copy.value));
    case KeptAs::Text:
      return settings.SetString(key, copy.value);
    case KeptAs::File:
      return SaveSystem::SaveText(key, copy.value);
  }
}

}  // namespace

void KeptValue::Describe(engine::Description<KeptValue>& d) {
  d.Field("key", &KeptValue::key).Field("kind", &KeptValue::kind).Field("value", &KeptValue::value);
}

SaveKey::SaveKey(std::string firstWord, Kind ownKind) : word(std::move(firstWord)), kind(ownKind) {
  // The list holds the address of the key, so a key must stay where it was constructed.
  All().push_back(this);
}

SaveKey::~SaveKey() { std::erase(All(), this); }

void SaveKey::ClearAll(const std::string& characterId) {
  const std::vector<int> nothing;
  for (const SaveKey* each : All()) {
    std::string key = each->Of(characterId);
    switch (each->kind) {
      case Kind::Number:
        SaveSystem::Settings().SetInt(key, 0);
        break;
      case Kind::Text:
        SaveSystem::Settings().SetString(key, "");
        break;
      case Kind::List:
        SaveListPrefs(key, nothing);
        break;
      case Kind::ListFile:
        SaveList(key, nothing);
        break;
      case Kind::File:
        SaveSystem::DeleteFile(key);
        break;
    }
  }
}

std::vector<KeptValue> SaveKey::CopyAll(const std::string& characterId, const Words& but) {
  const engine::StoredValues& values = SaveSystem::Settings().All();
  std::vector<KeptValue> copy;
  for (const SaveKey* each : All()) {
    if (but.contains(each->word)) continue;
    auto value = values.find(each->Of(characterId));
    if (value != values.end()) copy.push_back(Copy(each->word, value->second));
    // The store was searched for every kind, files only for these two. One key can therefore give
    // two entries with the same word, one from the store and one from its file.
    if (each->kind != Kind::File && each->kind != Kind::ListFile) continue;
    const std::string text = LoadAsItIs(each->Of(characterId));
    if (!text.empty()) copy.push_back({each->word, KeptAs::File, text});
  }
  return copy;
}

void SaveKey::RestoreAll(const std::string& characterId, const std::vector<KeptValue>& copy,
                         const Words& but) {
  for (const SaveKey* each : All()) {
    if (but.contains(each->word)) continue;
    const std::string key = each->Of(characterId);
    // Both places are emptied whatever the kind is, so that nothing newer than the copy remains.
    // Keys in `but` were skipped before this and keep their values.
    SaveSystem::Settings().Delete(key);
    SaveSystem::DeleteFile(key);
    // Goes on after a match, since a word can have an entry for the store and another for the
    // file.
    for (const KeptValue& value : copy) {
      if (value.key == each->word) Restore(key, value);
    }
  }
}

}  // namespace game
