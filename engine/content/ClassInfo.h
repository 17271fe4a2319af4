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

// The functions that read and write values of one type.
struct ValueInfo {
  void (*read)(void* value, const Reader&);
  void (*write)(const void* value, Writer&);
  bool (*isEmpty)(const void* value);
  std::string (*kind)();  // the form of the value in JSON, such as "[x, y]"; printed by --describe
};

struct FieldInfo {
  std::string name;
  std::function<void(void* object, const Reader&)> read;
  std::function<void(const void* object, Writer&)> write;
  // Returns whether the field is empty. Exists only for required fields, which the JSON has to
  // fill.
  std::function<bool(const void* object)> isEmpty;
  // Returns the form of the value in JSON, such as "[x, y]". Printed by --describe.
  std::string (*kind)() = nullptr;
};

struct MethodInfo {
  std::string name;
  std::type_index declaredBy = typeid(void);  // the class, for error messages
  std::vector<std::type_index> parameters;
  // Reads the method's only argument from JSON. Empty if the method has no parameter or several, or
  // if JSON can't express the argument.
  std::function<std::shared_ptr<const void>(const Reader&)> readArgument;
  std::function<void(void* object, const void* const* arguments)> call;
};

struct NamedEvent {
  std::string name;
  std::function<Event<>&(void* object)> of;
};

// Reflection data of a class: the fields, methods and events that its Describe function lists.
// Content and save files are read and written with it. All functions here take a pointer to an
// object of exactly this class, not of a subclass.
class ClassInfo {
 public:
  std::vector<FieldInfo> fields;
  std::vector<MethodInfo> methods;
  std::vector<NamedEvent> events;
  std::vector<std::function<void(void* object, const Reader&)>> afterReading;

  void AddBase(const ClassInfo& base, void* (*toBase)(void*));
  // Adds a field. "place" is its offset in the object, in bytes.
  void AddField(std::string name, std::ptrdiff_t place, const ValueInfo& value);
  // Makes the field that was added last a required one: the JSON has to fill it.
  void NeedField(std::ptrdiff_t place, const ValueInfo& value);
  // Makes the field that was added last a required one. The field must be a reference to an object,
  // and that object must have children.
  void NeedChildren(std::ptrdiff_t place);
  // Marks the field that was added last: the templates in it aren't needed together with the
  // object, but later or never. See Description::Deferred.
  void DeferField();
  void NameTexts(std::vector<std::string> endings);
  void AddEvent(std::string name, std::ptrdiff_t place, Event<>& (*of)(void* event));
  // Whether this is the other class or derives from it.
  bool Is(const ClassInfo& other) const;
  // Whether a required field is empty.
  bool LacksSomething(const void* object) const;
  const FieldInfo* Field(std::string_view name) const;
  const MethodInfo* Method(std::string_view name) const;
  const NamedEvent* Event(std::string_view name) const;

  // Sets every field that the JSON object has. Skips the members for which "isOwn" returns true,
  // because the caller reads them itself.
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
  // The file that registers the class, relative to the project's folder: "game/items/Item.cpp".
  std::string source;
  std::type_index type = typeid(void);
  const ClassInfo& (*info)() = nullptr;
  void* (*cast)(Authored*) = nullptr;
  std::unique_ptr<Authored> (*create)() = nullptr;  // null for abstract classes
};

void RegisterClass(RegisteredClass added);
const RegisteredClass* ClassByName(std::string_view name);
// The names of all registered classes, in alphabetical order.
std::vector<std::string> ClassNames();
// The exact class of this object. Null when that class isn't registered.
const RegisteredClass* ClassOf(const Authored& object);

}  // namespace engine
