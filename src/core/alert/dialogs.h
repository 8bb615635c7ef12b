#pragma once
#include "core/alert/Alert.h"
#include "core/ui/panels/PanelView.h"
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

class MessageBoxPanel : public DialogPanel<MessageBoxBasePanel> {
public:
    void setData(const std::string& title, const std::string& html, const std::vector<std::string>& labels, Alert::Chosen chosen);
    Ref<Button> btns(int index) const { return buttons_.btns(index); }

private:
    void configUI() override;
    DialogButtons buttons_;
};

class BuyOKBasePanel : public PromptPanel<BuyOKBaseBasePanel> {
public:
    void setData(const std::string& text, const std::vector<std::string>& labels, Alert::Chosen chosen);
    Ref<Button> btns(int index) const { return buttons_.btns(index); }

private:
    void configUI() override;
    DialogButtons buttons_;
};

class BaseDialogPanel : public BaseDialogBasePanel {
public:
    void setData(const std::string& text) { baseDialogContents->text(text); }

private:
    void configUI() override;
};

// What it is told shows when it opens: while it still closes, the player sees what was there.
template <class Panel> class DialogView : public PanelScreen<Panel> {
public:
    template <class... Data> void setData(Data... data)
    {
        fill_ = [=, this] { this->panel().setData(data...); };
        if (this->isOpen()) fill_();
    }

private:
    void opened() override { fill_(); }
    void clear() override { fill_ = nullptr; }
    Callback<void()> fill_;
};

class MessageBoxView : public DialogView<MessageBoxPanel> {};
class BuyOKBaseView : public DialogView<BuyOKBasePanel> {
    void refresh() override { close(); }  // its price may no longer hold
};

// Closing it calls back once.
class BaseDialogView : public DialogView<BaseDialogPanel> {
public:
    Callback<void()> onClosing;

private:
    void closing() override { std::exchange(onClosing, nullptr)(); }
};

// A text that a tap beside it dismisses. It stands on the prompt layer, not among the panels.
class ConfirmationGroup : public Group {
public:
    void show(const std::string& text);
};
