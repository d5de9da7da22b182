#include "game/ui/widgets/hasty_presses.h"

#include <algorithm>
#include <limits>

#include "engine/input/input.h"
#include "engine/loop/time.h"
#include "engine/objects/scene_object.h"
#include "engine/ui/interface.h"
#include "game/ui/widgets/choosing_input.h"
#include "game/ui/widgets/ignores_haste.h"
#include "game/ui/widgets/things_to_press.h"

namespace Vantor::UI {

HastyPresses::HastyPresses() {
  ChoosingInput::Instance().Pressed.Add(this, [this] { keys_.Add(); });
  ui->Pressed.Add(this, &HastyPresses::AddTap);
}

const std::string& HastyPresses::Name() const {
  static const std::string name = "HastyPresses";
  return name;
}

// ---- which presses count ----

namespace {

struct Waits {  // seconds from the moment a button has come until a press on it counts
  float Usually, WithoutPause;
};

}  // namespace

static Waits WaitsFor(const SceneObject* button, const ScreenToPress& on) {
  constexpr float Read = 0.4f, ReadFinal = 0.7f, ReadInHaste = 3, Never = std::numeric_limits<float>::infinity();
  constexpr float SoonOver = 4;  // for "Up again?", which lasts eight seconds
  const auto* const marked = button ? button->Find<IgnoresHaste>() : nullptr;
  if (button && IsFinal(*button)) {
    if (on.LateForRunner > 0) return {std::max(ReadFinal, on.LateForRunner), SoonOver};
    return {ReadFinal, ReadInHaste};
  }
  if (button && IsGolden(*button))
    return {Read, marked ? marked->CountsInHasteAfter() : IgnoresHaste::UsuallyCountsInHasteAfter};
  const bool countsInHaste = button && (ChoosingInput::Instance().AreUsed() || on.LateForRunner > 0);
  return {std::max(Read, on.LateForRunner), countsInHaste ? ReadInHaste : Never};
}

// A press just after its button has come was meant for what stood there before, and so are the presses that follow it
// without a pause of 0.6 s. A press on a button that cannot be undone starts the time of all such buttons on the page
// anew. If such a button came while the player was pressing, it asks for a pause of 0.9 s: what costs something must
// not be bought by steady taps through the pages before. An offer to get up, which soon ends, does not. Presses without
// a pause count after some seconds, too: by then the player sees what he presses.
bool HastyPresses::Counts(const SceneObject* button, const ScreenToPress& on) const {
  constexpr double Unnoticed = 0.4;  // seconds; a press so soon may still be meant for what was there before
  constexpr double JustFramed = 0.15;  // seconds; a press so soon may still be meant for what was framed before
  constexpr double KeysMayGoOn = 2;  // seconds; the frame shows which button Enter presses
  if (!on.CameAt) return false;
  const bool isFinal = button && IsFinal(*button);
  const auto* const marked = button ? button->Find<IgnoresHaste>() : nullptr;
  if (marked && marked->RestsFor() > 0) return false;
  const double appeared = std::max(*on.CameAt, marked ? marked->AppearedAt() : 0);
  const double came = isFinal ? std::max(appeared, on.FinalPressAt) : appeared;
  const double now = Time::Real(), age = now - came;
  const Waits waits = WaitsFor(button, on);
  const Presses& presses = OfLastDevice();
  if (age < waits.Usually) return false;
  if (isFinal && on.Chosen == button && now - on.ChosenAt < JustFramed) return false;
  const double mayGoOn = input->LastDeviceIsPointer() ? waits.WithoutPause : KeysMayGoOn;
  const bool needsPause = isFinal && on.LateForRunner == 0 && age < mayGoOn;
  if (needsPause && presses.Steady.GoesOnSince(appeared + Unnoticed)) return false;
  return age >= waits.WithoutPause || !presses.Quick.GoesOnSince(came + Unnoticed);
}

bool HastyPresses::EnterCounts(const SceneObject* button, const ScreenToPress& on) const {
  const bool mayBeJump = on.LateForRunner > 0 && ChoosingInput::Instance().PressOrJumpTriggered();
  return !(mayBeJump && SteeringIsForRunner(on)) && Counts(button, on);
}

// Most taps are meant for what they touch.
bool HastyPresses::TapCounts(const SceneObject& touched, const ScreenToPress& on) const {
  const auto* const marked = touched.Find<IgnoresHaste>();
  const bool mayBeHasty = (marked && marked->Enabled() && (tappedSamePlace_ || !marked->TapsElsewhereCount())) ||
                          (on.LateForRunner > 0 && !Fills(touched, on.Screen));
  return !mayBeHasty || Counts(&touched, on);
}

bool HastyPresses::SteeringIsForRunner(const ScreenToPress& on) {
  constexpr double Longest = 2;  // seconds; later, also a player who presses on and on means this screen
  if (!on.CameAt) return true;
  const double now = Time::Real(), end = *on.CameAt + on.LateForRunner;
  return now < end || (now < end + Longest && ChoosingInput::Instance().SteeringGoesOnSince(end));
}

// ---- presses without a pause ----

void HastyPresses::AddTap(Vec2 place) {
  constexpr float Near = 0.08f;  // share of the screen's longer side; a tap farther away is meant for another button
  if (place.x < 0) return;  // no finger: ChoosingFrame raises the event for keys, too
  const Vec2 screen = ui->ScreenSize();
  tappedSamePlace_ = glm::distance(place, lastTap_) <= Near * std::max(screen.x, screen.y);
  if (!tappedSamePlace_) taps_ = {};
  lastTap_ = place;
  taps_.Add();
}

const HastyPresses::Presses& HastyPresses::OfLastDevice() const { return input->LastDeviceIsPointer() ? taps_ : keys_; }

bool HastyPresses::AnySince(double time) const { return std::max(keys_.Quick.LastAt, taps_.Quick.LastAt) > time; }

}  // namespace Vantor::UI
