#include "engine/system/notifications.h"

#include <algorithm>
#include <condition_variable>
#include <map>
#include <mutex>
#include <set>
#include <thread>
#include <vector>

#include "engine/data/json_text.h"
#include "engine/log/log.h"
#include "engine/loop/window_events.h"
#include "engine/storage/files.h"
#include "engine/storage/paths.h"
#include "engine/system/loaded_library.h"

namespace engine {

namespace {

struct NotifyNotification;
struct GMainContext;

// Loaded with the first notification that is due. The library's headers would need those of GLib, whose gboolean is an
// int.
struct NotifyLibrary {
  using Listener = void(NotifyNotification* note, char* action, void* self);
  const LoadedLibrary Library{"libnotify.so.4"};
  int (*const Begin)(const char* program) = Library.Find("notify_init");
  NotifyNotification* (*const Make)(const char* title, const char* text,
                                    const char* icon) = Library.Find("notify_notification_new");
  void (*const AddAction)(NotifyNotification* note, const char* action, const char* label, Listener* listener,
                          void* self, void (*free)(void*)) = Library.Find("notify_notification_add_action");
  int (*const Show)(NotifyNotification* note, void** error) = Library.Find("notify_notification_show");
  int (*const Close)(NotifyNotification* note, void** error) = Library.Find("notify_notification_close");
  void (*const Free)(void* object) = Library.Find("g_object_unref");
  GMainContext* (*const MakeContext)() = Library.Find("g_main_context_new");
  void (*const UseContext)(GMainContext* context) = Library.Find("g_main_context_push_thread_default");
  int (*const Listen)(GMainContext* context, int waits) = Library.Find("g_main_context_iteration");
};

// The connection to the desktop's notifications. Only one thread may use it.
class Desktop {
 public:
  Desktop() {
    if (!notify_.Library) return;
    context_ = notify_.MakeContext();  // the default context may belong to the window
    notify_.UseContext(context_);
    notify_.Begin("Vantor");
  }
  bool Show(const Notification& notification) {
    if (!notify_.Library) return false;
    NotifyNotification* const note =
        notify_.Make(notification.Title.c_str(), notification.Text.c_str(), "applications-games");
    notify_.AddAction(note, "default", notification.Title.c_str(), &Desktop::OnPressed, this, nullptr);
    if (!notify_.Show(note, nullptr)) {
      notify_.Free(note);
      return false;
    }
    shown_[note] = notification.Id;
    return true;
  }
  std::string TakePressed() {
    while (context_ && notify_.Listen(context_, false)) {
    }
    return std::exchange(pressed_, "");
  }
  void CloseAll() {
    for (const auto& [note, id] : shown_) {
      notify_.Close(note, nullptr);
      notify_.Free(note);
    }
    shown_.clear();
  }
  bool HasShown() const { return !shown_.empty(); }

 private:
  static void OnPressed(NotifyNotification* note, char*, void* self) {
    Desktop& desktop = *static_cast<Desktop*>(self);
    desktop.pressed_ = desktop.shown_[note];
  }

  const NotifyLibrary notify_;
  GMainContext* context_ = nullptr;
  // The notifications on the screen, with the ids that the game gave them.
  std::map<NotifyNotification*, std::string> shown_;
  std::string pressed_;
};

std::filesystem::path FileOfShown() { return DataFolder() / "delivered_notifications.json"; }
void Keep(const std::set<std::string>& shown) {
  try {
    if (shown.empty()) return DeleteFile(FileOfShown());
    WriteFileOften(FileOfShown(), ToJson(std::vector(shown.begin(), shown.end())));
  } catch (const FileError& error) {
    LogError(error.what());
  }
}

}  // namespace

struct Notifications::Plan {
  void Work();

  std::mutex Mutex;
  std::condition_variable Changed;
  std::vector<Notification> Waiting;
  std::set<std::string> Shown;
  std::string Pressed;
  std::function<bool(const Notification&)> Show;  // set before the thread starts; empty: use the desktop
  bool Clears = false, Ends = false;
};

void Notifications::Plan::Work() {
  // This clock also runs while the device sleeps, so that a notification missed meanwhile comes at once.
  using Clock = std::chrono::system_clock;
  const auto unixTime = [](DateTime when) {
    return Clock::time_point(
        std::chrono::duration_cast<Clock::duration>(std::chrono::duration<double>(when.UnixSeconds())));
  };
  std::unique_ptr<Desktop> desktop;
  std::unique_lock lock(Mutex);
  while (!Ends) {
    if (std::exchange(Clears, false) && desktop) {
      lock.unlock();
      desktop->CloseAll();
      lock.lock();
    }
    const auto next = std::ranges::min_element(Waiting, {}, &Notification::When);
    if (next != Waiting.end() && next->When <= DateTime::UtcNow()) {
      const Notification due = std::move(*next);
      Waiting.erase(next);
      lock.unlock();
      if (!Show && !desktop) desktop = std::make_unique<Desktop>();
      const bool shown = Show ? Show(due) : desktop->Show(due);
      lock.lock();
      if (shown && !Ends && Shown.insert(due.Id).second) Keep(Shown);
      continue;
    }
    if (desktop && desktop->HasShown()) {
      if (std::string pressed = desktop->TakePressed(); !pressed.empty()) {
        Pressed = std::move(pressed);
        ComeForward();
      }
      Changed.wait_for(lock, std::chrono::milliseconds(200));
    } else if (next != Waiting.end()) {
      Changed.wait_until(lock, unixTime(next->When));
    } else {
      Changed.wait(lock);
    }
  }
}

Notifications::Notifications() : plan_(std::make_shared<Plan>()) {
  try {
    ReadOrSetAside(FileOfShown(), [this](const std::string& text) {
      for (std::string& id : FromJson<std::vector<std::string>>(text)) plan_->Shown.insert(std::move(id));
    });
  } catch (const FileError& error) {
    LogError(error.what());
  }
}

Notifications::~Notifications() {
  {
    const std::lock_guard lock(plan_->Mutex);
    plan_->Ends = true;
  }
  plan_->Changed.notify_all();
  if (work_.valid()) work_.wait_for(std::chrono::milliseconds(300));
}

void Notifications::Schedule(Notification notification) {
  {
    const std::lock_guard lock(plan_->Mutex);
    plan_->Waiting.push_back(std::move(notification));
  }
  plan_->Changed.notify_all();
  if (work_.valid()) return;
  plan_->Show = Show;
  std::packaged_task<void()> work([plan = plan_] { plan->Work(); });
  work_ = work.get_future();
  std::thread(std::move(work)).detach();
}

void Notifications::CancelAll() {
  {
    const std::lock_guard lock(plan_->Mutex);
    plan_->Waiting.clear();
    if (!std::exchange(plan_->Shown, {}).empty()) Keep({});
    plan_->Clears = true;
  }
  plan_->Changed.notify_all();
}

bool Notifications::WasShown(const std::string& id) const {
  const std::lock_guard lock(plan_->Mutex);
  return plan_->Shown.contains(id);
}

std::string Notifications::Pressed() const {
  const std::lock_guard lock(plan_->Mutex);
  return plan_->Pressed;
}

}  // namespace engine
