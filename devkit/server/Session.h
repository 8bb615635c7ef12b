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
    void play(Company* company);                   // a company has one session: an earlier one loses it, and ends
    virtual void hangUp() {}                       // once all that it was told has gone out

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

// What a request names: the entry of a map, or the record of a list that has this id.
template <class Table, class Key> auto& known(Table& table, const Key& key, const std::string& otherwise)
{
    if constexpr (requires { table.contains(key); }) {
        require(table.contains(key), otherwise);
        return table.at(key);
    } else {
        const auto found = std::ranges::find_if(table, [&](const auto& record) { return record.id == key; });
        require(found != table.end(), otherwise);
        return *found;
    }
}

inline void requireName(const std::string& name, int32_t mostLetters, const std::string& whenBlank)
{
    const auto letters = std::ranges::count_if(name, [](char byte) { return (byte & 0xC0) != 0x80; });
    require(name.find_first_not_of(' ') != name.npos, whenBlank);
    require(letters <= mostLetters, "名字最多" + std::to_string(mostLetters) + "个字");
}
