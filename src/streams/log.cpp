/*
 * Turns stream errors into one line of text and hands it to a replaceable log function, standard
 * error by default. An exception is read by rethrowing it. The log pointer is atomic, so one
 * thread can report while another replaces it.
 */
#include <atomic>
#include <cstdio>
#include <cstring>

#include "running.h"

namespace Vandrel {

namespace {
void ToStandardError(const std::string& text) { std::fprintf(stderr, "%s\n", text.c_str()); }
std::atomic<StreamLog> theLog = &ToStandardError;
}  // namespace

// Null brings the default back, so LogStreamError can call the pointer unchecked.
void SetStreamLog(StreamLog log) { theLog = log ? log : &ToStandardError; }

std::string TextOf(const std::exception_ptr& error) {
    if (!error) return "no error";
    try {
        std::rethrow_exception(error);
    } catch (const std::exception& e) {
        return e.what();
    } catch (...) {
        return "an exception that tells nothing";
    }
}

void LogStreamError(const std::string& where, const std::exception_ptr& error) { theLog.load()(where + ": " + TextOf(error)); }

void ThrowAbsent() { throw AbsentError("the value of an empty Maybe was taken"); }

namespace Erased {

void LogAt(const Place& place, const char* what, const std::exception_ptr& error) {
    const char* name = std::strrchr(place.file_name(), '/');
    LogStreamError(std::string(name ? name + 1 : place.file_name()) + ":" + std::to_string(place.line()) + ": " + what, error);
}

void WithException(const std::exception_ptr& error, void* f, void (*call)(void* f, const std::exception& error)) {
    // The handler runs outside the catch block of the rethrown one, so that what it throws is its own.
    const std::exception* known = nullptr;
    try {
        std::rethrow_exception(error);
    } catch (const std::exception& e) {
        known = &e;  // lives in `error`
    } catch (...) {}
    if (known) {
        call(f, *known);
    } else {
        // What isn't a std::exception is wrapped in one that lives just for this call.
        call(f, std::runtime_error(TextOf(error)));
    }
}

}  // namespace Erased
}  // namespace Vandrel
