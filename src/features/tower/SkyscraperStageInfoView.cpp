/*
 * Asks the server who holds a floor and shows the answer in a dialog. toggle() keeps the stage id,
 * request() sends it, and showEnemy() fills the panel with the reply before opening it, so the
 * dialog does not appear with old contents. The panel takes the floor's company from the reply but
 * the player's progress from PveController.
 */
#include "features/tower/SkyscraperStageInfoView.h"

#include "core/mvc/registry.h"
#include "core/res/URLConst.h"
#include "features/pve/PveController.h"
#include "features/tower/TowerEnemyData.h"
#include "features/tower/TowerMessage.h"
#include "layouts/skyscraper_stageInfo.h"
#include "widgets/Team.h"

DEFINE_SCREEN(skyscraperStageInfoView, SkyscraperStageInfoView)

class SkyscraperStageInfoPanel : public DialogPanel<SkyscraperStageInfoBasePanel> {
public:
    void setData(int32_t stageId, const TowerEnemyData& company)
    {
        const PveController& pve = Controller::pve();
        const bool isWon = pve.isReward == TowerConst::CHEST_WAITS || pve.isReward == TowerConst::CHEST_CLAIMED;
        // With stageCur at 2507 and the floor still to win, stage 2506 shows the won text and 2507
        // the button. Once the chest waits or is claimed, 2507 shows the won text too.
        btnChallenge->visible(pve.stageCur <= stageId && !isWon);
        wonText->visible(!btnChallenge->visible());
        head_->setData(company);
        companyName->text(company.name);
        companyLevel->text(URLConst::getLevStr(company.level));
        guildname->text(company.groupName);
        // A stageCur of 2507 with a stateMax of 60 reads "7/60".
        stageNum->text(std::to_string(int64_t(pve.stageCur) - TowerConst::FLOOR_ID_BASE) + "/" + std::to_string(pve.stateMax));

        // Slots beyond the end of the list are drawn too, with a default record, so that no enemy
        // of an earlier floor stays in a panel that is used again.
        for (size_t slot = 0; slot < Team::SLOTS; ++slot)
            showEnemy(teamGroup->named("base_defencer" + std::to_string(slot)),
                      slot < company.enemys.size() ? company.enemys[slot] : PveCharterInfoData());
    }

private:
    void configUI() override
    {
        head_ = make<SecretaryHeadProxy>(faceGroup);
        btnChallenge->onClick = [] { TowerCGMessage::CG_TOWER_DEPLOY(); };
    }

    // Where nobody stands, an empty head does.
    static void showEnemy(const Ref<Group>& head, const PveCharterInfoData& enemy)
    {
        const engine::ColorMatrix grey = engine::ColorMatrix::grey();
        const auto parts = make<BcCharSelectSkyBaseProxy>(head);
        // An empty slot does not count as fallen, whatever its hpCur says.
        const bool isSomebody = !enemy.isNobody(), hasFallen = isSomebody && enemy.hpCur <= 0;
        const Look look = lookOf(enemy);
        make<SecretaryHeadProxy>(head)->show({}, isSomebody ? look : Look{.base = look.base, .frame = look.frame});
        parts->enemyHPbar->num(double(enemy.hpCur) / enemy.hpMax);
        parts->enemyHPbar->visible(isSomebody);
        parts->charState->visible(hasFallen);
        // The null filter takes away the grey that an earlier, fallen enemy left on this head.
        parts->faceImage->filter(hasFallen ? &grey : nullptr);
    }

    Ref<SecretaryHeadProxy> head_;
};

void SkyscraperStageInfoView::toggle(int32_t stageId)
{
    // Returning before the assignment keeps stageId_ on the floor that the open panel shows.
    if (isOpen()) return;
    stageId_ = stageId;
    PanelView::show();
}

void SkyscraperStageInfoView::request()
{
    // The listener has to be in place before the request goes out, or the reply could find nobody
    // listening.
    hear(NotificationConst::NOTIFY_OPEN_SKY_SCRAPERSTAGE_INFO_PANEL, {this, &SkyscraperStageInfoView::showEnemy});
    TowerCGMessage::CG_TOWER_ENEMY(stageId_);
}

void SkyscraperStageInfoView::showEnemy(const Notification& note)
{
    panel().setData(stageId_, note.args[0].as<TowerEnemyData>());
    open();
}
