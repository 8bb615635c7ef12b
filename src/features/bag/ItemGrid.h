#pragma once
#include "layouts/bag.h"
#include "widgets/ItemProxy.h"

// Stacks in a grid under tabs, one of them chosen and told in detail: all that the bag and the fragments have in common.
class ItemGrid : public ItemGridBaseProxy {
public:
    ItemGrid(Ref<Group> page, uint32_t cellTapped);  // the notification that its cells send
    void init() override;

    void setData(Value stacks);  // from the top, with the first one chosen
    void follow(Value stacks);   // after a change of the bag: the chosen stack stays so, wherever it now stands
    void select(int index);
    void dropFrame();

    const ItemInfoData* selectedItemInfo() const { return selected_.is<ItemInfoData>(); }  // null in an empty grid
    const Value& selected() const { return selected_; }
    Callback<void(const ItemInfoData&)> onSelected;  // for the details that only one of the pages has

private:
    void showStacks(Value stacks);
    int placeOfSelected() const;
    void frame(bool shown);
    void updateSelectedItemInfo(const ItemInfoData& item);
    void sell();

    uint32_t cellTapped_;
    Ref<ItemProxy> icon_;
    Value selected_;
};

// The panel of a layout that uses "item_grid".
template <class Base, uint32_t cellTapped> class ItemGridPanel : public Base {
public:
    Ref<ItemGrid> grid;

    void destroy() override
    {
        Base::destroy();
        grid = nullptr;  // it holds this panel
    }

protected:
    void bind() override
    {
        Base::bind();
        this->panelEffectType = PanelEffect::slide;
        grid = make<ItemGrid>(this, cellTapped);
    }
};

std::string greenOrRed(const std::string& text, bool isEnough);
