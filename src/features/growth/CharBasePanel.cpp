/*
 * Shows one entry of haveSecrIdList_ on three tabs and turns to its neighbours. The state page is
 * filled from data at hand, while equipment and skills are asked from the store and shown when
 * setEquipData() or setSkillData() brings the answer. Until then index_ already points to the
 * wanted entry and curSelectSecrId still names the one on show; select() brings them together. A
 * list for another id than turnedTo() is dropped, so quick turning can't bring up an outdated one.
 */
#include "features/growth/CharBasePanel.h"

#include "core/mvc/registry.h"
#include "core/res/lang.h"
#include "core/utils/DataUtil.h"
#include "core/utils/TimeManager.h"
#include "engine/display/Stage.h"
#include "features/growth/CharEquipmentPanel.h"
#include "features/growth/CharSkillPanel.h"
#include "features/growth/CharStatePanel.h"
#include "features/secr/SecrController.h"
#include "features/secr/SecrMessage.h"
#include "model/CommonConst.h"
#include "widgets/tabs.h"

namespace {

// The cast isn't checked: Renderer has to be the class that the pager got in setPageRender().
// Gives null while the pager hasn't been made.
template <class Renderer> Renderer* shownOf(const Ref<Pager>& pager)
{
    return pager ? static_cast<Renderer*>(pager->curShowRenderer()) : nullptr;
}

}  // namespace

void CharBasePanel::configUI()
{
    panelEffectType = PanelEffect::slide;
    const Rect sheet = {titleNameM->x(), titleNameM->y(), titleNameM->width(), titleNameM->height()};
    pages->clip(&sheet);

    btnClose->onClick = [] { View::Any::charListView().show(); };
    btnState->onClick = [this] { chooseTab(SecrController::PANEL_STATE); };
    btnEquipment->onClick = [this] { chooseTab(SecrController::PANEL_EQUIP); };
    bntSkill->onClick = [this] { chooseTab(SecrController::PANEL_SKILL); };
    btnPrevious->onClick = [this] { turn(Pager::Move::previous); };
    btnNext->onClick = [this] { turn(Pager::Move::next); };

    charStatePage_ = pages->add(make<Page>());
    charStatePage_->setPageRender<CharStatePanel>();
    charStatePage_->isMask = false;
    charStatePage_->isLoop = true;
    charStatePage_->pageChangeEndHandler = {this, &CharBasePanel::stateTurned};
    part("charStatePage", charStatePage_);
    part("charEquipmentPage", charEquipmentPage_);
    part("charSkillPage", charSkillPage_);
    part("curShowCharSkillPanel", [this](const Value&) { return curShowCharSkillPanel(); });
    part("charBaseBasePanel", [this](const Value&) { return this; });
}

template <class Act> void CharBasePanel::eachStatePage(Act act)
{
    for (const Ref<Component>& page : charStatePage_->pageRendererList())
        if (page) std::invoke(act, static_cast<CharStatePanel&>(*page));
}

void CharBasePanel::leave()
{
    TimeManager::unregister(TimeConst::TIME_UPDATE_SKILL_TIME);
    eachStatePage(&CharStatePanel::leave);
}

void CharBasePanel::chooseTab(int32_t tab)
{
    SecrController& store = Controller::secr();
    const Pager* pagers[] = {charStatePage_.get(), charEquipmentPage_.get(), charSkillPage_.get()};
    // Needs the three tab numbers to follow each other in the order state, equipment, skill;
    // markTabs() counts on the same.
    const Pager* pager = pagers[tab - SecrController::PANEL_STATE];
    // A chosen tab whose page isn't visible, though no answer is awaited, has been refused, and
    // pressing it again asks once more. Otherwise a second press on the same tab does nothing.
    const bool isRefused = !(pager && pager->visible()) && !store.isAsking();
    if (store.charPanelType == tab && !isRefused) return;
    forgetRefusedTurn();
    if (tab != SecrController::PANEL_STATE) return chooseList(tab, false);
    store.charPanelType = tab;
    setStateData(turnedTo(), haveSecrIdList_);
    updateshowCard();
}

void CharBasePanel::markTabs()
{
    for (int32_t tab = SecrController::PANEL_STATE; const Ref<Button>& button : {btnState, btnEquipment, bntSkill})
        markTab(*button, tab++ == Controller::secr().charPanelType);
}

void CharBasePanel::chooseList(int32_t tab, bool isPaging)
{
    SecrController& store = Controller::secr();
    // Set before requestList(), which reads it to choose the question. The old page stays on view
    // until the answer comes; only the tab marks change now.
    store.charPanelType = tab;
    store.isClickSkillOrEquipUpBtn = false;
    isPlayEffect_ = isPaging;
    markTabs();
    requestList();
}

void CharBasePanel::requestList()
{
    SecrController& store = Controller::secr();
    if (store.charPanelType == SecrController::PANEL_EQUIP)
        store.askEquipment(turnedTo());
    else
        store.askSkills(turnedTo());
}

void CharBasePanel::showPager(const Pager& pager, const std::string& title)
{
    for (size_t i = 0; i < pages->childCount(); ++i) pages->child(i)->visible(pages->child(i) == &pager);
    if (!charStatePage_->visible()) eachStatePage(&CharStatePanel::hidePortrait);
    btnPrevious->y((charStatePage_->visible() ? besideCard : besideHead)->y());
    btnNext->y(btnPrevious->y());
    titleNameText->text(title);
    markTabs();
}

void CharBasePanel::setStateData(Long secrId, Value haveSecrIdList)
{
    haveSecrIdList_ = std::move(haveSecrIdList);
    turnTo(secrId);
    select();

    showPager(*charStatePage_, getLang("lang_3"));
    charStatePage_->currentDataIndex = index_;
    charStatePage_->data(haveSecrIdList_);
    btnPrevious->visible(haveSecrIdList_.size() > 1);
    btnNext->visible(haveSecrIdList_.size() > 1);
}

void CharBasePanel::turnTo(Long id)
{
    const auto& ids = haveSecrIdList_.items();
    const auto found = std::ranges::find(ids, id, &Value::id);
    // An id that isn't in the list falls back to the first entry.
    index_ = found == ids.end() ? 0 : int(found - ids.begin());
}

// Then the page still shows the one before, and the way goes on from her.
void CharBasePanel::forgetRefusedTurn()
{
    // Say a turn from index 2 to 3 is refused: index_ goes back to 2, so the next press asks for 3
    // again and not for 4.
    if (!Controller::secr().isAsking()) turnTo(Controller::secr().curSelectSecrId);
}

template <class Renderer> void CharBasePanel::showList(Ref<SpecialPage>& pager, int32_t tab, const Value& rows)
{
    select();
    // Read and cleared together, so one turn gives one slide and a later refresh changes the page
    // in place.
    const bool slides = std::exchange(isPlayEffect_, false);
    if (pager && slides) return pager->moveEnd(rows);
    if (pager) return pager->updateSkin(rows);

    pager = pages->add(make<SpecialPage>());
    pager->setPageRender<Renderer>();
    pager->isMask = false;
    pager->sendToServerFun = [this, tab, &asker = *pager] {
        forgetRefusedTurn();
        // Adding count - 1 steps back without going negative: with 3 entries, index 0 goes to (0 +
        // 2) % 3 = 2. The least count of 1 keeps the remainder defined for an empty list.
        const int count = std::max(int(haveSecrIdList_.size()), 1);
        index_ = (index_ + (asker.moveFlag == Pager::Move::next ? 1 : count - 1)) % count;
        chooseList(tab, true);
    };
    pager->refreshSkin(rows);
}

void CharBasePanel::setEquipData(Long secrId, const std::vector<SecrItemInfoData>& equipList, int32_t index)
{
    // An index means one changed row, held in the first place of equipList, and it concerns the
    // entry on show. A whole list comes with -1 and is measured against the wanted entry instead.
    if (index != -1) {
        auto* page = shownOf<CharEquipmentPanel>(charEquipmentPage_);
        if (page && secrId == Controller::secr().curSelectSecrId) page->updateRow(index, Value::of(equipList.at(0)));
        return;
    }
    if (secrId != turnedTo()) return;
    showList<CharEquipmentPanel>(charEquipmentPage_, SecrController::PANEL_EQUIP, DataUtil::listOf(equipList));
    showPager(*charEquipmentPage_, getLang("lang_1"));
}

void CharBasePanel::setSkillData(Long secrId, const std::vector<SecrSkillInfoData>& skills)
{
    if (secrId != turnedTo()) return;
    showList<CharSkillPanel>(charSkillPage_, SecrController::PANEL_SKILL, DataUtil::listOf(skills));
    showPager(*charSkillPage_, getLang("lang_2"));
    countDown();
}

void CharBasePanel::select()
{
    SecrController& store = Controller::secr();
    if (store.curSelectSecrId != turnedTo())  // what is pressed on a list is another's
        for (const Ref<SpecialPage>& list : {charEquipmentPage_, charSkillPage_})
            if (list) engine::Stage::instance().cancelTouchOn(list->curShowRenderer());
    store.curSelectSecrId = turnedTo();
    const Value her = store.getCurSelectSecrData();
    store.curSelectSecrName = SecrConst::getSecrName(her);
}

void CharBasePanel::turn(Pager::Move way)
{
    // The state page slides by itself and reports to stateTurned() at the end. A list page asks
    // for the data first and moves when the answer arrives.
    if (charStatePage_->visible()) {
        charStatePage_->moveFlag = way;
        return charStatePage_->moveEnd();
    }
    SpecialPage& pager = charSkillPage_ && charSkillPage_->visible() ? *charSkillPage_ : *charEquipmentPage_;
    pager.moveFlag = way;
    pager.sendToServerFun();
}

void CharBasePanel::stateTurned(int index)
{
    const int32_t tab = Controller::secr().charPanelType;
    if (tab == SecrController::PANEL_CLOSED) return;
    // From here on, a list asked for the previous entry no longer matches turnedTo() and is
    // dropped, which is why a list tab has to ask again below.
    index_ = index;
    const bool isSeen = charStatePage_->visible();  // else the other tab's page has come meanwhile
    if (isSeen) select();
    updateshowCard();
    if (tab != SecrController::PANEL_STATE) chooseList(tab, !isSeen);  // the list that is under way is not hers
}

void CharBasePanel::updateshowCard()
{
    if (auto* page = shownOf<CharStatePanel>(charStatePage_)) page->updateShowCard();
}

void CharBasePanel::updateSecrData()
{
    if (auto* page = shownOf<CharStatePanel>(charStatePage_)) page->updateSecrData();
}

CharSkillPanel* CharBasePanel::curShowCharSkillPanel() const { return shownOf<CharSkillPanel>(charSkillPage_); }

void CharBasePanel::bagChanged()
{
    if (auto* page = shownOf<CharEquipmentPanel>(charEquipmentPage_)) page->bagChanged();
}

void CharBasePanel::updateSkillData(Long secrId, int32_t index, const Value& skill)
{
    if (charSkillPage_ && secrId == Controller::secr().curSelectSecrId) curShowCharSkillPanel()->updateRow(index, skill);
}

void CharBasePanel::counterChanged(int32_t key)
{
    // countDown() needs the panel on this page, so nothing is done before skills have been shown.
    if (!charSkillPage_) return;
    if (key == CommonConst::SKILL_DOT_BUY_RESULT) Controller::secr().skillDotRemain = Controller::secr().skillDotMax;
    if (key == CommonConst::SKILL_UP_SKILLDOT) CharSkillPanel::updateSkillDot();
    countDown();
}

void CharBasePanel::countDown()
{
    // The tick runs only while the points aren't full. tick() takes itself off the clock once they
    // are, and leave() does so when the panel is left.
    if (!curShowCharSkillPanel()->isFullSkillPoint())
        TimeManager::registerTick(TimeConst::TIME_UPDATE_SKILL_TIME, {this, &CharBasePanel::tick});
}

void CharBasePanel::tick()
{
    --Controller::secr().nextRestoreTime;
    if (curShowCharSkillPanel()->isFullSkillPoint()) TimeManager::unregister(TimeConst::TIME_UPDATE_SKILL_TIME);
}
