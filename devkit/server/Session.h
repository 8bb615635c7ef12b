#pragma once
#include <stdexcept>

#include "core/net/MessageType.h"
#include "core/net/Wire.h"

class Company;

// Whom the server can tell something: a connection, or the company that plays on it.
class Listener {
public:
    // The fields in wire order; a record, or a list of them, as with(record, layout).
    template <class... Fields> void tell(MessageType id, const Fields&... fields) { send(id, encode(fields...)); }
    void toast(const std::string& text) { dialog(0, text); }
    void alert(const std::string& text) { dialog(1, text); }
    void broadcast(const std::string& text) { dialog(4, text); }
    void dialog(int32_t showType, const std::string& text, int32_t buttons = 0, const std::string& tag = "")
    {
        tell(MessageType::GC_DIALOG_MESSAGE, showType, text, buttons, tag);
    }

    template <class... Fields> static Bytes encode(const Fields&... fields)
    {
        Writer body;
        WireWriter wire(body);
        wire(fields...);
        return body.take();
    }
    virtual void send(MessageType id, const Bytes& body) = 0;

protected:
    ~Listener() = default;
};

// One client's connection.
class Session : public Listener {
public:
    virtual ~Session() { play(nullptr); }
    Company* company() const { return company_; }  // none before the login
    void play(Company* company);                   // a company has one session: an earlier one loses it

private:
    Company* company_ = nullptr;
};

// Ends a request that cannot be granted. The player reads the text in a dialog.
struct Refusal : std::runtime_error {
    using runtime_error::runtime_error;
};
inline void require(bool granted, const std::string& otherwise)
{
    if (!granted) throw Refusal(otherwise);
}
