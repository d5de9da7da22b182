#pragma once
#include <dlfcn.h>

namespace engine {

// An optional library of the device. It is loaded when it is first needed, may be missing, and stays loaded.
//   const LoadedLibrary library{"libcurl.so.4"};
//   decltype(&curl_easy_init) const Begin = library.Find("curl_easy_init");
class LoadedLibrary {
 public:
  explicit LoadedLibrary(const char* name) : handle_(dlopen(name, RTLD_NOW | RTLD_LOCAL)) {}
  explicit operator bool() const { return handle_ != nullptr; }

  struct Found {  // converts to a pointer to any function
    void* Address;
    template <class F>
    operator F*() const {
      return reinterpret_cast<F*>(Address);
    }
  };
  Found Find(const char* name) const { return {handle_ ? dlsym(handle_, name) : nullptr}; }

 private:
  void* handle_;
};

}  // namespace engine
