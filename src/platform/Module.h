#pragma once

#include <string>

namespace engine {

// A function of a part of the program that is loaded when it is first needed, since the libraries below it
// are heavy.
template <class Function>
struct ModuleFunction {
    Function* call = nullptr;
    std::string error;  // why there is none
};

// Loaded parts lie beside the program and stay until it ends.
void* LoadFromModule(const char* module, const char* function, std::string& error);

template <class Function>
ModuleFunction<Function> FindInModule(const char* module, const char* function) {
    std::string error;
    void* found = LoadFromModule(module, function, error);
    return {reinterpret_cast<Function*>(found), std::move(error)};
}

}  // namespace engine
