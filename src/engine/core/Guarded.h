#pragma once

#include <string>
#include <typeinfo>

// Logs the error that is being handled, with the place it escaped from. Call it inside a catch block.
void LogEscapedError(const std::string& where);

// The readable name of a type, "PoolBall".
std::string TypeName(const std::type_info& type);

// Runs a callback; an error that escapes it ends this one only.
template<class Call> void Guarded(const char* where, const std::type_info& type, Call&& call) {
    try {
        call();
    } catch (...) {
        LogEscapedError(TypeName(type) + "." + where);
    }
}
