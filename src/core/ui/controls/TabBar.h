#pragma once
#include "core/ui/controls/Component.h"
#include "core/ui/controls/buttons.h"

// A row or column of tabs, one of them selected.
class TabBar : public Component {
public:
    using Component::styleName;
    void styleName(const std::string& path) override;

    Callback<void(TabBar&)> onClick;  // a tab was chosen, also the one that was selected

    void texts(std::vector<std::string> texts);       // one tab for each, as they are
    void textGroup(const std::string& languageKeys);  // joined by commas
    void addText(const std::string& text);
    void removeTab(size_t index);  // and all behind it
    void removeAll() { texts({}); }

    int selectedIndex() const { return selected_; }
    void selectedIndex(int index);  // as if it was tapped; nothing when there is no such tab
    void select(int index);         // without onClick
    Button* tab(int index);         // null when there is no such tab

    void gap(int value) { change(gap_, value, Stale::layout); }
    void destroy() override;

protected:
    void draw() override;

private:
    Ref<Button> makeTab();

    std::vector<std::string> texts_;
    std::vector<Ref<Button>> tabs_;
    Ref<engine::Texture> up_, down_, disabled_;
    engine::TextStyle font_;
    Button::Offsets offsets_;
    std::string textGroup_;
    Rect grid_;
    double widest_ = 0;  // tabs share the bar's width, up to this; 0: each is as wide as its picture
    int gap_ = 0, selected_ = 0;
    bool vertical_ = false;
};
