#include "devkit/server/Feature.h"

namespace {

// Every login asks for the mail. There are no letters yet.
class Mail : public Feature {
public:
    Mail(DevServer& server, const Element&) : Feature(server)
    {
        on(CG_MAIL_ENTER, [](Company&) {});
    }
};
FEATURE(Mail, "mail")

}  // namespace
