#include "engine/content/Template.h"

#include <nlohmann/json.hpp>

#include "engine/content/Assets.h"
#include "engine/content/ClassInfo.h"
#include "engine/content/Format.h"
#include "engine/content/GZip.h"
#include "engine/content/Reader.h"
#include "engine/object/RequireComponent.h"
#include "engine/object/Scene.h"
#include "engine/time/World.h"

namespace engine {
namespace {

constexpr std::string_view objectMembers[] = {
    "unfinished", "from",     "name",  "tag",     "layer",      "active",  "position",
    "z",          "rotation", "scale", "picture", "components", "children"};

// Applies the changes of a derived template to its base: what "over" contains replaces or extends
// "base", everything else stays.
void Merge(Json& base, const Json& over);

void MergeChildren(Json& base, const Json& over) {
  // Match only children from the base: "over" may add several children of the same name.
  const std::size_t inherited = base.size();
  for (const Json& child : over) {
    Json* known = nullptr;
    for (std::size_t i = 0; i < inherited; ++i) {
      Json& each = base[i];
      if (each.is_object() && child.is_object() && each.contains("name") &&
          child.contains("name") && each["name"] == child["name"]) {
        known = &each;
      }
    }
    known ? Merge(*known, child) : base.push_back(child);
  }
}

// If a field is a JSON object in both templates, only the members that "over" contains change. If
// "over" names another "$class", the whole object is replaced.
void MergeFields(Json& base, const Json& over) {
  for (auto& [name, value] : over.items()) {
    auto known = base.find(name);
    bool areObjects = known != base.end() && known->is_object() && value.is_object();
    if (areObjects &&
        (!value.contains("$class") || value["$class"] == known->value("$class", Json()))) {
      MergeFields(*known, value);
    } else {
      Member(base, name) = value;
    }
  }
}

void Merge(Json& base, const Json& over) {
  if (!over.is_object()) return;
  // Merge two values only if both have the right type. Otherwise the new value replaces the old one
  // as it is, so that reading it reports the error.
  auto areBoth = [&base](const std::string& name, const Json& value, Json::value_t kind) {
    return value.type() == kind && base.contains(name) && base[name].type() == kind;
  };
  for (auto& [name, value] : over.items()) {
    if (name == "children" && areBoth(name, value, Json::value_t::array)) {
      MergeChildren(base[name], value);
    } else if (name == "components" && areBoth(name, value, Json::value_t::object)) {
      Json& components = base[name];
      for (auto& [component, fields] : value.items()) {
        if (fields.is_null()) {
          components.erase(component);
        } else if (components.contains(component) && components[component].is_object() &&
                   fields.is_object()) {
          MergeFields(components[component], fields);
        } else {
          Member(components, component) = fields;
        }
      }
    } else {
      Member(base, name) = value;
    }
  }
}

std::string_view ClassPart(std::string_view component) {
  return component.substr(0, component.find('#'));
}

const RegisteredClass* ComponentClass(std::string_view component) {
  const RegisteredClass* known = ClassByName(ClassPart(component));
  return known && known->create ? known : nullptr;
}

// Creates the object, its children and all their components, without reading any field. Fill reads
// the fields afterwards, because a field may refer to any of these objects.
SceneObject& Make(const Reader& reader, Scene& scene, SceneObject* parent, bool asleep) {
  std::string name = "object";
  bool active = true;
  reader.With("name", [&](const Reader& member) { member.Read(name); });
  reader.With("active", [&](const Reader& member) { member.Read(active); });
  SceneObject& object = scene.Create(name, parent, active && !asleep);
  // Expand has replaced each "from" by the contents of the template that it names. If a "from" is
  // still there, that template wasn't found. The object then lacks everything that would have come
  // from it.
  if (reader.Has("from")) reader.Context().lacking.insert(&object);
  reader.With("components", [&](const Reader& components) {
    components.ForEachMember([&](std::string_view component, const Reader& fields) {
      const RegisteredClass* known = ComponentClass(component);
      auto made = known ? known->create() : nullptr;
      if (auto* fitting = dynamic_cast<Component*>(made.get())) {
        made.release();
        object.AddAsleep(std::unique_ptr<Component>(fitting));
      } else {
        fields.Complain("there is no component class \"" + std::string(ClassPart(component)) +
                        "\"");
        fields.Context().lacking.insert(&object);
      }
    });
  });
  reader.With("children", [&](const Reader& children) {
    children.ForEach([&](const Reader& child) { Make(child, scene, &object, false); });
  });
  return object;
}

template <class T>
T ReadMember(const Reader& reader, std::string_view name, T value) {
  reader.With(name, [&value](const Reader& member) { Format<T>::Read(member, value); });
  return value;
}

// Some components need another component on the same object or on one of its parents. Reports an
// error if such a component is missing, unless an earlier error explains why.
void CheckNeeds(const Reader& fields, const Component& component) {
  const ReadingContext& context = fields.Context();
  if (!context.complete) return;
  for (const SceneObject* each = &component.Object(); each; each = each->Parent()) {
    if (context.lacking.contains(each)) return;
  }
  for (const Requirement* requirement : RequirementsOf(component)) {
    if (requirement->isMet(component.Object())) continue;
    fields.Complain("there is no " + requirement->Text());
  }
}

void Fill(const Reader& reader, SceneObject& object) {
  reader.ForEachMember([](std::string_view name, const Reader& member) {
    if (name == "picture") {
      member.Expected("a sprite, and perhaps its sorting layer and order");
      return;
    }
    if (std::ranges::find(objectMembers, name) != std::end(objectMembers)) return;
    std::string names;
    for (std::string_view known : objectMembers) {
      names += (names.empty() ? "" : ", ") + std::string(known);
    }
    member.Complain("an object has no such member; expected one of: " + names);
  });
  object.tag = ReadMember<std::string>(reader, "tag", object.tag);
  object.z = ReadMember(reader, "z", object.z);
  int layer = ReadMember(reader, "layer", object.Layer());
  if (layer >= 0 && layer < 32) {
    object.SetLayer(layer);
  } else {
    reader.Complain("the layer must be from 0 to 31");
  }
  if (reader.Has("position")) object.SetLocalPosition(ReadMember(reader, "position", Vector2{}));
  object.SetLocalRotation(ReadMember(reader, "rotation", 0.0f));
  object.SetLocalScale(ReadMember(reader, "scale", Vector2{1, 1}));

  std::size_t next = 0;
  reader.With("components", [&](const Reader& components) {
    components.ForEachMember([&](std::string_view name, const Reader& fields) {
      const RegisteredClass* known = ComponentClass(name);
      if (!known || next >= object.Components().size()) return;
      Component& component = *object.Components()[next];
      if (known->type != typeid(component)) return;
      ++next;
      fields.Context().object = &object;
      fields.With("enabled", [&component](const Reader& member) {
        bool enabled = true;
        member.Read(enabled);
        component.SetEnabled(enabled);
      });
      known->info().Read(known->cast(&component), fields,
                         [](std::string_view member) { return member == "enabled"; });
      CheckNeeds(fields, component);
    });
  });
  std::size_t index = 0;
  reader.With("children", [&](const Reader& children) {
    children.ForEach([&](const Reader& child) { Fill(child, *object.Children()[index++]); });
  });
}

bool IsActive(const Json& tree) {
  auto active = tree.find("active");
  return active == tree.end() || *active != false;
}

ReadingContext MakeContext(const std::string& key) {
  ReadingContext context;
  context.strict = true;
  context.file = key + ".json";
  context.assets = &World::Current().Get<Assets>();
  return context;
}

// Turns the short form "picture": ["field/fern", "Behind", 5] into a SpriteRenderer component with
// this sprite, sorting layer and order. An object without a name is named like the sprite.
void ExpandPicture(Json& node) {
  constexpr const char* fields[] = {"sprite", "sortingLayer", "sortingOrder"};
  auto picture = node.find("picture");
  if (picture == node.end() || !picture->is_array() || picture->empty() || picture->size() > 3)
    return;
  Json renderer = Json::object();
  for (std::size_t i = 0; i < picture->size(); ++i) renderer[fields[i]] = (*picture)[i];
  if (!node.contains("name") && picture->front().is_string()) {
    const auto& key = picture->front().get_ref<const std::string&>();
    node["name"] = key.substr(key.rfind('/') + 1);
  }
  node.erase("picture");
  node["components"]["SpriteRenderer"] = std::move(renderer);
}

std::string PlaceIn(const std::string& outer, const std::string& inner) {
  return outer + (outer.empty() || inner.empty() ? "" : ".") + inner;
}

// Writes a place with the names of objects: "Mind/Pit: components.Lamp" in place of
// "children[2].children[0].components.Lamp". Authors can't count children that a template inherits.
std::string ByNames(std::string_view place, const Json& tree) {
  constexpr std::string_view child = "children[";
  const Json* object = &tree;
  std::string names;
  while (place.starts_with(child)) {
    const std::size_t end = place.find(']');
    const std::string index(place.substr(child.size(), end - child.size()));
    object = &object->at("children").at(std::stoul(index));
    const auto name = object->find("name");
    if (name == object->end() || !name->is_string()) break;
    names += (names.empty() ? "" : "/") + name->get<std::string>();
    place.remove_prefix(std::min(end + 2, place.size()));
  }
  return names + (names.empty() || place.empty() ? "" : ": ") + std::string(place);
}

}  // namespace

Template::Template() : tree(std::make_shared<Json>(Json::object())) {}
Template::Template(Json own) : tree(std::make_shared<Json>(std::move(own))) {}
Template::~Template() = default;

void Template::Expand(Json& node, ReadingContext& context, const std::string& place,
                      int depth) const {
  constexpr int deepest = 64;
  if (!node.is_object()) return;
  ExpandPicture(node);
  auto from = node.find("from");
  if (from != node.end()) {
    auto complain = [&](const std::string& message) {
      context.errors.push_back({PlaceIn(place, "from"), message});
    };
    std::string reason = "it is no text";
    const Template* base =
        from->is_string() ? context.assets->Base(from->get<std::string>(), reason) : nullptr;
    if (depth > deepest || base == this) {
      complain("a template can't contain itself");
    } else if (base) {
      Json merged = base->Tree(context);
      bases.emplace_back(place, base);
      merged.erase("unfinished");
      // If the base still has a "from", the template that it names there wasn't found. Copy this
      // "from" to the new template, as a sign that it lacks the same parts.
      Json missing = merged.value("from", Json());
      Merge(merged, node);
      merged.erase("from");
      if (!missing.is_null()) merged["from"] = std::move(missing);
      node = std::move(merged);
    } else if (!reason.empty()) {
      complain("expected the key of a template: " + reason);
    }
  }
  auto children = node.find("children");
  if (children == node.end() || !children->is_array()) return;
  int index = 0;
  for (Json& child : *children) {
    Expand(child, context, PlaceIn(place, "children[" + std::to_string(index++) + "]"), depth + 1);
  }
}

const Json& Template::Tree(const ReadingContext& reader) const {
  isUsed = true;
  if (!tree) {
    tree = std::make_shared<Json>(Json::parse(*GUnzip(packed)));
    packed = {};
  }
  if (!expanded) {
    // Set this before expanding. Otherwise templates that contain each other would be expanded
    // forever.
    expanded = true;
    ReadingContext context;
    context.assets = reader.assets;
    Expand(*tree, context, "", 0);
    errors = std::move(context.errors);
    if (!tree->contains("name")) (*tree)["name"] = Name();
  }
  return *tree;
}

SceneObject& Template::Build(SceneObject* parent, ReadingContext& context) const {
  Reader reader(Tree(context), context);
  SceneObject& root = Make(reader, World::Current().scene, parent, true);
  Fill(reader, root);
  return root;
}

SceneObject& Template::CreateAsleep(SceneObject* parent) const {
  ReadingContext context = MakeContext(key);
  // Ignore the errors in "context": they were reported when the template was loaded.
  SceneObject& root = Build(parent, context);
  root.Hold(context.assets->Prepare(*this));
  return root;
}

SceneObject& Template::Create(SceneObject* parent) const {
  SceneObject& root = CreateAsleep(parent);
  root.SetActive(IsActive(*tree));
  return root;
}

SceneObject& Template::CreateAt(Vector2 worldPosition, SceneObject* parent) const {
  SceneObject& root = CreateAsleep(parent);
  root.SetPosition(worldPosition);
  root.SetActive(IsActive(*tree));
  return root;
}

void Template::Check(ReadingContext& context) {
  context.named = &named;
  if (const Json& whole = Tree(context); whole.is_object() && whole.contains("unfinished")) {
    context.complete = false;
    context.isPart = true;
  }
  World::Current().scene.DestroyNow(Build(nullptr, context));
  errors.insert(errors.end(), context.errors.begin(), context.errors.end());
}

std::vector<ContentError> Template::OwnErrors() {
  auto isFromBase = [this](const ContentError& error) {
    return std::ranges::any_of(bases, [&error](const auto& start) {
      const auto& [place, base] = start;
      return std::ranges::any_of(base->errors, [&](const ContentError& known) {
        return known.message == error.message && PlaceIn(place, known.place) == error.place;
      });
    });
  };
  std::vector<ContentError> own;
  std::ranges::remove_copy_if(errors, std::back_inserter(own), isFromBase);
  bases = {};
  for (ContentError& error : own) error.place = ByNames(error.place, *tree);
  return own;
}

bool Template::LacksComponent() const {
  ReadingContext context = MakeContext(key);
  const Json& whole = Tree(context);
  auto components = whole.find("components");
  if (whole.contains("from")) return true;
  if (components == whole.end()) return false;
  for (auto& [name, fields] : components->items()) {
    if (!ComponentClass(name)) return true;
  }
  return false;
}

bool Template::AnyComponent(const std::function<bool(Component&)>& fits) const {
  ReadingContext context = MakeContext(key);
  const Json& whole = Tree(context);
  auto components = whole.find("components");
  if (components == whole.end()) return false;
  for (auto& [name, fields] : components->items()) {
    const RegisteredClass* known = ComponentClass(name);
    auto made = known ? known->create() : nullptr;
    auto* component = dynamic_cast<Component*>(made.get());
    if (component && fits(*component)) return true;
  }
  return false;
}

Ref<Template> ReadTemplate(const Reader& reader, bool (*fits)(const Template&),
                           const std::type_info& type) {
  if (reader.IsNull()) return nullptr;
  Asset* named = ReadAsset(reader, typeid(Template));
  auto* found = dynamic_cast<Template*>(named);
  if (found && fits(*found)) return found;
  if (found && found->LacksComponent()) {
    reader.Excuse();
  } else if (named) {
    reader.Expected("a template with a " + PlainName(type));
  }
  return nullptr;
}

void WriteTemplate(const Ref<Template>& value, Writer& writer) {
  value ? writer.Text(value->key) : writer.Null();
}

}  // namespace engine
