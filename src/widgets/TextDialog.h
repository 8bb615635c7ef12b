#pragma once
#include "core/alert/Alert.h"
#include "core/ui/controls/Input.h"
#include "core/ui/panels/PanelView.h"

// A dialog that asks for one line of text; text_dialog.xml has its parts. The input shows a prompt, which typing replaces.
// With nothing typed the button only repeats the prompt as a toast.
//
//     class NoticePanel : public TextDialogPanel<NoticeBasePanel> {
//         void configUI() override { ask(PanelType::dialog, searchGroup_textInput, *searchGroup_btnOK, getLang("lang_98")); }
//         void entered(const std::string& text) override { sendNotice(text); }
//     };
//     class NoticeView : public TextDialog<NoticePanel> {};
template <class Layout> class TextDialogPanel : public Layout {
public:
    void setData() { input_->text(""); }
    void effectComplete()
    {
        input_->clearFocus();
        input_->prompt(prompt_);
    }

protected:
    void ask(PanelType type, Ref<Input> input, BaseButton& confirm, std::string prompt)  // in configUI()
    {
        this->panelType(type);
        this->panelEffectType = PanelEffect::zoom;
        input_ = std::move(input);
        prompt_ = std::move(prompt);
        confirm.onClick = {this, &TextDialogPanel::confirmed};
    }
    virtual void entered(const std::string& text) = 0;  // as it was typed; the dialog stays open

private:
    void confirmed()
    {
        const std::string text = input_->text();
        if (text.empty() || text == prompt_) return Alert::showText(prompt_);
        entered(text);
    }

    Ref<Input> input_;
    std::string prompt_;
};

template <class Panel> class TextDialog : public PanelScreen<Panel> {
    void opened() override { this->panel().setData(); }
    void settled() override { this->panel().effectComplete(); }
};
