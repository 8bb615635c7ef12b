#pragma once
#include <functional>
#include <map>
#include <stdexcept>
#include <tuple>

#include "core/mvc/Core.h"
#include "core/net/MessageType.h"
#include "core/net/Wire.h"

// Takes the body of one message apart and hands its fields on. A damaged message throws before that.
using Parse = std::function<void(Reader& body)>;

// A Parse for a function that takes a message's fields in wire order. Each record, or list of records,
// among them is read by the next layout.
template <class... Fields, class... Layouts> Parse parser(std::function<void(Fields...)> take, Layouts... layouts);

// Reads the body in the same way, and only tells where its fields stand.
using Survey = std::function<Outline(Reader& body)>;
template <class... Fields, class... Layouts> Survey surveyor(Layouts... layouts);

// What a feature hears from the server: one row for each message. src/app/messages.cpp names every feature.
//
//     DEFINE_MESSAGES(MailGCMessage)
//     {
//         hear(MessageType::GC_MAIL_DATA_LIST, &MailController::gc_mail_data_list, mailLayout);
//     }
class ServerMessage {
public:
    const std::map<MessageType, Parse>& cast() const { return cast_; }
    const std::map<MessageType, Survey>& surveys() const { return surveys_; }
    void add(MessageType id, Parse parse);  // throws when the message has a handler already

protected:
    template <class Owner, class... Fields, class... Layouts>
    void hear(MessageType id, void (Owner::*function)(Fields...), Layouts... layouts)
    {
        std::function<void(Fields...)> take = [function](Fields... fields) {
            (Core::createObject<Owner>().*function)(std::forward<Fields>(fields)...);
        };
        add(id, parser(std::move(take), layouts...));
        surveys_[id] = surveyor<Fields...>(layouts...);
    }

private:
    std::map<MessageType, Parse> cast_;
    std::map<MessageType, Survey> surveys_;
};

#define DEFINE_MESSAGES(Class)                                                                                                   \
    struct Class : ServerMessage {                                                                                               \
        Class();                                                                                                                 \
    };                                                                                                                           \
    namespace Data {                                                                                                             \
    ServerMessage make##Class() { return Class(); }                                                                              \
    }                                                                                                                            \
    Class::Class()

template <class Field>
concept PlainField = requires(WireReader& wire, Field& field)
{
    wire.read(field);
};

template <size_t At, class Fields, class... Layouts> void readFields(WireReader& wire, Fields& fields, Layouts... layouts)
{
    if constexpr (At < std::tuple_size_v<Fields>) {
        auto& field = std::get<At>(fields);
        if constexpr (PlainField<std::tuple_element_t<At, Fields>>) {
            wire.read(field);
            readFields<At + 1>(wire, fields, layouts...);
        } else if constexpr (sizeof...(Layouts) > 0) {
            [&](auto layout, auto... rest) {
                wire.read(field, layout);
                readFields<At + 1>(wire, fields, rest...);
            }(layouts...);
        } else {
            static_assert(sizeof...(Layouts) > 0,
                          "Each record, or list of records, needs its layout: hear(ID, function, layout)");
        }
    } else {
        static_assert(sizeof...(Layouts) == 0, "There are more layouts than the function takes records");
    }
}

template <class... Fields, class... Layouts> Parse parser(std::function<void(Fields...)> take, Layouts... layouts)
{
    return [=](Reader& body) {
        std::tuple<std::decay_t<Fields>...> fields;
        WireReader wire(body);
        readFields<0>(wire, fields, layouts...);
        if (body.failed()) throw std::runtime_error("a damaged message");
        std::apply([&](auto&... field) { take(std::move(field)...); }, fields);
    };
}

template <class... Fields, class... Layouts> Survey surveyor(Layouts... layouts)
{
    return [=](Reader& body) {
        std::tuple<std::decay_t<Fields>...> fields;
        Outline outline;
        WireReader wire(body, &outline);
        readFields<0>(wire, fields, layouts...);
        return outline;
    };
}
