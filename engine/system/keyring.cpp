/*
 * Stores and finds texts in the desktop's keyring through libsecret, which is loaded while
 * running, so the program can do without it. The constructor puts the two desktop functions into
 * Read and Write. ReadFromKeyring runs Read on a thread of its own and polls for the answer,
 * because the library's calls block. From ReadFromDesktop, none means that the keyring could not
 * be asked, and an empty text that nothing was found under the name.
 */
#include "engine/system/keyring.h"

#include <future>
#include <thread>

#include "engine/loop/time.h"
#include "engine/routines/waiter.h"
#include "engine/system/loaded_library.h"

namespace engine {

namespace {

// The names of what identifies a text in the keyring; the library's headers would need those of GLib.
struct SecretSchema {
  // The order and types of the fields must match the library's own struct, since it reads Schema
  // through a pointer.
  const char* Name;
  int Flags;
  struct {
    const char* Name;
    int Type;
  } Attributes[32];
  int Reserved;
  void* MoreReserved[7];
};
constexpr SecretSchema Schema = {.Name = "Vantor", .Attributes = {{"name", 0}}};
constexpr const char* DefaultKeyring = "default";

struct SecretLibrary {
  // Stays first: members are initialized in order, and those below look up their functions in it.
  const LoadedLibrary Library{"libsecret-1.so.0"};
  char* (*const Lookup)(const SecretSchema* schema, void* cancellable, void** error,
                        ...) = Library.Find("secret_password_lookup_sync");
  int (*const Store)(const SecretSchema* schema, const char* keyring, const char* label, const char* text,
                     void* cancellable, void** error, ...) = Library.Find("secret_password_store_sync");
  void (*const FreeText)(char* text) = Library.Find("secret_password_free");
  void* (*const GetService)(int flags, void* cancellable, void** error) = Library.Find("secret_service_get_sync");
  void* (*const GetKeyring)(void* service, const char* name, int flags, void* cancellable,
                            void** error) = Library.Find("secret_collection_for_alias_sync");
  int (*const IsLocked)(void* keyring) = Library.Find("secret_collection_get_locked");
  void (*const Free)(void* object) = Library.Find("g_object_unref");

  bool IsOpen() const {
    void* const service = Library ? GetService(0, nullptr, nullptr) : nullptr;
    void* const found = service ? GetKeyring(service, DefaultKeyring, 0, nullptr, nullptr) : nullptr;
    const bool isOpen = found && !IsLocked(found);
    if (found) Free(found);
    if (service) Free(service);
    return isOpen;
  }
};
const SecretLibrary& TheLibrary() {
  // Never destroyed, since a detached thread may still be using the library while the process
  // ends.
  static const SecretLibrary& library = *new SecretLibrary;
  return library;
}

std::optional<std::string> ReadFromDesktop(const std::string& name) {
  const SecretLibrary& library = TheLibrary();
  if (!library.Library) return std::nullopt;
  char* const found = library.Lookup(&Schema, nullptr, nullptr, "name", name.c_str(), nullptr);
  // The lookup gives null both for a missing text and for a failure; IsOpen tells them apart.
  if (!found) return library.IsOpen() ? std::optional<std::string>("") : std::nullopt;
  std::string text = found;
  library.FreeText(found);
  return text;
}

bool WriteToDesktop(const std::string& name, const std::string& text) {
  const SecretLibrary& library = TheLibrary();
  return library.IsOpen() && library.Store(&Schema, DefaultKeyring, "Vantor", text.c_str(), nullptr, nullptr, "name",
                                           name.c_str(), nullptr);
}

}  // namespace

Keyring::Keyring() {
  // With stepped time neither desktop function is set, so a run does not depend on the device's
  // keyring.
  if (Time::IsStepped()) return;
  Read = &ReadFromDesktop;
  Write = &WriteToDesktop;
}

Task<std::optional<std::string>> ReadFromKeyring(std::string name) {
  if (!keyring->Read) co_return std::nullopt;
  // Holds its own copies of the function and the name, since the thread may outlast this routine.
  std::packaged_task<std::optional<std::string>()> read([read = keyring->Read, name] { return read(name); });
  std::future<std::optional<std::string>> text = read.get_future();
  std::thread(std::move(read)).detach();  // the player may end the game while the keyring asks for its password
  co_await Until([&text] { return text.wait_for(std::chrono::seconds(0)) == std::future_status::ready; });
  co_return text.get();
}

}  // namespace engine
