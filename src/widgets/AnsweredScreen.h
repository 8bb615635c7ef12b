#pragma once
#include "core/ui/panels/PanelView.h"

// A screen that opens with the answer to its request, and is filled again by every later one.
template <class Panel, class Answer> class AnsweredScreen : public PanelScreen<Panel> {
protected:
    void ask(void (*send)(), uint32_t answer)  // in request()
    {
        this->hear(answer, {this, &AnsweredScreen::onShowPanel});
        send();
    }

private:
    void onShowPanel(const Notification& note)
    {
        this->panel().setData(note.args[0].as<Answer>());
        this->open();
    }
};
