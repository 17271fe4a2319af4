/*
 * Checks references that notice the end of their object, and events that call methods on such
 * objects. An event holds pairs of object and method, and the tests change that list from inside a
 * running call: listeners remove themselves, destroy others, raise the event again or destroy its
 * owner. What Listener records in "heard" shows who was called and in which order.
 */
#include "engine/object/Event.h"
#include "engine/object/Log.h"
#include "engine/object/Ref.h"

namespace engine {
namespace {

// The pointers must be set before the methods that use them are called: event for RemoveSelf and
// RaiseAgain, victim for Destroy.
struct Listener : Tracked {
  std::vector<int> heard;
  Event<int>* event = nullptr;
  std::unique_ptr<Listener>* victim = nullptr;

  void Hear(int value) { heard.push_back(value); }
  void HearNothing() { heard.push_back(-1); }
  void RemoveSelf(int value) {
    heard.push_back(value);
    event->Remove(this, &Listener::RemoveSelf);
  }
  void Destroy(int) { victim->reset(); }
  void RaiseAgain(int value) {
    // Raises the event from inside its own call until the value is 3, so the recursion ends.
    if (value < 3) (*event)(value + 1);
  }
};

}  // namespace

TEST(Ref, IsNoneLiveOrDestroyed) {
  Ref<Listener> none;
  auto object = std::make_unique<Listener>();
  Ref<Listener> ref = object.get();
  Ref<Listener> same = ref;
  EXPECT_TRUE(none.IsNone());
  EXPECT_TRUE(ref && ref.Get() == object.get());

  object = std::make_unique<Listener>();  // takes over the slot that the old object has freed
  Ref<Listener> next = object.get();
  // The new object in the same slot must not bring the old reference back to life. A destroyed
  // reference is false, but still differs from one that was never set.
  EXPECT_TRUE(ref.IsDestroyed() && !ref.IsNone() && !ref);
  EXPECT_EQ(ref.Get(), nullptr);
  EXPECT_TRUE(ref == same);
  EXPECT_FALSE(ref == next);
  EXPECT_FALSE(ref == nullptr);
}

TEST(Ref, SaysWhatIsMissingWhenItIsUsed) {
  auto what = [](const auto& ref) -> std::string {
    try {
      (void)*ref;
    } catch (const std::logic_error& error) {
      return error.what();
    }
    return "nothing";
  };
  Ref<Listener> ref;
  EXPECT_EQ(what(ref), "a reference to a Listener is used, but was never set");
  {
    // Lives only in this block, so that the reference outlives it.
    Listener listener;
    ref = &listener;
    EXPECT_EQ(what(ref), "nothing");
  }
  EXPECT_EQ(what(ref), "a reference to a Listener is used after the object was destroyed");
}

TEST(Ref, FollowsInterfacesAndNotCopies) {
  struct IThing {
    virtual ~IThing() = default;
  };
  struct Thing : Tracked, IThing {};
  auto thing = std::make_unique<Thing>();
  IThing* face = thing.get();
  // The interface itself isn't Tracked. The reference must find the tracked object behind it, and
  // equal a reference made from the class.
  Ref<IThing> ref = face;
  // A copy is an object of its own, so references to the original don't match it.
  Thing copy = *thing;
  EXPECT_TRUE(ref == Ref<Thing>(thing.get()));
  EXPECT_FALSE(ref == Ref<Thing>(&copy));
  thing.reset();
  EXPECT_TRUE(ref.IsDestroyed());
}

TEST(Event, CallsTheListenersThatItHadWhenItWasRaised) {
  Event<int> event;
  Listener first, second;
  first.event = &event;
  event.Add(&first, &Listener::RemoveSelf);
  event.Add(&second, &Listener::Hear);
  event.Add(&second, &Listener::HearNothing);
  event(1);
  event(2);
  // The first listener removes itself during the first call. The others are still called in that
  // round, and the second round leaves it out.
  EXPECT_EQ(first.heard, (std::vector{1}));
  EXPECT_EQ(second.heard, (std::vector{1, -1, 2, -1}));
}

TEST(Event, ForgetsListenersThatDie) {
  Event<int> event;
  Listener destroyer;
  auto victim = std::make_unique<Listener>();
  destroyer.victim = &victim;
  event.Add(&destroyer, &Listener::Destroy);
  event.Add(victim.get(), &Listener::Hear);
  // The destroyer hears the event first, and the victim no longer exists when its turn comes.
  event(1);
  EXPECT_FALSE(victim);
  for (int i = 0; i < 100; ++i) {
    Listener passing;
    // Each listener dies at the end of its pass without being removed. Raising the event
    // afterwards must skip all of them.
    event.Add(&passing, &Listener::Hear);
  }
  event(2);
}

TEST(Event, MayBeRaisedAndDestroyedFromInside) {
  struct Owner : Tracked {
    Event<int> event;
  };
  auto owner = std::make_unique<Owner>();
  struct Killer : Tracked {
    std::unique_ptr<Owner>* owner;
    void Kill(int) { owner->reset(); }
  } killer;
  killer.owner = &owner;
  Listener nested, last;
  nested.event = &owner->event;
  owner->event.Add(&nested, &Listener::RaiseAgain);
  owner->event.Add(&last, &Listener::Hear);
  owner->event(1);
  // The inner calls finish first: 1 raises 2, 2 raises 3, and "last" hears each value only after
  // "nested" has returned.
  EXPECT_EQ(last.heard, (std::vector{3, 2, 1}));

  owner->event.Remove(&nested, &Listener::RaiseAgain);
  // Taken before the call, because owner is null once Killer has run.
  Event<int>& event = owner->event;
  event.Add(&killer, &Killer::Kill);
  event.Add(&last, &Listener::Hear);
  event(4);
  // "last" is registered before and after the killer. The second 4 shows that the round is
  // completed even though the event was destroyed in the middle of it.
  EXPECT_EQ(last.heard, (std::vector{3, 2, 1, 4, 4}));
}

TEST(Event, LogsAnExceptionAndCallsTheOtherListeners) {
  struct Faulty : Tracked {
    std::string logged;
    void Fail(int) { throw std::logic_error("thrown by a listener"); }
    void FailToLog(LogKind, std::string_view message) {
      logged += message;
      throw std::logic_error("thrown while logging");
    }
  } faulty;
  Listener listener;
  Event<int> event;
  event.Add(&faulty, &Faulty::Fail);
  event.Add(&listener, &Listener::Hear);
  // The listener of the log throws as well, so an exception while reporting the first one mustn't
  // escape either.
  LogWritten.Add(&faulty, &Faulty::FailToLog);
  EXPECT_NO_THROW(event(1));
  EXPECT_EQ(faulty.logged, "a method of Faulty: thrown by a listener");
  EXPECT_EQ(listener.heard, std::vector{1});
}

TEST(Action, ComparesByObjectAndMethod) {
  Listener a, b;
  Action one(&a, &Listener::HearNothing);
  EXPECT_EQ(one, Action(&a, &Listener::HearNothing));
  EXPECT_NE(one, Action(&b, &Listener::HearNothing));
  EXPECT_FALSE(Action());
  // Equal content isn't enough: the copy is a different object, so its action differs.
  Listener copy = a;
  EXPECT_NE(one, Action(&copy, &Listener::HearNothing));
}

}  // namespace engine
