/*
 * Lists the portraits in rows and asks the server to wear the one tapped. The view listens, opens
 * and then sends for the list; the answer comes back as a notification and passes through
 * faceRows() to the panel. Each row cell hands its entries to five proxies, and a proxy handles
 * the tap on its own portrait.
 */
#include "features/company/ChangeFaceView.h"

#include "core/alert/Alert.h"
#include "core/mvc/registry.h"
#include "core/res/URLConst.h"
#include "core/utils/DataUtil.h"
#include "features/company/CompanyMessage.h"
#include "features/company/IconOrBorderInfoData.h"
#include "model/orders.h"
#include "widgets/pictures.h"

DEFINE_SCREEN(changeFaceView, ChangeFaceView)

namespace {

// Must equal the number of places that BcFaceCell gathers, for the cell reads no further: in a row
// of six the last portrait would not be seen.
constexpr size_t FACES_IN_ROW = 5;

class BcFaceProxy : public BcFaceBaseProxy {
public:
    using BcFaceBaseProxy::BcFaceBaseProxy;

    void init() override
    {
        BcFaceBaseProxy::init();
        targetGroup->onTap({this, &BcFaceProxy::pick});
    }

    void setData(const IconOrBorderInfoData* face)  // null: the place is empty
    {
        targetGroup->visible(face != nullptr);
        if (!face) return;
        face_ = *face;
        showPicture(faceImage, URLConst::getHeadStr(face_.res));
        faceLocked->visible(face_.isLocked());
    }

private:
    void pick()
    {
        // A locked portrait only tells its description; nothing is sent and the panel stays open.
        if (face_.isLocked()) return Alert::showText(face_.desc);
        CompanyCGMessage::CG_COMPANY_ICON(face_.id);
        View::changeFaceView().close();
    }

    IconOrBorderInfoData face_;
};

// A row of portraits, or the divider.
class BcFaceCell : public BcFaceRowBaseCell {
    void configUI() override
    {
        for (const Ref<Group>& place : {face1, face2, face3, face4, face5}) faces_.push_back(make<BcFaceProxy>(place));
    }

    void fill(const Value& row) override
    {
        const bool isDivider = row.is<CellStyleData>();
        divider->visible(isDivider);
        height(isDivider ? divider->height() : face1->height());
        // An entry that is no portrait gives null, which hides its place, so short rows leave
        // nothing behind from an earlier fill.
        for (size_t i = 0; i < faces_.size(); ++i) faces_[i]->setData(row[i].is<IconOrBorderInfoData>());
    }

    std::vector<Ref<BcFaceProxy>> faces_;
};

// Sorts first, so that both parts keep the order of ids. With 1 locked and 3 and 2 free, the
// sequence is 2, 3, divider, 1. The divider is there even when nothing is locked.
std::vector<Value> faceRows(std::vector<IconOrBorderInfoData> faces)
{
    Order::byId(faces);
    std::vector<Value> sequence;
    for (const IconOrBorderInfoData& face : faces)
        if (face.isCanSet == 1) sequence.push_back(Value::of(face));
    sequence.push_back(Value::of(CellStyleData{}));
    for (const IconOrBorderInfoData& face : faces)
        if (face.isLocked()) sequence.push_back(Value::of(face));
    return DataUtil::getDoubleDimensionalArr(sequence, FACES_IN_ROW);
}

}  // namespace

void ChangeFacePanel::configUI() { pickFrom<BcFaceCell>(changeFaceGroup_listFace); }

void ChangeFaceView::request()
{
    // From now on, not from opened(): the list may come while the panel waits for its turn.
    hear(NotificationConst::NOTIFY_OPEN_CHANGE_FACE,
         [this](const Notification& note) { panel().setData(faceRows(note.args[0].as<std::vector<IconOrBorderInfoData>>())); });
    open();
    CompanyCGMessage::CG_COMPANY_ICON_LIST();
}
