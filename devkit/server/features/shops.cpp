#include "devkit/server/Feature.h"

namespace {

// Every login asks for the shops. There are none yet.
class Shops : public Feature {
public:
    Shops(DevServer& server, const Element&) : Feature(server)
    {
        on(CG_SHOP_LIST, [](Company&) {});
    }
};
FEATURE(Shops, "shops")

}  // namespace
