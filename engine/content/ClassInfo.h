#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <typeindex>
#include <vector>

#include "engine/object/Authored.h"
#include "engine/object/Event.h"
#include "engine/object/TypeName.h"

namespace engine {

class Reader;
class Writer;

// What is done with one type of value, wherever it lies.
struct ValueInfo {
  void (*read)(void* value, const Reader&);
  void (*write)(const void* value, Writer&);
  bool (*isEmpty)(const void* value);
  std::string (*kind)();  // what content writes there, in words
};

struct FieldInfo {
  std::string name;
  std::function<void(void* object, const Reader&)> read;
  std::function<void(const void* object, Writer&)> write;
  // Only of fields that content has to fill.
  std::function<bool(const void* object)> isEmpty;
  // What content writes there, in words.
  std::string (*kind)() = nullptr;
};

struct MethodInfo {
  std::string name;
  std::vector<std::type_index> parameters;
  // Makes the one argument from content; empty when it can't be written there.
  std::function<std::shared_ptr<const void>(const Reader&)> readArgument;
  std::function<void(void* object, const void* const* arguments)> call;
};

struct NamedEvent {
  std::string name;
  std::function<Event<>&(void* object)> of;
};

// What a class told of itself in Describe. All functions take a pointer to an object of exactly
// that class.
class ClassInfo {
 public:
  std::vector<FieldInfo> fields;
  std::vector<MethodInfo> methods;
  std::vector<NamedEvent> events;
  std::vector<std::function<void(void* object, const Reader&)>> afterReading;

  void AddBase(const ClassInfo& base, void* (*toBase)(void*));
  // A value that lies so many bytes into each object.
  void AddField(std::string name, std::ptrdiff_t place, const ValueInfo& value);
  // Of the field added last: content has to fill it.
  void NeedField(std::ptrdiff_t place, const ValueInfo& value);
  // Of the same, which is a reference to an object: with children.
  void NeedChildren(std::ptrdiff_t place);
  // Of the same: its templates are for later, see Description::Later.
  void ReadFieldForLater();
  void NameTexts(std::vector<std::string> endings);
  void AddEvent(std::string name, std::ptrdiff_t place, Event<>& (*of)(void* event));
  // Whether it is the other class, or derives from it.
  bool Is(const ClassInfo& other) const;
  // Whether a field that content has to fill is empty.
  bool LacksSomething(const void* object) const;
  const FieldInfo* Field(std::string_view name) const;
  const MethodInfo* Method(std::string_view name) const;
  const NamedEvent* Event(std::string_view name) const;

  // Sets every field that the value has. "isOwn" names members that somebody else reads.
  void Read(void* object, const Reader& reader,
            const std::function<bool(std::string_view)>& isOwn = {}) const;
  void Write(const void* object, Writer& writer) const;

 private:
  std::vector<const ClassInfo*> bases;
};

template <class T>
const ClassInfo& InfoOf();

struct RegisteredClass {
  std::string name;
  std::type_index type = typeid(void);
  const ClassInfo& (*info)() = nullptr;
  void* (*cast)(Authored*) = nullptr;
  std::unique_ptr<Authored> (*create)() = nullptr;  // null for abstract classes
};

void RegisterClass(RegisteredClass added);
const RegisteredClass* ClassByName(std::string_view name);
// Names of all classes that content can make or start from, in their order.
std::vector<std::string> ClassNames();
// The class of this very object.
const RegisteredClass* ClassOf(const Authored& object);

}  // namespace engine
