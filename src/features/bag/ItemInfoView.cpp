/*
 * Fills the dialog that tells where an item comes from, who wears it and what it goes into.
 * setData() turns the item's three lists into one sequence of headers and entries, has it cut into
 * rows of two and stretches the panel to the height it has added up. Each row's cell then shows
 * either a header or its entries, and ItemInfoProxy picks the pictures by the section written into
 * the entry.
 */
#include "features/bag/ItemInfoView.h"

#include <cmath>

#include "core/mvc/registry.h"
#include "core/res/URLConst.h"
#include "core/res/lang.h"
#include "core/ui/panels/stretch.h"
#include "core/utils/DataUtil.h"
#include "model/SecrConst.h"
#include "widgets/ItemProxy.h"
#include "widgets/pictures.h"

DEFINE_SCREEN(itemInfoView, ItemInfoView)

namespace {

// These numbers do double duty: they mark an entry's section in its type field and, less STAGES,
// index HEADERS. A new section needs a text there in the same position.
enum InfoSection : int32_t { STAGES = 1, WEARERS, PRODUCTS };

constexpr double INFO_HEADER_PITCH = 58, INFO_ROW_PITCH = 96, INFO_MOST_HEIGHT = 488;

// Another picture in its own shape, as large as it can be in the middle of a box.
void fitPicture(const Ref<SkinImage>& image, const std::string& texture, Rect box)
{
    // The texture is set first because its size decides the scale. A 200 by 100 picture in a box
    // of 100 by 100 gets the scale 0.5, becomes 100 by 50 and moves 25 down. Without a texture the
    // old size and place remain.
    image->bg(texture);
    if (!image->texture()) return;
    const double width = image->texture()->width(), height = image->texture()->height();
    const double scale = std::min(box.width / width, box.height / height);
    image->width(width * scale);
    image->height(height * scale);
    image->move(box.x + (box.width - image->width()) / 2, box.y + (box.height - image->height()) / 2);
}

class ItemInfoProxy : public BcIteminfoBaseProxy {
public:
    using BcIteminfoBaseProxy::BcIteminfoBaseProxy;

    void setData(const Value& record)
    {
        // Null for both slots of a header row and for the second slot after an odd last entry; the
        // slot is then hidden.
        const auto* entry = record.is<DescSimpleInfoData>();
        targetGroup->visible(entry != nullptr);
        if (!entry) return;
        // Read as a secretary's grade for WEARERS and as an item's quality for PRODUCTS; STAGES
        // make no use of it.
        const int32_t grade = entry->qualityOrType;
        nametext->text(entry->type == WEARERS ? SecrConst::getSecrName(entry->name, grade) : entry->name);
        showPicture(badge, entry->type == WEARERS ? URLConst::getSecrTypeRes(entry->secrType) : "");
        if (entry->type == STAGES)
            showPictures("", URLConst::getChapterBuilderN(entry->icon), "");
        else if (entry->type == WEARERS)
            showPictures(SecrConst::getSecrFaceBaseRes(grade), entry->icon, URLConst::getSecrQualityRes(grade));
        else
            showPictures(URLConst::getItemBaseRes(grade), entry->icon, URLConst::getItemQualityRes(grade));
    }

private:
    void showPictures(const std::string& ground, const std::string& picture, const std::string& frame)
    {
        showPicture(base, ground);
        showPicture(quality, frame);
        fitPicture(image, picture, {base->x(), base->y(), base->width(), base->height()});
    }
};

// The header of a section, or up to two of its entries.
class BcIteminfoCell : public BcIteminfoRowBaseCell {
    using BcIteminfoRowBaseCell::height;
    // Header rows are lower than entry rows, so the height depends on the row's data.
    double height() const override { return data().is<CellStyleData>() ? header->height() : slot0->height(); }

    void fill(const Value& row) override
    {
        const auto* marker = row.is<CellStyleData>();
        header->visible(marker != nullptr);
        // PRODUCTS, for one, is 3 and gives index 2, the last text.
        if (marker) header_dividerTips->text(getLang(HEADERS[marker->data.integer() - STAGES]));
        make<ItemInfoProxy>(slot0)->setData(row[0]);
        make<ItemInfoProxy>(slot1)->setData(row[1]);
    }

    static constexpr const char* HEADERS[] = {"lang_34", "lang_35", "lang_36"};
};

}  // namespace

void ItemInfoPanel::configUI() { selectSpirit_infoList->setCellRender<BcIteminfoCell>(); }

void ItemInfoPanel::setData(const ItemInfoData& item)
{
    make<ItemProxy>(selectSpirit_selectIcon)->setData(item, false);
    selectSpirit_selectName->text(item.name);

    std::vector<Value> sequence;
    double height = 0;
    const auto addSection = [&](int32_t section, const std::vector<DescSimpleInfoData>& entries) {
        if (entries.empty()) return;
        // Three entries need two rows: 58 + 96 * 2 = 250. This counts on every section starting on
        // a new row, with its header alone in one. An empty section adds neither header nor
        // height.
        height += INFO_HEADER_PITCH + INFO_ROW_PITCH * std::ceil(entries.size() / 2.0);
        sequence.push_back(Value::of(CellStyleData{section}));
        // Copied, because the item is const and the section replaces whatever type the entry came
        // with.
        for (DescSimpleInfoData entry : entries) {
            entry.type = section;
            sequence.push_back(Value::of(std::move(entry)));
        }
    };
    addSection(STAGES, item.stageSis);
    addSection(WEARERS, item.secrSis);
    addSection(PRODUCTS, item.itemSis);
    selectSpirit_infoList->showFromTop(DataUtil::getDoubleDimensionalArr(sequence, 2));
    selectSpirit_empty->visible(sequence.empty());
    // Two sections of four entries add up to 500 and are held at 488. With no entries the height
    // is that of one row, 96, instead of 0.
    stretchTo(*this, *selectSpirit_infoList, std::clamp(height, INFO_ROW_PITCH, INFO_MOST_HEIGHT));
}
