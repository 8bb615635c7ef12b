/*
 * Shows all secretaries of the chosen tab in rows of two: those who can be recruited, then the
 * employed, then a divider and the rest. charListRows builds the rows from the store, and rows_
 * keeps them as the full target while the list may still be filling. setData starts over at the
 * first tab, updateData renews the content and keeps the tab.
 */
#include "features/secr/CharListPanel.h"

#include "core/mvc/registry.h"
#include "core/res/lang.h"
#include "core/utils/DataUtil.h"
#include "core/utils/StringUtils.h"
#include "features/secr/SecrController.h"
#include "features/secr/typeTabs.h"
#include "model/orders.h"

namespace {

constexpr size_t INIT_SHOW_NUM = 2;

// The store's lists may be behind what was pushed since, so the groups are made anew.
std::vector<Value> charListRows(int tab)
{
    const SecrController& store = Controller::secr();
    std::vector<Value> employed, recruitable, others;
    for (const auto* list : {&store.canHaveSecrList(), &store.haveSecrList(), &store.noHaveSecrList()}) {
        for (const Value& her : secretariesOfTab(*list, tab)) {
            const int32_t status = her[SecrConst::JOB_STATUS].integer();
            (status == SecrConst::HAVE_SECR       ? employed
             : status == SecrConst::CAN_HAVE_SECR ? recruitable
                                                  : others)
                .push_back(her);
        }
    }
    Order::battlePower(recruitable);
    Order::battlePower(employed);
    Order::ownFrags(others);

    std::vector<Value> sequence = std::move(recruitable);
    sequence.insert(sequence.end(), employed.begin(), employed.end());
    // The divider is added only when somebody follows it.
    if (!others.empty()) sequence.push_back(Value::of(CellStyleData()));
    sequence.insert(sequence.end(), others.begin(), others.end());
    return DataUtil::getDoubleDimensionalArr(sequence, BcCharCell::PROXY_NUM);
}

}  // namespace

void CharListPanel::configUI()
{
    panelEffectType = PanelEffect::slide;
    btnBack->onClick = {this, &BasePanel::close};
    listMain->setCellRender<BcCharCell>();
    typeChoose->onClick = [this] { fill(typeChoose->selectedIndex()); };
    part("entryOf", [this](const Value& tmpId) -> Value {  // while she is in view
        const int index = getSecrIndexByTempId(tmpId.integer());
        // A missing secretary is passed on as -1 explicitly, because -1 / 2 is 0 in C++ and would
        // pick the first row. A row without a cell gives an empty Value.
        const auto* row = static_cast<BcCharCell*>(listMain->getRenderByIndex(index < 0 ? -1 : index / BcCharCell::PROXY_NUM));
        return row ? Value(row->getCharByIndex(index % BcCharCell::PROXY_NUM).targetGroup) : Value();
    });
}

void CharListPanel::setData()
{
    showCount();
    typeChoose->select(0);
    fill(0);
}

void CharListPanel::updateData()
{
    showCount();
    rows_ = charListRows(typeChoose->selectedIndex());
    listMain->dataProvider(rows_);
}

void CharListPanel::showCount()
{
    const SecrController& store = Controller::secr();
    countText->text(getLang("OwnChar", {StringUtils::outOf(store.haveSecrNum(), store.secrTotalNum())}));
}

void CharListPanel::fill(int tab)
{
    // The very first cells are made one in a frame, so that the page slides in smoothly. Later ones are reused.
    static bool isFirstOpen = true;
    rows_ = charListRows(tab);
    // With 7 rows the first opening shows 2 at once and adds 5 in the following frames. The flag
    // is static, so this happens once for the whole run, not once for each panel.
    const size_t atOnce = std::exchange(isFirstOpen, false) ? std::min(INIT_SHOW_NUM, rows_.size()) : rows_.size();
    listMain->showFromTop(std::vector(rows_.begin(), rows_.begin() + ptrdiff_t(atOnce)));
    if (atOnce < rows_.size()) Core::addToFrameProcessList({this, &CharListPanel::addNextRow});
}

void CharListPanel::addNextRow()
{
    // Counted from the list itself: if updateData or another tab supplies all rows in between, the
    // next call finds nothing missing and stops.
    const size_t shown = listMain->dataProvider().size();
    if (shown < rows_.size())
        listMain->addItem(rows_[shown]);
    else
        Core::removeFromFrameProcessList({this, &CharListPanel::addNextRow});
}

int CharListPanel::getSecrIndexByTempId(int32_t tmpId) const
{
    // Each row counts as two places, even when it holds one secretary. Row 3, column 1 gives 7,
    // which entryOf splits again into 7 / 2 = 3 and 7 % 2 = 1.
    for (int row = 0; row < int(rows_.size()); ++row)
        for (int column = 0; column < int(rows_[row].size()); ++column)
            if (rows_[row][column][SecrConst::TMPID].integer() == tmpId) return row * BcCharCell::PROXY_NUM + column;
    return -1;
}
