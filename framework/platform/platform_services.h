/*
 * Gives callers one interface for device features that may be missing. Code reaches a feature
 * through the global platformServices, whose struct owns one object per feature. These base
 * objects ignore the call, return a value that means "unknown", or report failure. Answers that
 * come later travel through Event fields, which a caller subscribes to before it makes the
 * request. Plist and system queries are static instead and cannot be replaced at run time.
 */
#pragma once
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/data/event.h"
#include "framework/files/cryptography.h"
#include "framework/json/json_value.h"
#include "framework/names.h"
#include "framework/platform/semantic_version.h"

namespace Ostrel::Nembra::Utilities {

// Services that some devices offer and this one does not. Here each call does nothing and returns a neutral value. A
// build for another device replaces them by derived classes.

struct BadgeCountManager {
  // The destructor is virtual because PlatformServices deletes derived objects through a pointer
  // to this base. The same holds for the other services.
  virtual ~BadgeCountManager() = default;
  virtual int GetBadgeCount() const { return 0; }
  virtual void SetBadgeCount(int /*count*/) {}
};

struct OSActivityViewManager {
  static constexpr float DefaultBackgroundAlpha = 0.35f;
  virtual ~OSActivityViewManager() = default;
  virtual void ShowActivityViewWithAlpha(const std::string& /*title*/, const std::string& /*message*/,
                                         float /*backgroundAlpha*/, bool /*animated*/, bool /*userCancelable*/) {}
  // Not virtual: it forwards to ShowActivityViewWithAlpha with 0.35 as the alpha, so a derived
  // class overrides that one method and both ways of calling reach it.
  void ShowActivityView(const std::string& title, const std::string& message, bool animated, bool userCancelable) {
    ShowActivityViewWithAlpha(title, message, DefaultBackgroundAlpha, animated, userCancelable);
  }
  virtual void HideActivityView(bool /*animated*/) {}
};

struct OSAlertManager {
  virtual ~OSAlertManager() = default;
  virtual void ShowAlert(const std::string& /*title*/, const std::string& /*message*/,
                         const std::vector<std::string>& /*buttons*/, bool /*cancelable*/) {}
  void DismissAlert(const std::string& message);  // `message` is the device's answer, such as "1<!--!>OK"

  // ShowAlert above raises none of these events, so code must not block until a button is pressed.
  Event<int, std::string> AlertButtonPressedEvent;  // index and text of the button
  Event<std::string> AlertButton0PressedEvent, AlertButton1PressedEvent, AlertButton2PressedEvent;
};

struct OSPickerManager {
  virtual ~OSPickerManager() = default;
  virtual void ShowPicker(const std::vector<std::string>& /*options*/, int /*selected*/, bool /*cancelable*/) {}
  // Raises the event at once, on the caller's stack, so listeners have run when it returns.
  void DismissPicker(const std::string& message) { PickerDismissedEvent(message); }
  // Turns an index into its text and passes it to the overload above. With options "A" and "B",
  // selected 1 raises the event with "B". An index of 2 or -1 makes at() throw std::out_of_range,
  // and then no event is raised.
  void DismissPicker(const std::string& /*userData*/, const std::vector<std::string>& options, int selected) {
    DismissPicker(options.at(selected));
  }
  Event<std::string> PickerDismissedEvent;  // raised with the chosen text
};

struct OSSafeAreaManager {
  virtual ~OSSafeAreaManager() = default;
  // An empty optional means that no bounds are known, which differs from bounds given as an empty
  // string.
  virtual std::optional<std::string> RetrieveBounds() const { return {}; }
};

enum class OSWebViewLinkType { InGame, InGameNav, External };
struct OSWebViewManager {
  virtual ~OSWebViewManager() = default;
  virtual void ShowWebPage(const std::string& /*url*/, bool /*showControls*/) {}
  // ShowWebPage above does not lead here, so with this base class the closed event comes only if
  // other code calls this method.
  void OnWebViewClosed() { WebViewClosedEvent(); }
  Event<> WebViewClosedEvent;
};

struct PermissionsHandler {
  virtual ~PermissionsHandler() = default;
  virtual void RequestPermissions() {}
};

enum class RatePlatformStore { Default, AndroidGooglePlay, AndroidAmazon };
struct RateAppManager {
  virtual ~RateAppManager() = default;
  virtual void AskForReviewNow(const std::string& /*title*/, const std::string& /*message*/,
                               const std::string& /*appId*/, RatePlatformStore /*store*/) {}
  // Does not forward to AskForReviewNow, so a derived class has to override both to make both
  // work.
  virtual void AskForReview(int /*checkCount*/, int /*hoursBetween*/, const std::string& /*title*/,
                            const std::string& /*message*/, const std::string& /*appId*/, RatePlatformStore /*store*/) {
  }
};

struct ToastManager {
  virtual ~ToastManager() = default;
  virtual void ShowToast(const std::string& /*message*/, bool /*stays*/) {}
};

// This class never starts other programs.
struct CliManager {
  using Completed = std::function<void(int exitCode, const std::string& output, const std::string& error)>;
  virtual ~CliManager() = default;
  // Ends in the virtual RuncliAndWait, so unless this is overridden, `completed` has already been
  // called when Runcli returns.
  virtual void Runcli(const std::string& filename, const std::string& arguments, const Completed& completed) {
    RuncliAndWait(filename, arguments, completed);
  }
  // The input is not passed on. A derived class that supports input has to override this method
  // too, not just RuncliAndWait.
  virtual void RuncliWithInput(const std::string& filename, const std::string& arguments, const std::string& /*input*/,
                               const Completed& completed) {
    RuncliAndWait(filename, arguments, completed);
  }
  virtual int RuncliAndWait(const std::string& /*filename*/, const std::string& /*arguments*/,
                            const Completed& completed) {
    // The callback is optional. Calling an empty std::function would throw std::bad_function_call,
    // hence the test.
    if (completed) completed(-1, "", "Invalid platform.");
    // The same -1 goes to the callback and to the caller, so either can be used to detect the
    // failure.
    return -1;
  }
};

struct ImageHelper {
  virtual ~ImageHelper() = default;
  // Unlike the silent services, this one answers: the failure event is raised before the call
  // returns, so a listener added afterwards misses it.
  virtual void SaveImageToGallery(const std::vector<std::uint8_t>& /*image*/, const std::string& /*filename*/) {
    Refuse();
  }
  virtual void CopyImageToGallery(const std::string& /*sourceFile*/, const std::string& /*filename*/) { Refuse(); }
  Event<> OnSaveToGallerySucceededEvent;
  Event<std::string> OnSaveToGalleryFailedEvent;

 private:
  void Refuse() { OnSaveToGalleryFailedEvent("Invalid Platform"); }
};

// Each member starts with a base object, so callers need no null test on a member as long as
// nobody resets it. Assigning a derived object deletes the one that was there, so raw pointers to
// a service must not be kept across a replacement.
struct PlatformServices {
  std::unique_ptr<BadgeCountManager> BadgeCount = std::make_unique<BadgeCountManager>();
  std::unique_ptr<OSActivityViewManager> ActivityView = std::make_unique<OSActivityViewManager>();
  std::unique_ptr<OSAlertManager> Alert = std::make_unique<OSAlertManager>();
  std::unique_ptr<OSPickerManager> Picker = std::make_unique<OSPickerManager>();
  std::unique_ptr<OSSafeAreaManager> SafeArea = std::make_unique<OSSafeAreaManager>();
  std::unique_ptr<OSWebViewManager> WebView = std::make_unique<OSWebViewManager>();
  std::unique_ptr<PermissionsHandler> Permissions = std::make_unique<PermissionsHandler>();
  std::unique_ptr<RateAppManager> RateApp = std::make_unique<RateAppManager>();
  std::unique_ptr<ToastManager> Toast = std::make_unique<ToastManager>();
  std::unique_ptr<CliManager> Cli = std::make_unique<CliManager>();
  std::unique_ptr<ImageHelper> Image = std::make_unique<ImageHelper>();
  std::unique_ptr<Cipher> Decryption = std::make_unique<Cipher>();
};
// Null until a PlatformServices is assigned, so code that may run earlier has to test it. Being
// constinit, it has its null value before any dynamic initialization runs.
inline constinit PlatformServices* platformServices = nullptr;

struct PlistHelper {
  // The empty optional tells "not loaded" apart from a list that was loaded but has no entries.
  static std::optional<JsonDictionary> LoadPlistToDictionary(const std::string& /*path*/) { return {}; }
};

struct SystemUtilities {
  static std::optional<SemanticVersion> GetOSVersionNumber() { return {}; }
  static bool IsValidForOSVersion(const SemanticVersion& min,
                                  const SemanticVersion& max);  // false while the version is unknown
  // -1 cannot be a real size, so callers can tell "unknown" from a full disk, which would be 0.
  // Test for it before comparing with a required size.
  static std::int64_t GetOSTotalStorage() { return -1; }
  static std::int64_t GetOSFreeStorage() { return -1; }
  static int GetHardwareMemorySize();  // in MB, a multiple of 256
  static int GetUsedMemorySize();  // memory of this process in MB
  static int RoundUp(int numToRound, int multiple);
  static std::string GetVendorID();  // a random id of this installation, the same in every session
  // The text is not empty, so a test for emptiness does not reveal that there is no id.
  static std::string GetAdvertisingID() { return "*Unsupported*"; }
  // True here does not mean that an id exists, since GetAdvertisingID above still returns its
  // fixed text.
  static bool IsAdTrackingEnabled() { return true; }
  static std::vector<std::string> GetDeviceTypes(const std::string& /*platform*/) { return {}; }
  static std::string GetDeviceTypeString(const std::string& /*platform*/) { return ""; }
  static void DumpAssemblyInformation(bool /*dumpClassLists*/) {}
};

}  // namespace Ostrel::Nembra::Utilities
