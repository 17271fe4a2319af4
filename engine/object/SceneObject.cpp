/*
 * Keeps an object's place in the tree, its active state and its transform, and passes changes down
 * to its descendants. The active state is pushed: UpdateActive sets it on the whole branch and
 * then lets Scene::Refresh call the components. The transform is pulled: TransformChanged only
 * marks the branch, and WorldTransform computes the value when it is read. Destroying is only
 * queued here; Scene does the rest and sets "ending", after which SetActive and SetParent do
 * nothing.
 */
#include "engine/object/SceneObject.h"

#include <algorithm>
#include <typeindex>

#include "engine/object/Scene.h"
#include "engine/object/TypeName.h"
#include "engine/time/World.h"

namespace engine {
namespace {

int ClassIndex(const Component& component) {
  static std::unordered_map<std::type_index, int> known;
  const Component& dynamic = component;
  // The size is read before the insertion, so the first class gets 0 and the next 1, while a known
  // class keeps its number. Cast uses these numbers as indexes into its vectors.
  return known.try_emplace(typeid(dynamic), static_cast<int>(known.size())).first->second;
}

}  // namespace

void SceneObject::SetLayer(int newLayer) {
  if (layer == newLayer) return;
  layer = newLayer;
  for (std::size_t i = 0; i < components.size(); ++i) components[i]->OnLayerChanged();
}

void SceneObject::SetActive(bool on) {
  if (activeSelf == on || ending) return;
  activeSelf = on;
  UpdateActive();
}

void SceneObject::UpdateActive() {
  if (active && !(activeSelf && (!parent || parent->active))) scene->Deactivating(*this);
  std::vector<Ref<Component>> changed;
  auto update = [&changed](auto& self, SceneObject& object) -> void {
    bool now = object.activeSelf && (!object.parent || object.parent->active);
    // If this object's state stays the same, so does that of its descendants. For example, a child
    // that is itself switched off ends the walk here when its parent is activated.
    if (now == object.active) return;
    object.active = now;
    for (const auto& component : object.components) changed.push_back(component.get());
    for (SceneObject* child : object.children) self(self, *child);
  };
  update(update, *this);
  // Callbacks run only after the whole branch has its new state, so none of them sees a branch
  // that is half switched.
  if (!changed.empty()) scene->Refresh(changed);
}

void SceneObject::Destroy() {
  if (destroying) return;
  destroying = true;
  scene->endingObjects.push_back(this);
}

void SceneObject::DestroyIn(double seconds) {
  scene->endingLater.push_back({this, scene->World().clock.Time() + seconds});
}

std::vector<SceneObject*>& SceneObject::Siblings() const {
  return parent ? parent->children : scene->roots;
}

void SceneObject::SetParent(SceneObject* newParent, Keep keep) {
  if (newParent == parent || ending) return;
  // Such a link would form a ring, and walks up the parents would never end.
  if (newParent && (newParent == this || newParent->IsChildOf(*this))) {
    throw std::logic_error("\"" + name + "\" can't become a child of an object below it");
  }
  // Read these before the parent changes, because they depend on it.
  Vector2 position = Position();
  float rotation = Rotation();
  Vector2 scale = Scale();

  std::erase(Siblings(), this);
  parent = newParent;
  Siblings().push_back(this);
  if (keep == Keep::WorldPlace) {
    Vector2 outer = parent ? parent->Scale() : Vector2{1, 1};
    // World scale 2 under a parent of scale 4 becomes local scale 0.5. If the parent's scale is 0,
    // the world scale is taken over as it is, to avoid dividing by zero.
    localScale = {outer.x != 0 ? scale.x / outer.x : scale.x,
                  outer.y != 0 ? scale.y / outer.y : scale.y};
    SetRotation(rotation);
    TransformChanged();
    SetPosition(position);
  }
  TransformChanged();
  UpdateActive();
  for (Component* component : GetAllInChildren<Component>(true)) component->OnParentChanged();
}

int SceneObject::SiblingIndex() const {
  const auto& siblings = Siblings();
  return static_cast<int>(std::find(siblings.begin(), siblings.end(), this) - siblings.begin());
}

void SceneObject::SetSiblingIndex(int index) {
  auto& siblings = Siblings();
  std::erase(siblings, this);
  int last = static_cast<int>(siblings.size());
  // "last" is the count without this object, so "index" is the final place: moving A to 1 in A, B,
  // C gives B, A, C. A negative index, or one that is too large, means the end.
  siblings.insert(siblings.begin() + (index < 0 ? last : std::min(index, last)), this);
  if (placer) placer->Reordered();
}

bool SceneObject::IsChildOf(const SceneObject& other) const {
  for (const SceneObject* above = parent; above; above = above->parent) {
    if (above == &other) return true;
  }
  return false;
}

SceneObject* SceneObject::Find(std::string_view path) const {
  auto end = path.find('/');
  std::string_view first = path.substr(0, end);
  for (SceneObject* child : children) {
    if (child->name != first) continue;
    if (end == path.npos) return child;
    // If this child lacks the rest of the path, go on, because a later sibling may have the same
    // name.
    if (SceneObject* found = child->Find(path.substr(end + 1))) return found;
  }
  return nullptr;
}

void SceneObject::SetLocalPosition(Vector2 position) {
  // The placer decides the position, so localPosition stays as it is and nothing is marked as
  // changed here.
  if (placer) return placer->SetLocalPosition(position);
  if (localPosition == position) return;
  localPosition = position;
  TransformChanged();
}

void SceneObject::SetLocalRotation(float degrees) {
  if (localRotation == degrees) return;
  localRotation = degrees;
  TransformChanged();
}

void SceneObject::SetLocalScale(Vector2 scale) {
  if (localScale == scale) return;
  localScale = scale;
  TransformChanged();
}

void SceneObject::SetPosition(Vector2 position) {
  SetLocalPosition(parent ? parent->WorldTransform().ToLocal(position) : position);
}

float SceneObject::Rotation() const {
  float outer = parent ? parent->Rotation() : 0;
  Vector2 scale = parent ? parent->Scale() : Vector2{1, 1};
  // If the parent is mirrored, the rotation turns the other way.
  return outer + (scale.x * scale.y < 0 ? -localRotation : localRotation);
}

void SceneObject::SetRotation(float degrees) {
  Vector2 scale = parent ? parent->Scale() : Vector2{1, 1};
  // The reverse of Rotation. Under a mirrored parent turned by 30, a world rotation of 50 gives
  // inner 20 and local -20; Rotation then returns 30 + 20 = 50.
  float inner = degrees - (parent ? parent->Rotation() : 0);
  SetLocalRotation(scale.x * scale.y < 0 ? -inner : inner);
}

Vector2 SceneObject::Scale() const { return parent ? parent->Scale() * localScale : localScale; }

const Transform2D& SceneObject::WorldTransform() const {
  if (!worldKnown) {
    Transform2D local = Transform2D::From(LocalPosition(), localRotation, localScale);
    // Reading the parent's transform makes it known, too. TransformChanged relies on this when it
    // stops at an object that isn't known.
    world = parent ? parent->WorldTransform() * local : local;
    worldKnown = true;
  }
  return world;
}

void SceneObject::TransformChanged() {
  // If the transform hasn't been read since the last change, this object and its descendants are
  // already marked as changed.
  if (!worldKnown) return;
  worldKnown = false;
  // Several changes between two reads of the transform count as one, for the flag and the placer
  // as well.
  ++transformVersion;
  if (movedFlag) *movedFlag = true;
  if (placer) placer->Moved();
  for (SceneObject* child : children) child->TransformChanged();
}

void SceneObject::SetPlacer(IPlacedByParent* newPlacer) {
  placer = newPlacer;
  TransformChanged();
}

Vector2 SceneObject::InterpolationOffset() const {
  for (const SceneObject* o = this; o; o = o->parent) {
    // Shifts aren't added up: the nearest object that has one decides, so a child without its own
    // is drawn shifted along with its parent.
    if (o->drawShift != Vector2{}) return o->drawShift;
  }
  return {};
}

void SceneObject::ThrowMissing(const std::type_info& component) const {
  throw std::logic_error("\"" + name + "\" has no " + PlainName(component));
}

void SceneObject::Attach(std::unique_ptr<Component> component) {
  component->object = this;
  // Cast needs this index, so set it before the component can be found through the object.
  component->classIndex = ClassIndex(*component);
  Component& added = *component;
  components.push_back(std::move(component));
  added.OnAttach();
}

void SceneObject::Activate(Component& component) {
  // On an inactive object, the component sleeps until UpdateActive passes it to Refresh.
  if (active) scene->Refresh({&component});
}

Component& SceneObject::AddAsleep(std::unique_ptr<Component> component) {
  Component& added = *component;
  Attach(std::move(component));
  return added;
}

}  // namespace engine
