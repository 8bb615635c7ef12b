#pragma once
#include "widgets/ItemProxy.h"
#include "widgets/heads.h"

// A row that is one square, for any row that an ItemProxy shows. `Base` is the class of another layout that uses item_slot.
template <class Base = BcItemBaseCell> class ItemCellOf : public Base {
public:
    Ref<ItemProxy> _itemProxy;
    void itemSelected(bool selected) { _itemProxy->itemSelected(selected); }

    void destroy() override
    {
        Base::destroy();
        _itemProxy = nullptr;  // it holds this cell
    }

protected:
    void bind() override
    {
        Base::bind();
        _itemProxy = make<ItemProxy>(this);
    }
    void fill(const Value& row) override { _itemProxy->setData(row); }
};
using ItemBaseCell = ItemCellOf<>;

// The same with a tip while it is held.
class ItemBaseCellTip : public ItemBaseCell {
protected:
    void configUI() override { _itemProxy->tip(true); }
};

// A row that is one head, with a word across it that is hidden at first.
class CharSelectBaseCell : public BcCharSelectBaseCell {
public:
    Ref<SecretaryHeadProxy> head;

protected:
    void bind() override
    {
        BcCharSelectBaseCell::bind();
        head = make<SecretaryHeadProxy>(faceGroup);
        faceGroup_charState->visible(false);
    }
    void fill(const Value& row) override { head->setData(row); }
};
