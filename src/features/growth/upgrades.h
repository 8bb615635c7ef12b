#pragma once
#include "core/mvc/registry.h"
#include "core/res/URLConst.h"
#include "core/ui/controls/buttons.h"
#include "features/secr/SecrController.h"
#include "widgets/Gesture.h"
#include "widgets/ItemProxy.h"
#include "widgets/Tips.h"
#include "widgets/heads.h"

// What the equipment page and the skill page share. `Base` is the class of a layout that uses upgrade_page or upgrade_row.

std::string bonusLines(const std::vector<KeyValuePairFloatData>& stats);  // "生命+12", one to a line
void showTipOverFinger(Point finger, const std::string& text);

// The tap on a row's button, remembered until the server's answer fills that row again.
class UpgradeMark {
public:
    bool pay(int32_t id, int32_t gold);  // false, with a toast, when the player is short
    void filled(int32_t id, const Component& icon);

private:
    std::optional<int32_t> awaited_;
};

template <class Base> class UpgradeCell : public Base {
protected:
    void bind() override
    {
        Base::bind();
        icon_ = make<ItemProxy>(this->bcItem);
        const Ref<Gesture> hold = Gesture::on(*this->bcItem);
        hold->onPress = [this](Point finger) { showTipOverFinger(finger, tip()); };
        hold->onRelease = Tips::hideBorderTips;
    }
    virtual std::string tip() const = 0;

    template <class Row> void showRow(const Row& row, int32_t quality, int32_t gold)
    {
        icon_->setIcon(row.icon, quality);
        this->upgradeName->text(row.name);
        this->upgradeLevel->text(URLConst::getLevStr(row.level));
        this->upgradePrice->text(toText(gold));
        mark_.filled(row.id, *this->bcItem);
    }

    UpgradeMark mark_;

private:
    Ref<ItemProxy> icon_;
};

void offerUpgrade(BaseButton& button, bool isPossible);  // else it is grey and takes no taps

template <class Base> class UpgradePage : public Base {
public:
    void setData(const Value& rows)
    {
        make<SecretaryHeadProxy>(this->faceGroup)->setData(Controller::secr().getCurSelectSecrData());
        this->charName->text(Controller::secr().curSelectSecrName);
        this->equipmentList->dataProvider(rows);
    }
    void updateRow(int32_t index, const Value& row) { this->equipmentList->updateDataByIndex(index, row); }
};
