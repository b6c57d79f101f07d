#include "engine/core/Guarded.h"

#include "base/Log.h"

#include <cstdlib>
#include <cxxabi.h>
#include <exception>

void LogEscapedError(const std::string& where) {
    try {
        throw;
    } catch (const std::exception& error) {
        Log::Error(where + ": " + error.what());
    } catch (...) {
        Log::Error(where + ": unknown error");
    }
}

std::string TypeName(const std::type_info& type) {
    int status = 0;
    char* readable = abi::__cxa_demangle(type.name(), nullptr, nullptr, &status);
    std::string name = status == 0 ? readable : type.name();
    std::free(readable);
    return name;
}
