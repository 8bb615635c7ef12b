/*
 * Lets a company change its name, face and border, and lists the looks with a mark on those it may
 * use. The looks are read once from the rules and shared by the companies; list marks a copy for
 * the one that asks, and choose goes through the same list, so what is shown as available is what
 * can be set. The first rename is free, later ones are confirmed and paid for.
 */
#include <fmt/format.h>

#include <algorithm>

#include "devkit/server/Feature.h"
#include "features/company/IconOrBorderInfoData.h"

namespace {

// A company's name, its face and the border around that.
class Profile : public Feature {
public:
    Profile(DevServer& server, const Element& world)
        : Feature(server), faces_(read(world, "face")), borders_(read(world, "border"))
    {
        READ(world.child("rename"), rename_, diamonds, letters);
        on(CG_COMPANY_RENNAME, [this](Company& company, std::string name) { rename(company, name); });
        on(CG_COMPANY_ICON, [this](Company& company, int32_t id) { company.icon = choose(company, faces_, id); });
        on(CG_COMPANY_BORDER, [this](Company& company, int32_t id) { company.border = choose(company, borders_, id); });
        on(CG_COMPANY_ICON_LIST,
           [this](Company& company) { company.tell(GC_COMPANY_ICON_LIST, with(list(company, faces_), faceLayout)); });
        on(CG_COMPANY_BORDER_LIST,
           [this](Company& company) { company.tell(GC_COMPANY_BORDER_LIST, with(list(company, borders_), borderLayout)); });
    }

private:
    struct Look : IconOrBorderInfoData {
        int32_t level = 0, vipLevel = 0;
        bool hired = false;  // only with the one whose face it is
    };

    static std::vector<Look> read(const Element& world, const char* kind)
    {
        std::vector<Look> looks;
        for (Element from : world.children(kind)) READ(from, looks.emplace_back(), id, name, desc, res, level, vipLevel, hired);
        return looks;
    }

    // Takes the looks by value on purpose: isCanSet depends on the company and must not be written
    // into faces_ or borders_.
    static std::vector<Look> list(const Company& company, std::vector<Look> looks)
    {
        for (Look& look : looks) {
            const auto shown = [&](const Secretary& one) { return one.hired && one.person->key == look.res; };
            look.isCanSet = company.level >= look.level && company.vipLevel >= look.vipLevel &&
                            (!look.hired || std::ranges::any_of(company.secretaries, shown));
        }
        return looks;
    }

    static std::string choose(Company& company, const std::vector<Look>& looks, int32_t id)
    {
        for (const Look& look : list(company, looks)) {
            if (look.id != id) continue;
            // A locked look is refused with its own description as the message.
            require(look.isCanSet, look.desc);
            company.did("dress");
            return look.res;
        }
        throw Refusal("没有这个样式");
    }

    void rename(Company& company, const std::string& name)
    {
        requireName(name, rename_.letters, "公司总得有个名字");
        const auto checkFree = [this, name] {
            // The company itself is counted as well, so its present name is refused too.
            require(std::ranges::count(server.companies, name, &Company::name) == 0, "这个名字已经有人注册了");
        };
        checkFree();
        // Copies the name and checkFree, because the answer to the question may come after rename
        // has returned. The name is checked again here, as another company may have taken it in
        // the meantime.
        const auto pay = [=, &company](int32_t price) {
            checkFree();
            company.take({diamonds(price)});
            company.name = name;
            company.did("rename");
        };
        // pay reports the "rename" deed, so this branch is taken until the first rename has
        // succeeded.
        if (company.deeds["rename"] == 0) return pay(0);
        company.ask(fmt::format("花费{}钻石更换公司的招牌？", rename_.diamonds), [this, pay] { pay(rename_.diamonds); });
    }

    std::vector<Look> faces_, borders_;
    struct {
        int32_t diamonds = 0, letters = 0;
    } rename_;
};
FEATURE(Profile, "profile")

}  // namespace
