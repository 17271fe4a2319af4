/*
 * Takes components from Awake to OnDestroy and calls them in the parts of a frame. A change of
 * active state ends in Refresh, which wakes components and enables or disables them; Enable puts
 * them in the lists that Run loops over. Destroy only queues an object: RemoveDestroyed removes
 * what is queued and then sweeps the lists. A callback may create, switch or destroy other
 * objects, so Refresh, Run and RunStarts check a component's state again right before they call
 * it.
 */
#include "engine/object/Scene.h"

#include <algorithm>

#include "engine/object/Log.h"
#include "engine/object/TypeName.h"
#include "engine/time/World.h"

namespace engine {

Scene::~Scene() { Clear(true); }

SceneObject& Scene::Create(std::string_view name, SceneObject* parent, bool active) {
  auto* object = new SceneObject(*this, name);
  object->parent = parent;
  object->activeSelf = active;
  // Set directly instead of through Refresh, because a new object has no components to wake yet.
  // Under an inactive parent, activeSelf can be true while active stays false until the parent is
  // switched on.
  object->active = active && (!parent || parent->active);
  object->Siblings().push_back(object);
  return *object;
}

void Scene::KeepForever(SceneObject& root) { root.kept = true; }

void Scene::Clear(bool keptToo) {
  // Repeat the loop, because objects may create others when they are destroyed. For example, an
  // object that returns to its pool creates the pool if there is none.
  for (int round = 0; round < 10; ++round) {
    bool any = false;
    for (SceneObject* root : std::vector(roots)) {
      if (root->kept && !keptToo) continue;
      root->Destroy();
      any = true;
    }
    // This is the only exit that raises Cleared. After ten rounds that each found something to
    // destroy, Clear logs an error and returns without raising it.
    if (!any) return Cleared();
    RemoveDestroyed();
  }
  LogError("objects keep creating other objects while the scene is being cleared");
}

SceneObject* Scene::Find(std::string_view path) const {
  // For "Menu/Button/Label", end is 4: the root must be named "Menu", and its own Find gets
  // "Button/Label". Without a slash, end is npos and the whole path is the root's name.
  auto end = path.find('/');
  for (SceneObject* root : roots) {
    if (root->name != path.substr(0, end)) continue;
    SceneObject* found = end == path.npos ? root : root->Find(path.substr(end + 1));
    if (found && found->active) return found;
  }
  return nullptr;
}

void Scene::ReportException(const Component& component, const char* callback) {
  LogException(PlainName(typeid(component)) + " of \"" + component.Object().name + "\", " +
               callback);
}

void Scene::Refresh(const std::vector<Ref<Component>>& changed) {
  std::vector<Ref<Component>> waking;
  for (const auto& component : changed) {
    if (!component->awake && component->object->active) waking.push_back(component);
  }
  // The sort is stable, so components with equal WakeOrder keep the order of "changed", in which
  // UpdateActive puts parents before their children.
  std::stable_sort(waking.begin(), waking.end(),
                   [](const auto& a, const auto& b) { return a->WakeOrder() < b->WakeOrder(); });
  // Each callback may change the state of any object, so check every component again.
  for (const auto& component : waking) {
    if (component->awake || !component->object->active) continue;
    // Set before the call, so that a callback that leads back here doesn't wake the component
    // twice. If Awake throws, the component still counts as awake and isn't tried again.
    component->awake = true;
    Guard(*component, "Awake", [&] { component->Awake(); });
  }
  // Enabling waits until the loop above is done, so OnEnable can use components that woke in the
  // same change. A callback may have switched some of them already; Enable and Disable then return
  // early.
  for (const auto& component : changed) {
    bool active = component->object->active;
    if (active && component->awake && component->enabled) Enable(*component);
    if (!active) {
      Disable(*component);
      component->StopAllRoutines();
    }
  }
}

void Scene::Enable(Component& component) {
  if (component.on) return;
  component.on = true;
  // A component that is switched off and on again before its Start is queued twice. RunStarts
  // skips the second entry, because "started" is set by then.
  if (!component.started) starting.push_back(&component);
  auto list = [&component](std::vector<Component*>& all, std::uint8_t callback) {
    // A disabled component stays in its lists until Sweep. If it is enabled again before that, its
    // listed bit keeps it from being added, and called, twice.
    if (!(component.wanted & callback) || component.listed & callback) return;
    all.push_back(&component);
    component.listed |= callback;
  };
  list(updating, Component::Updating);
  list(lateUpdating, Component::LateUpdating);
  list(stepping, Component::Stepping);
  Guard(component, "OnEnable", [&] { component.OnEnable(); });
}

void Scene::Disable(Component& component) {
  if (!component.on) return;
  component.on = false;
  listsDirty = true;
  Guard(component, "OnDisable", [&] { component.OnDisable(); });
}

void Scene::RunStarts() {
  // A Start may enable further components, which are added to this vector. The size is read anew
  // each time, so they get their Start in the same pass.
  for (std::size_t i = 0; i < starting.size(); ++i) {
    Component* component = starting[i].Get();
    if (!component || component->started || !component->on) continue;
    component->started = true;
    Guard(*component, "Start", [&] { component->Start(); });
  }
  starting.clear();
}

template <class Call>
void Scene::Run(std::vector<Component*>& list, Component::Callback callback, const char* name,
                Call call) {
  RunStarts();
  // Components that are enabled during this loop are called next time, after their Start.
  for (std::size_t i = 0, count = list.size(); i < count; ++i) {
    Component* component = list[i];
    if (!component || !component->on || !component->started || !(component->wanted & callback)) {
      continue;
    }
    Guard(*component, name, [&] { call(*component); });
  }
}

void Scene::RunFixedSteps() {
  Run(stepping, Component::Stepping, "FixedStep", [](Component& c) { c.FixedStep(); });
}
void Scene::RunUpdates() {
  Run(updating, Component::Updating, "Update", [](Component& c) { c.Update(); });
}
void Scene::RunLateUpdates() {
  Run(lateUpdating, Component::LateUpdating, "LateUpdate", [](Component& c) { c.LateUpdate(); });
}

void Scene::TellFocus(bool focused) {
  // Held as Refs, because a callback may destroy components that come later in the loop.
  std::vector<Ref<Component>> all;
  for (Component* component : FindAll<Component>()) all.push_back(component);
  for (const auto& component : all) {
    if (component && component->on) {
      Guard(*component, "OnFocus", [&] { component->OnFocus(focused); });
    }
  }
}

template <class Call>
void Scene::Tell(SceneObject& object, const char* name, Call call) {
  // Go by index, because a callback may add a component, which can reallocate the vector.
  for (std::size_t i = 0; i < object.components.size(); ++i) {
    Component& component = *object.components[i];
    if (component.awake) Guard(component, name, [&] { call(component); });
  }
}

void Scene::TellVisibility(SceneObject& object, bool visible) {
  Tell(object, "visibility",
       [visible](Component& c) { visible ? c.OnVisible() : c.OnInvisible(); });
}

void Scene::TellTrigger(SceneObject& object, Collider& other, bool begins) {
  Tell(object, "trigger",
       [&](Component& c) { begins ? c.OnTriggerEnter(other) : c.OnTriggerExit(other); });
}

void Scene::TellContact(SceneObject& object, const Contact& contact, bool begins) {
  Tell(object, "contact",
       [&](Component& c) { begins ? c.OnContactBegin(contact) : c.OnContactEnd(contact); });
}

// Drops null entries and components that are off or no longer want the callback. Clearing the
// listed bit lets Enable add such a component again later.
void Scene::Sweep(std::vector<Component*>& list, Component::Callback callback) {
  std::erase_if(list, [callback](Component* component) {
    if (!component) return true;
    if (component->on && component->wanted & callback) return false;
    component->listed &= static_cast<std::uint8_t>(~callback);
    return true;
  });
}

void Scene::RemoveDestroyed() {
  // An object whose time has come is queued here and removed by the loop below, in the same call.
  std::erase_if(endingLater, [now = world.clock.Time()](const LaterEnd& ending) {
    if (ending.object && ending.time > now) return false;
    if (ending.object) ending.object->Destroy();
    return true;
  });
  // Callbacks may destroy more objects, so take each list away before walking it, and repeat until
  // both stay empty. A Ref is no longer live here if its object was removed together with a parent
  // earlier.
  while (!endingObjects.empty() || !endingComponents.empty()) {
    for (const auto& object : std::exchange(endingObjects, {})) {
      if (object) Remove(*object);
    }
    for (const auto& component : std::exchange(endingComponents, {})) {
      if (!component) continue;
      Disable(*component);
      component->StopAllRoutines();
      Remove({component.Get()});
      // This deletes the component. Remove must come first, or the lists would keep a pointer to
      // it.
      std::erase_if(component->object->components,
                    [&component](const auto& own) { return component == own.get(); });
    }
  }
  if (!listsDirty) return;
  Sweep(updating, Component::Updating);
  Sweep(lateUpdating, Component::LateUpdating);
  Sweep(stepping, Component::Stepping);
  listsDirty = false;
}

// Calls OnDestroy of the components and takes them out of the scene's lists. Deletes nothing.
void Scene::Remove(const std::vector<Component*>& components) {
  for (Component* component : components) {
    if (component->awake) Guard(*component, "OnDestroy", [&] { component->OnDestroy(); });
  }
  bool anyListed = false;
  for (Component* component : components) {
    component->on = false;
    // Zero marks the component for the replacement below, which looks for list entries that want
    // nothing.
    component->wanted = 0;
    anyListed = anyListed || component->listed != 0;
  }
  if (!anyListed) return;
  // Run may be looping over these lists. So only set the entries to null; Sweep removes them at the
  // end of the frame.
  for (auto* list : {&updating, &lateUpdating, &stepping}) {
    std::ranges::replace_if(
        *list, [](auto* each) { return each && each->wanted == 0; }, nullptr);
  }
  listsDirty = true;
}

void Scene::Remove(SceneObject& object) {
  // From here on, SetActive does nothing. A listener that switched the object on again would leave
  // deleted components in the lists of the engine's systems.
  object.ending = true;
  object.activeSelf = false;
  // Only this object is marked as ending so far, so a child can still move to another parent in
  // its OnDisable. The descendants that remain are collected and marked afterwards.
  object.UpdateActive();
  std::vector<SceneObject*> ending{&object};
  // The vector grows while it is walked and holds parents before their children. Deleting in
  // reverse at the end therefore destroys children first.
  for (std::size_t i = 0; i < ending.size(); ++i) {
    ending[i]->ending = true;
    ending.insert(ending.end(), ending[i]->children.begin(), ending[i]->children.end());
  }
  Remove(object.GetAllInChildren<Component>(true));
  for (SceneObject* each : ending) each->Destroyed();
  // Listeners may have added children meanwhile. Remove these, too, or they would keep a pointer to
  // their deleted parent.
  for (SceneObject* each : ending) {
    for (;;) {
      // Search from the start each time, because the nested Remove takes the child out of this
      // list.
      auto late = std::ranges::find(each->children, false, &SceneObject::ending);
      if (late == each->children.end()) break;
      Remove(**late);
    }
  }
  std::erase(object.Siblings(), &object);
  // End all references before the first destructor runs. Otherwise a destructor could use an object
  // that is half destroyed.
  for (SceneObject* each : ending) {
    for (const auto& component : each->components) component->EndTracking();
    each->EndTracking();
  }
  for (auto each = ending.rbegin(); each != ending.rend(); ++each) delete *each;
}

}  // namespace engine
