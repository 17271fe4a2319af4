/*
 * Plays short sprite clips on one figure and checks which sprite it shows after a given stretch of
 * time. The fixture builds the clips and a ClipSet; a test hands them to a ClipPlayer or, together
 * with an AnimatorController, to an Animator, runs the world and compares sprite keys and the
 * listener's log. Most controllers are written as JSON into the test folder and loaded through
 * Assets, so reading them is tested too. Steps within a test build on each other, since time,
 * parameters and the shown sprite carry over from one check to the next.
 */
#include "engine/content/Template.h"
#include "engine/graphics/animation/Animator.h"
#include "engine/graphics/animation/ClipPlayer.h"
#include "engine/graphics/animation/Clips.h"
#include "tests/engine/graphics/PictureTest.h"

namespace engine {
namespace {

// Gathers events and clip ends in one string, so that a single comparison checks names, order and
// number.
class Listener : public Component {
 public:
  std::string log;
  void Hear(const std::string& name) { log += name + " "; }
  void HearEnd() { log += "end "; }
};

}  // namespace

// Provides four clips of three frames, 0.1 s per frame. The sprite keys are the clip name and the
// frame number, such as "walk1", so a key tells both the clip and its position. "stand" and "walk"
// loop, "hit" and "die" stop after 0.3 s.
class AnimationTest : public PictureTest {
 protected:
  AnimationTest() {
    for (const char* name : {"stand", "walk", "hit", "die"}) {
      auto clip = std::make_unique<SpriteClip>();
      clip->key = std::string("figure/wolf/") + name;
      // The literals are wrapped in std::string to compare the text. Two plain char pointers would
      // be compared by address.
      clip->loop = name != std::string("hit") && name != std::string("die");
      for (int i = 0; i < 3; ++i) {
        sprites.push_back(std::make_unique<Sprite>());
        sprites.back()->key = name + std::to_string(i);
        clip->frames.push_back({sprites.back().get(), 0.1f});
      }
      // The set keeps a bare pointer, while `clips` owns the object. Moving the unique_ptr in the
      // next line leaves the clip at its address.
      set.clips[name] = clip.get();
      clips.push_back(std::move(clip));
    }
  }
  std::string Shown() { return figure.Sprite() ? figure.Sprite()->key : "none"; }
  // Time adds up over calls: After(0.12) followed by After(0.1) looks at the clip at about 0.22 s.
  std::string After(double seconds) {
    world.Run(seconds);
    return Shown();
  }

  std::vector<std::unique_ptr<Sprite>> sprites;
  std::vector<std::unique_ptr<SpriteClip>> clips;
  ClipSet set;
  SpriteRenderer& figure = world.Make<SpriteRenderer>("figure");
  Listener& listener = figure.Object().Add<Listener>();
};

TEST_F(AnimationTest, ClipsPlayRaiseEventsAndEnd) {
  SpriteClip& walk = *set.clips["walk"];
  // An event is bound to the index of a frame. The one at frame 0 is raised when the clip starts
  // and again whenever it wraps around.
  walk.events = {{0, "left"}, {2, "right"}};
  auto& player = figure.Object().Add<ClipPlayer>();
  player.EventReached.Add(&listener, &Listener::Hear);
  player.Ended.Add(&listener, &Listener::HearEnd);
  player.Play(&walk);
  EXPECT_EQ(Shown(), "walk0");
  EXPECT_EQ(After(0.12), "walk1");
  EXPECT_EQ(After(0.1), "walk2");
  EXPECT_EQ(After(0.1), "walk0");
  // About 0.32 s have passed, so the loop has begun anew and "left" is heard twice. A looping clip
  // raises no end.
  EXPECT_EQ(listener.log, "left right left ");
  // A long frame can pass several events of a clip. Each of them must be raised once.
  world.Frame(0.2);
  // From 0.02 s in the second round, 0.2 s lead past the whole of walk1 into walk2, where "right"
  // is due.
  EXPECT_EQ(listener.log, "left right left right ");
  listener.log.clear();

  SpriteClip& hit = *set.clips["hit"];
  hit.events = {{1, "strike"}};
  // At double speed a frame of 0.1 s is over after 0.05 s.
  player.speed = 2;
  player.Play(&hit);
  world.Run(0.1);
  world.clock.SetScale(0);
  EXPECT_EQ(After(1), "hit1") << "the game is paused";
  // The scale of the game clock is still 0, so progress from here on shows that the player follows
  // real time. That suits animations that must go on during a pause.
  player.clock = AnimationClock::Real;
  EXPECT_EQ(After(1), "hit2");
  // Though the player ran on for long after the last frame, the end is reported a single time.
  EXPECT_EQ(listener.log, "strike end ");
  player.vanishesAtEnd = true;
  player.Play(&hit);
  EXPECT_EQ(After(1), "none");
}

// When a listener throws an exception, the exception is logged and the game goes on.
TEST_F(AnimationTest, ListenersMayThrow) {
  // Counts before it throws, so the count stays right although the exception leaves the method.
  struct Thrower : Tracked {
    int times = 0;
    void Throw() {
      ++times;
      throw std::logic_error("thrown by a listener");
    }
  } thrower;
  SpriteClip& hit = *set.clips["hit"];
  hit.events = {{1, "strike"}};
  auto& player = figure.Object().Add<ClipPlayer>();
  player.EventReached.Add(&thrower, &Thrower::Throw);
  player.Ended.Add(&thrower, &Thrower::Throw);
  player.Play(&hit);
  EXPECT_NO_THROW(world.Run(1));
  // Without the player, whatever is thrown from here on comes from the animator.
  player.Destroy();

  Write("fighter", R"({"$class": "AnimatorController",
    "layers": [{"start": "Hit", "states": {"Hit": {"play": "hit"}}}]})");
  auto controller = world.Add<Assets>(std::vector{folder}).Get<AnimatorController>("fighter");
  auto& animator = figure.Object().Add<Animator>([&](Animator& each) {
    each.SetController(controller);
    each.SetClips(&set);
  });
  animator.EventReached.Add(&thrower, &Thrower::Throw);
  EXPECT_NO_THROW(world.Run(1));
  // The player raised "strike" and the end, the animator raised "strike". The clip does not loop,
  // so a second of running adds no more.
  EXPECT_EQ(thrower.times, 3);
}

TEST_F(AnimationTest, ControllersMoveFromStateToState) {
  // "Fall" names a clip that the set lacks, which is needed for a check further down. "Ground"
  // starts as true, so the condition "not Ground" fails until the test clears it.
  Write("walker", R"({"$class": "AnimatorController",
    "bools": {"IsWalking": false, "Ground": true}, "floats": {"MoveSpeed": 1, "VelocityY": 0},
    "triggers": ["Hit", "Death"],
    "layers": [{"start": "Stand", "states": {
      "Stand": {"play": "stand", "next": [{"to": "Walk", "when": ["IsWalking"]}]},
      "Walk": {"play": "walk", "speedBy": "MoveSpeed",
               "next": [{"to": "Stand", "when": ["not IsWalking"]},
                        {"to": "Fall", "when": ["not Ground", "VelocityY < -10"]}]},
      "Fall": {"play": "fall", "next": [{"to": "Stand", "when": ["Ground"]}]},
      "Hit": {"play": "hit", "next": [{"to": "Stand", "atEnd": true}]},
      "Dead": {"play": "die", "curves": [{"on": "Shadow", "value": "Alpha",
                                          "keys": [[0, 1], [0.2, 0]]}]}},
     "fromAny": [{"to": "Dead", "when": ["Death"]}, {"to": "Hit", "when": ["Hit"]}]}]})");
  EXPECT_EQ(Errors(), "");
  auto controller = world.Add<Assets>(std::vector{folder}).Get<AnimatorController>("walker");
  // The child's name must match the "on" of the curve in the state "Dead", which is how the curve
  // finds its target.
  auto& shadow = world.scene.Create("Shadow", &figure.Object()).Add<SpriteRenderer>();
  // The object is inactive while the animator is added, so the value of MoveSpeed below can come
  // only from the controller's defaults, not from a first update.
  figure.Object().SetActive(false);
  auto& animator = figure.Object().Add<Animator>();
  animator.SetController(controller);
  animator.SetClips(&set);
  EXPECT_EQ(animator.Get("MoveSpeed"), 1) << "before it has ever run";
  figure.Object().SetActive(true);
  EXPECT_EQ(Shown(), "stand0");
  animator.SetBool("IsWalking", true);
  EXPECT_EQ(After(0.02), "walk0");
  animator.SetFloat("MoveSpeed", 2);
  // MoveSpeed scales the clip by way of "speedBy": 0.06 s at speed 2 are 0.12 s of the clip,
  // enough to leave walk0.
  EXPECT_EQ(After(0.06), "walk1");
  // Speed 0 freezes the clip. It stays 0 for the rest of the test, which is why "Walk" shows walk0
  // at every later check.
  animator.SetFloat("MoveSpeed", 0);
  EXPECT_EQ(After(1), "walk1");

  // A transition that uses a trigger also resets the trigger. At the end of the hit, the animator
  // passes through the state "Stand" to "Walk" without showing "Stand" for a frame.
  animator.SetTrigger("Hit");
  EXPECT_EQ(After(0.02), "hit0");
  EXPECT_EQ(animator.Get("Hit"), 0);
  EXPECT_EQ(After(0.24), "hit2");
  // The hit is over after 0.3 s, and about 0.36 s have passed. IsWalking is still true, so "Stand"
  // is left at once.
  EXPECT_EQ(After(0.1), "walk0");
  animator.SetTrigger("Hit");
  // The trigger is withdrawn before a frame has run, so no transition gets to see it.
  animator.ResetTrigger("Hit");
  EXPECT_EQ(After(0.02), "walk0");

  // If the ClipSet has no clip for a state, the figure keeps its present sprite.
  animator.SetBool("Ground", false);
  animator.SetFloat("VelocityY", -50);
  EXPECT_EQ(After(0.1), "walk0");
  // The sprite cannot prove the change of state, because a frozen "Walk" would show walk0 as well.
  EXPECT_TRUE(animator.IsIn("Fall"));

  animator.SetTrigger("Death");
  After(0.12);
  // The curve falls from 1 at 0 s to 0 at 0.2 s. An alpha of 0.5 therefore means 0.1 s in the
  // state, slightly less than the time since the trigger was set.
  EXPECT_NEAR(shadow.color.a, 0.5f, 0.01f);
  EXPECT_EQ(After(5), "die2");

  // Unknown names must neither throw nor disturb the other parameters.
  animator.SetBool("NoSuch", true);
  animator.SetFloat("Ground", 1);  // has no effect, since Ground is a bool
  animator.Play("NoSuchState");
  EXPECT_EQ(animator.Get("Ground"), 0);
  // The controller lists "Hit" first, but the names come back in alphabetical order.
  EXPECT_THAT(animator.Parameters(AnimatorParameter::Trigger),
              ::testing::ElementsAre("Death", "Hit"));
}

// Delay stretches the part of a clip before an event, so that the event comes at the wanted time.
// Here "blow" is due at 0.1 s and is put off to 0.5 s.
TEST_F(AnimationTest, ClipsWaitForADelayedEvent) {
  Write("fighter", R"({"$class": "AnimatorController", "triggers": ["Hit"],
    "layers": [{"start": "Stand", "states": {
      "Stand": {"play": "stand"}, "Hit": {"play": "hit", "next": [{"to": "Stand", "atEnd": true}]}},
     "fromAny": [{"to": "Hit", "when": ["Hit"]}]}]})");
  set.clips["hit"]->events = {{1, "blow"}};
  auto controller = world.Add<Assets>(std::vector{folder}).Get<AnimatorController>("fighter");
  auto& animator = figure.Object().Add<Animator>([&](Animator& each) {
    each.SetController(controller);
    each.SetClips(&set);
  });
  animator.EventReached.Add(&listener, &Listener::Hear);
  animator.SetTrigger("Hit");
  animator.Delay("blow", 0.5f);
  EXPECT_EQ(After(0.46), "hit0") << "without the delay it would last 0.1 s";
  EXPECT_EQ(listener.log, "");
  EXPECT_EQ(After(0.08), "hit1");
  EXPECT_EQ(listener.log, "blow ");
  // The event came at 0.5 s and 0.64 s have passed. Had the clip kept its slow pace, hit1 would
  // still be shown.
  EXPECT_EQ(After(0.1), "hit2") << "after the event, the clip has its normal speed";
  // Without Delay, the event comes 0.1 s after the start of the clip. A shorter delay than that
  // changes nothing.
  animator.SetTrigger("Hit");
  animator.Delay("blow", 0.04f);
  // With the event moved forward to 0.04 s, hit1 would be visible by now.
  EXPECT_EQ(After(0.08), "hit0");
  EXPECT_EQ(After(0.06), "hit1");
}

TEST_F(AnimationTest, ADisabledAnimatorPausesAndAReactivatedOneRestarts) {
  AnimatorController controller;
  controller.triggers = {"Go"};
  // This reference into the vector holds only as long as no further layer is added.
  auto& layer = controller.layers.emplace_back();
  layer.start = "Stand";
  layer.states["Stand"].play = "stand";
  layer.states["Walk"].play = "walk";
  auto& animator = figure.Object().Add<Animator>();
  animator.SetClips(&set);
  animator.SetController(&controller);
  // The second argument starts the clip part of the way in, so walk1 is shown without running a
  // frame.
  animator.Play("Walk", 0.4f);
  EXPECT_EQ(Shown(), "walk1");
  animator.SetEnabled(false);
  EXPECT_EQ(After(1), "walk1");
  animator.SetEnabled(true);
  // The clip goes on from where it stopped. Neither the second spent disabled nor a restart shows
  // up in it.
  EXPECT_EQ(After(0.1), "walk2");
  // No transition uses "Go", so nothing but the restart can reset it.
  animator.SetTrigger("Go");
  figure.Object().SetActive(false);
  figure.Object().SetActive(true);
  EXPECT_EQ(Shown(), "stand0");
  EXPECT_EQ(animator.Get("Go"), 0);
}

TEST_F(AnimationTest, ControllersAreChecked) {
  // Every layer has one mistake, and the complaint is a piece of the message that it must cause.
  // The messages have to name the culprit, so that an author can find it in the file.
  struct {
    const char* layer;
    const char* complaint;
  } cases[] = {
      {R"({"start": "B", "states": {"A": {}}})", "no state \"B\" to start with"},
      {R"({"start": "A", "states": {"A": {"next": [{"to": "B"}]}}})", "no state \"B\" to go to"},
      {R"({"start": "A", "states": {"A": {"next": [{"to": "A", "when": ["Up"]}]}}})", "\"Up\""},
      {R"({"start": "A", "states": {"A": {"next": [{"to": "A", "when": ["not Go"]}]}}})", "\"Go\""},
      {R"({"start": "A", "states": {"A": {"next": [{"to": "A", "when": ["Speed is 3"]}]}}})",
       "when[0]: expected a condition"},
      {R"({"start": "A", "states": {"A": {"speedBy": "Pace"}}})", "\"Pace\""},
  };
  for (const auto& each : cases) {
    // The same file is overwritten for each case. "Go" and "Speed" are declared, so "not Go" is
    // refused because a trigger cannot be negated, whereas "Up" and "Pace" are refused as unknown.
    Write("it", std::string(R"({"$class": "AnimatorController", "triggers": ["Go"],
                                "floats": {"Speed": 1}, "layers": [)") +
                    each.layer + "]}");
    EXPECT_THAT(Errors(), ::testing::HasSubstr(each.complaint)) << each.layer;
  }
}

// Reads clips from a file like those that the bake tool writes. The key "figure/wolf/walk" gives
// one clip, the key "figure/wolf" gives the set of all clips of the wolf.
TEST_F(AnimationTest, BakedClipsAreFoundAloneAndTogether) {
  // Makes a sprite for any key on demand. A std::map never moves its elements, so the addresses
  // handed out can be compared later.
  struct Sprites : AssetSource {
    std::map<std::string, Sprite> all;
    Asset* Find(const std::string& key) override { return &all[key]; }
    std::shared_ptr<Resource> Acquire(Asset&) override { return nullptr; }
  };
  auto known = std::make_shared<Sprites>();
  Write("clips/wolves", R"({"clips": {
      "figure/wolf/walk": {"loop": true, "frames": [{"sprite": "w1", "seconds": 0.1},
                                                    {"sprite": "w2", "seconds": 0.2}],
                           "events": [{"frame": 1, "name": "Step"}]},
      "figure/wolf/die": {"frames": [{"sprite": "w1"}]}}})");
  Clips source(folder / "clips", known);
  auto* walk = dynamic_cast<SpriteClip*>(source.Find("figure/wolf/walk"));
  ASSERT_TRUE(walk);
  // The walk lasts 0.3 s and loops, so 0.45 s is the same as 0.15 s, which lies in the second
  // frame.
  EXPECT_TRUE(walk->SpriteAt(0.45) == &known->all["w2"]);
  auto* wolf = dynamic_cast<ClipSet*>(source.Find("figure/wolf"));
  ASSERT_TRUE(wolf);
  // The set refers to the very clip that was found alone, not to a copy.
  EXPECT_TRUE(wolf->Find("walk") == walk);
  EXPECT_FALSE(wolf->Find("fly"));
  EXPECT_EQ(source.Find("figure/bear"), nullptr);
}

}  // namespace engine
