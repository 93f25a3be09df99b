/*
 * Loads a library from the folder of the running executable and looks up one function in it,
 * leaving the reason in `error` when either step fails.
 */
#include "platform/Module.h"

#include <dlfcn.h>

#include <filesystem>

#include "engine/base/Log.h"

namespace engine {

void* LoadFromModule(const char* module, const char* function, std::string& error) {
    std::error_code ignored;
    auto file = std::filesystem::read_symlink("/proc/self/exe", ignored).replace_filename(module);
    void* library = dlopen(file.c_str(), RTLD_NOW | RTLD_LOCAL | RTLD_NODELETE);
    void* found = library ? dlsym(library, function) : nullptr;
    if (found) return found;
    // A symbol can exist with a null address; dlerror() then has nothing to say, hence the
    // fallback text.
    const char* reason = dlerror();
    error = reason ? reason : "it lacks a function";
    LOG_ERROR("{} cannot be used: {}", module, error);
    return nullptr;
}

}  // namespace engine
