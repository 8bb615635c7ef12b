#pragma once
#include "layouts/secr_head.h"
#include "widgets/looks.h"

class Gesture;
struct PveCharterUpdateInfoData;

// The head of a secretary, an enemy or a company, in a group of secr_head.xml. Any part may be missing.
//
//     head_ = make<SecretaryHeadProxy>(faceGroup);
//     head_->setData(row);
class SecretaryHeadProxy : public SecrHeadBaseProxy {
public:
    explicit SecretaryHeadProxy(Ref<Group> group);
    ~SecretaryHeadProxy() override;

    // Whatever lookOf() knows; {} empties it.
    void setData(const Value& record, bool isBoss = false) { show(record, lookOf(record), isBoss); }
    template <class Record> void setData(const Record& record, bool isBoss = false)
    {
        show(Value::from(record), lookOf(record), isBoss);
    }
    const Value& data() const { return data_; }
    void show(Value record, Look look, bool isBoss = false);
    void setFaceStars(const std::string& texture);  // "" hides them

    void isShowTips(bool on);      // while it is held; also switches taps on or off
    void isCanClickHead(bool on);  // off at first
    Callback<void(SecretaryHeadProxy&)> callBack;
    int32_t index = 0;  // the owner's to use

    Ref<ProcessBar> faceHPbar, faceEnergybar;
    void isShowFaceHPbar(bool on);
    void isShowFaceEnergybar(bool on);
    void setFaceHPbarNum(int32_t current, int32_t max);
    void setFaceEnergybarNum(int32_t current, int32_t max);

protected:
    void bind() override;

private:
    Value data_;
    Look look_;
    Ref<Gesture> gesture_;
    bool showsTips_ = false, isBoss_ = false;
};

// A head that can stand for an empty place of a party, as it does at first.
class SecretaryBattleHeadProxy : public SecretaryHeadProxy {
public:
    // Without a placeholder it makes one of its own size.
    explicit SecretaryBattleHeadProxy(Ref<Group> group, Ref<Group> placeholder = {})
        : SecretaryHeadProxy(std::move(group)), placeholder_(std::move(placeholder))
    {}
    void init() override;
    void isEmptyPos(bool empty);
    const Ref<Group>& shownGroup() const { return targetGroup->visible() ? targetGroup : placeholder_; }

private:
    Ref<Group> placeholder_;
};

// An empty place of a party that can be tapped: "no_char_stageparty".
class EmptySecretaryHeadProxy : public NoCharStagepartyBaseProxy {
public:
    using NoCharStagepartyBaseProxy::NoCharStagepartyBaseProxy;
    void init() override;
    Callback<void(EmptySecretaryHeadProxy&)> callBack;
    int32_t index = 0;
};

// A head whose bar plays the experience that a battle brought: "secr_head_exp".
class SecretaryHead : public SecretaryHeadProxy {
public:
    using SecretaryHeadProxy::SecretaryHeadProxy;
    void init() override;
    void setData(const Value& secretary);  // of the store
    void setLevelData(const PveCharterUpdateInfoData& update);

    Ref<ProcessBar> exp_bar;

private:
    void jumpTo(double fraction);
    void glideOn();
    void levelGained();

    int32_t levelsLeft_ = 0;
    double endFraction_ = 0;
};
