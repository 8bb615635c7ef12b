#pragma once
#include "core/alert/Alert.h"
#include "core/ui/PanelView.h"
#include "layouts/base_dialog.h"
#include "layouts/buyOK_base.h"
#include "layouts/message_box.h"

// The dialogs behind Alert. Call that: it fills them and tells which button was pressed.

// A row of buttons along a dialog's bottom. Each dialog has its own, and its own answer.
class DialogButtons {
public:
    void showBtn(BasePanel& panel, const std::vector<std::string>& labels, Alert::Chosen chosen);
    Ref<Button> btns(int index) const
    {
        return index >= 0 && size_t(index) < buttons_.size() ? buttons_[size_t(index)] : nullptr;
    }

private:
    void pressed(int index);
    std::vector<Ref<Button>> buttons_;
    Alert::Chosen chosen_;
};

class MessageBoxPanel : public MessageBoxBasePanel {
public:
    void setData(const std::string& title, const std::string& html, const std::vector<std::string>& labels, Alert::Chosen chosen);
    Ref<Button> btns(int index) const { return buttons_.btns(index); }

private:
    void configUI() override;
    DialogButtons buttons_;
};

class BuyOKBasePanel : public BuyOKBaseBasePanel {
public:
    void setData(const std::string& text, const std::vector<std::string>& labels, Alert::Chosen chosen);
    Ref<Button> btns(int index) const { return buttons_.btns(index); }

private:
    void configUI() override;
    DialogButtons buttons_;
};

class BaseDialogPanel : public BaseDialogBasePanel {
    void configUI() override;
};

class MessageBoxView : public PanelScreen<MessageBoxPanel> {
public:
    void setData(const std::string& title, const std::string& html, const std::vector<std::string>& labels, Alert::Chosen chosen)
    {
        panel().setData(title, html, labels, std::move(chosen));
    }
};

class BuyOKBaseView : public PanelScreen<BuyOKBasePanel> {
public:
    void setData(const std::string& text, const std::vector<std::string>& labels, Alert::Chosen chosen)
    {
        panel().setData(text, labels, std::move(chosen));
    }
};

// A plain text; closing it calls back once.
class BaseDialogView : public PanelScreen<BaseDialogPanel> {
public:
    void setData(const std::string& text, Callback<void()> closed = {});

private:
    void closing() override { std::exchange(closed_, nullptr)(); }
    Callback<void()> closed_;
};

// A text that a tap beside it dismisses. It stands on the prompt layer, not among the panels.
class ConfirmationGroup : public Group {
public:
    void show(const std::string& text);
};
