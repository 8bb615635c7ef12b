#pragma once
#include <functional>
#include <string>

// Errors are normal flow: what goes wrong ends the handler it happened in, is reported, and the
// client goes on. Every entry from the loop (frame, timer, socket, transfer, touch, key) runs in guard().

namespace engine {

using ErrorHandler = std::function<void(const std::string& title, const std::string& text)>;

// Where errors go. Until somebody takes over, to standard error. An error inside the handler is dropped,
// and so is the same error again within a second: what fails in one frame fails in the next.
void setErrorHandler(ErrorHandler handler);
void reportError(const std::string& title, const std::string& text);

// Reports the exception that is being handled.
void reportCurrentException(const char* title);

template <class Function> bool guard(const char* title, Function&& function)
{
    try {
        function();
        return true;
    } catch (...) {
        reportCurrentException(title);
        return false;
    }
}

// Runs on every way out of a scope: restores a busy mark, frees a slot.
template <class Function> class Finally {
public:
    explicit Finally(Function function) : function_(std::move(function)) {}
    Finally(const Finally&) = delete;
    ~Finally() { function_(); }

private:
    Function function_;
};

}  // namespace engine
