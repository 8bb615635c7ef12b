#pragma once
#include "core/ui/controls/Group.h"

// A row that is a divider or a section header instead of an entry.
struct CellStyleData {
    Value data;
};

// The base of a list's rows, built from a layout. Rows are reused while the list scrolls: a cell shows
// only what its data says. Its height is its layout's; a cell that is another for some rows says so.
//
//     class MailBaseCell : public BcMailBaseCell {
//         void fill(const Value& row) override { mailTitle->text(row.as<MailInfoData>().title); }
//     };
class BaseCell : public Group {
public:
    explicit BaseCell(std::string layout) : layout_(std::move(layout)) {}

    const Value& data() const { return data_; }
    void data(Value row);
    int index() const { return index_; }
    void destroy() override;

protected:
    void init() override;
    virtual void configUI() {}  // handlers, once the components stand
    virtual void fill(const Value& row) = 0;
    virtual void clear() {}  // the list throws the cell away

private:
    friend class List;

    std::string layout_;
    Value data_;
    int index_ = -1;
};
