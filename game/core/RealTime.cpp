/*
 * Gets the time once from a service and then carries it on without asking again. Initialize starts
 * the routine Ask, which repeats its request until ReadAnswer accepts an answer. From then on
 * Update adds up the time of the frames, and CurrentTime combines the answer, that sum and the
 * seconds slept since.
 */
#include "game/core/RealTime.h"

#include "engine/content/Describe.h"
#include "engine/device/DateTime.h"
#include "engine/device/Http.h"
#include "engine/device/KeyValueStore.h"
#include "engine/object/Log.h"
#include "engine/object/SceneObject.h"
#include "engine/time/Routines.h"
#include "engine/time/World.h"
#include "game/core/SaveSystem.h"

namespace game {

ENGINE_CLASS(RealTime);

namespace {

// The part of the time service's answer that the game uses.
struct DateData {
  std::string dateTime;
  static void Describe(engine::Description<DateData>& description) {
    description.Field("dateTime", &DateData::dateTime);
  }
};

std::optional<std::int64_t> ReadAnswer(const std::string& text) {
  DateData data;
  if (!engine::FromJson(text, data)) return std::nullopt;
  auto time = engine::DateTime::Parse(data.dateTime);
  if (!time) return std::nullopt;
  // Whole seconds: the integer division drops the rest.
  return time->Ticks() / engine::DateTime::ticksPerSecond;
}

}  // namespace

void RealTime::Describe(engine::Description<RealTime>& description) {
  description.Field("address", &RealTime::address);
}

std::optional<std::int64_t> RealTime::CurrentTime() {
  const RealTime* time = Instance();
  if (!time || !time->netRequestedTime) return std::nullopt;
  // With an answer of 1000, 12.7 seconds counted, and SecondsSlept at 340 now and 40 when the
  // answer came, this is 1000 + 12 + 340 - 40 = 1312.
  return *time->netRequestedTime + static_cast<std::int64_t>(time->countedTime) +
         engine::SecondsSlept() - time->sleptBefore;
}

void RealTime::Initialize() {
  BecomeInstance();
  Object().Scene().KeepForever(Object());
  netRequestedTime.reset();
  countedTime = 0;
  // The field is the default here. If the address is still empty, Ask doesn't start and
  // CurrentTime stays empty.
  address = SaveSystem::Settings().GetString("TimeAddress", address);
  if (!address.empty()) StartRoutine(Ask());
}

engine::Routine RealTime::Ask() {
  while (!netRequestedTime) {
    if (engine::Http::HasNetwork()) {
      engine::Task<engine::HttpAnswer> request = World().Get<engine::Http>().Get(address);
      co_yield request;
      const engine::HttpAnswer& answer = request.Result();
      // Other pages can answer as well, such as the login page of a hotel's network. ReadAnswer
      // returns nothing for them.
      if (answer.ok) netRequestedTime = ReadAnswer(answer.body);
    }
    // Checked again so that a good answer isn't followed by a pause. No network, a failed request
    // and an unreadable answer all wait here.
    if (!netRequestedTime) co_yield engine::RealSeconds{pause};
  }
  // Both are set before the event is raised, so a listener can already call CurrentTime.
  countedTime = 0;
  sleptBefore = engine::SecondsSlept();
  TimeReceived(*netRequestedTime);
  // Listeners added later aren't called for this answer, so they have to look at CurrentTime
  // first.
  TimeReceived.Clear();
}

void RealTime::Update() {
  if (netRequestedTime) countedTime += Time().RealDelta();
}

}  // namespace game
