/*
 * Lists the borders and asks the server to wear the one picked. refresh() requests the list, and
 * its arrival fills the panel. A cell doesn't know the view: it sends CHANGER_BORDER with the
 * border's id, and the view, listening since opened(), passes that on and closes.
 */
#include "features/company/ChangeFrameView.h"

#include "core/alert/Alert.h"
#include "core/mvc/registry.h"
#include "features/company/CompanyMessage.h"
#include "features/company/IconOrBorderInfoData.h"
#include "widgets/pictures.h"

DEFINE_SCREEN(changeBorder, ChangeFrameView)

namespace {

// A border, or the divider.
class BcFrame : public BcFrameBaseCell {
    void configUI() override
    {
        border->onTap([this] { pick(data().as<IconOrBorderInfoData>()); });
    }

    void fill(const Value& row) override
    {
        // Whatever is not a border is taken for the divider, and its text is the caption.
        const auto* entry = row.is<IconOrBorderInfoData>();
        border->visible(entry != nullptr);
        divider->visible(entry == nullptr);
        if (!entry) return divider_dividerTips->text(row.text());
        showPicture(border_frameFrame, entry->res);
        border_frameName->text(entry->name);
        border_frameLocked->visible(entry->isLocked());
    }

    static void pick(const IconOrBorderInfoData& entry)
    {
        // A locked border shows its description and sends no notification, so the view stays open.
        if (entry.isLocked()) return Alert::showText(entry.desc);
        Core::sendNotification(NotificationConst::CHANGER_BORDER, entry.id);
    }
};

}  // namespace

void ChangeFramePanel::configUI() { pickFrom<BcFrame>(changeFrameGroup_listFrame); }

void ChangeFrameView::gc_company_border_list(const std::vector<Value>& rows)
{
    if (openAnyway()) panel().setData(rows);
}

void ChangeFrameView::refresh() { CompanyCGMessage::CG_COMPANY_BORDER_LIST(); }

void ChangeFrameView::opened()
{
    hear(NotificationConst::CHANGER_BORDER, [this](const Notification& note) {
        CompanyCGMessage::CG_COMPANY_BORDER(note.body.integer());
        close();
    });
}
