/*
 * Each test opens a panel in a real window and plays a script of taps, drags, waits and checks on
 * it. open() shows the panel, whose configUI() fills it and sets its handlers; play() then hands
 * the script to a Driver and draws frames on a clock that it advances itself. The window, the
 * content and the layouts are set up once, by the first call of window(), and all tests share
 * them. That call has to come before any panel or alert is made.
 */
#include <gtest/gtest.h>

#include <fstream>

#include "core/alert/Alert.h"
#include "core/figure/SkeletonSprite.h"
#include "core/mvc/registry.h"
#include "core/res/DecodeUtil.h"
#include "core/res/Style.h"
#include "core/sys/Global.h"
#include "core/ui/controls/Page.h"
#include "core/ui/panels/PanelView.h"
#include "core/ui/panels/Screen.h"
#include "devkit/driver/Driver.h"
#include "devkit/driver/SampleContent.h"
#include "devkit/packer/layouts.h"
#include "devkit/paths.h"
#include "engine/base/Clock.h"
#include "engine/base/Timer.h"
#include "engine/display/Stage.h"
#include "engine/display/Tween.h"
#include "engine/io/Files.h"
#include "engine/system/Window.h"
#include "engine/system/device.h"
#include "layouts/gallery.h"
#include "layouts/item_slot.h"

// Every kind of element, panel and list, used as a player uses them. With GALLERY=folder pictures are
// written there; with PHONE=1 they are those of a phone, 640 points wide.

namespace {

// A section header after every ten entries.
struct RowCell : BcRowBaseCell {
    void configUI() override
    {
        // The text is read at the tap and not stored here, so after another fill() the toast names
        // the row that the cell shows now.
        entry_btn->onClick = [this] { Alert::showText(entry_title->text()); };
    }
    void fill(const Value& row) override
    {
        // Null for an ordinary row. Both parts are switched each time, because the cell may have
        // shown the other kind before.
        const auto* section = row.is<CellStyleData>();
        entry->visible(!section);
        header->visible(section);
        (section ? header_title : entry_title)->text(section ? section->data.text() : row.text());
    }
    // Headers and entries differ in height, so the answer is right only after fill() has chosen
    // between them.
    double height() const override { return header->visible() ? header->height() : entry->height(); }
    using BcRowBaseCell::height;
};

struct ItemCell : BcItemBaseCell {
    void fill(const Value& row) override
    {
        // Odd numbers show the coffee and even ones the gift, so that neighbours can be told
        // apart.
        itemImage->bg(row.integer() % 2 ? "item_coffee_1" : "item_gift_2");
        itemNum->text(row.text());
        itemSelect->visible(false);
    }
};

struct ListsPanel : GalleryListsBasePanel {
    void configUI() override
    {
        panelEffectType = PanelEffect::slide;
        rows->setCellRender<RowCell>();
        std::vector<Value> all;
        for (int i = 0; i < 10000; ++i) {
            // The header goes in before the entry with the same i. 10000 entries thus make 11000
            // rows, and every eleventh is a header, beginning with row 0.
            if (i % 10 == 0) all.push_back(Value::of(CellStyleData{"第 " + toText(i / 10 + 1) + " 天"}));
            all.push_back("第 " + toText(i) + " 行");
        }
        rows->dataProvider(all);
        const std::vector<int> few{1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12, 13, 14, 15, 16, 17, 18, 19, 20};
        // Both lists get the same cells and numbers; they differ in their layout alone.
        for (const auto& list : {heads, tiles}) {
            list->setCellRender<ItemCell>();
            list->dataProvider(few);
        }
    }
};

struct PromptPanel : GalleryPromptBasePanel {
    void configUI() override { panelType(PanelType::prompt); }
};

struct DialogPanel : GalleryDialogBasePanel {
    void configUI() override
    {
        panelType(PanelType::dialog);
        panelEffectType = PanelEffect::zoom;
        // Opens the prompt while this dialog stays, which puts two panels over the one below.
        btnOver->onClick = [] { Core::createObject<PanelScreen<PromptPanel>>().show(); };
    }
};

// One page of a pager: a person who plays an action when tapped.
struct PersonPage : GalleryPersonBasePanel {
    void configUI() override
    {
        add(person);
        person->place(320, 380);
        // A tap anywhere on the background starts the action, not just one on the person.
        bg->onTap([this] { person->doAction(Role::ATK, [this] { ++attacks; }); });
    }
    // The pager hands over one entry of its data. It serves as the title and as the name of the
    // figure, which starts out idle: "A0001" loads "A0001|idle".
    void setData(const Value& name)
    {
        title->text(name.text());
        person->initRes(name.text() + "|idle", {}, true, false);
    }
    Ref<Role> person = make<Role>();
    static inline int attacks = 0;
};

struct PagesPanel : GalleryPagesBasePanel {
    void configUI() override
    {
        panelEffectType = PanelEffect::slide;
        asked->setPageRender<PersonPage>();
        asked->y(570);
        asked->name("asked");
        add(asked);
        asked->refreshSkin("A0004");
        // Plays the server. The answer is put off with later(), so that it comes after the request
        // has returned, as a real one would.
        asked->sendToServerFun = [this] { engine::later([this] { asked->moveEnd("B0005"); }); };

        people->setPageRender<PersonPage>();
        people->isLoop = true;
        people->y(90);
        add(people);
        // The page renderer is set before the data, since the data is what calls for pages.
        people->data(Value::list({"A0001", "B0002", "A0003"}));
        btnNext->onClick = [this] { turn(Pager::Move::next); };
        btnPrevious->onClick = [this] { turn(Pager::Move::previous); };
    }
    void turn(Pager::Move way)
    {
        // moveEnd() is called without a direction, so the flag has to be set before it.
        people->moveFlag = way;
        people->moveEnd();
    }
    Ref<Page> people = make<Page>();
    Ref<SpecialPage> asked = make<SpecialPage>();
};

// Someone walks by. The people of the sample content only fight: this one has their parts and a walk of its own.
struct WalkPanel : GalleryWalkBasePanel {
    void configUI() override
    {
        // value() throws if the pack can't be read, so a missing figure ends the test here.
        const auto pack = engine::files::read({engine::Root::app, "assets/bones/A0004/bone.sp"});
        auto [description, texture, atlas] = DecodeUtil::decodeSkeleton(pack.value());
        std::string figure(engine::asText(description));
        // The path is relative: the test has to run in the project's root folder. If the file
        // can't be opened, the text is just empty.
        std::ifstream file("tests/gallery/walk.json");
        const std::string walk(std::istreambuf_iterator<char>(file), {});
        // Everything from "animations" to the end is replaced, so walk.json has to bring the
        // closing brackets of the whole figure too. A description without that word makes
        // replace() throw.
        figure.replace(figure.find("\"animations\""), std::string::npos, walk);
        auto walker =
            make<engine::Skeleton>(engine::SkeletonData::read(figure, engine::asText(atlas), DecodeUtil::decodeAtf(texture)));
        add(walker);
        walker->place(100, 900);
        walker->set("walk", true);
        walker->run(true);
        // The walk animation moves the limbs on the spot; this moves the figure from x = 100 to
        // 540.
        engine::Tween::run(walker.get(), 4, {{"x", 540}});
    }
};

struct ElementsPanel : GalleryElementsBasePanel {
    void configUI() override
    {
        panelEffectType = PanelEffect::slide;
        // The first tab is chosen below before its handler is set, so the second page has to be
        // hidden by hand.
        texts->visible(false);
        texts_long->text(
            std::string("很久以前，有一家小公司。"
                        "公司里只有一张桌子、一部电话和一位秘书。每天傍晚，窗外的城市亮起灯来，她就把当天的信件放进抽屉，"
                        "再把第二天要见的人写在纸上。后来公司大了，桌子多了，电话也多了，可是傍晚的灯光还是一样。"));
        tabs->select(0);
        tabs->onClick = [this] {
            buttons->visible(tabs->selectedIndex() == 0);
            texts->visible(tabs->selectedIndex() == 1);
        };
        buttons_btnDialog->onClick = [] { Core::createObject<PanelScreen<DialogPanel>>().show(); };
        buttons_btnLists->onClick = [] { Core::createObject<PanelScreen<ListsPanel>>().show(); };
    }
};

struct Gallery : testing::Test {
    // Made on the first call and never deleted, so the window lasts until the program ends,
    // whichever test comes first.
    static engine::Window& window()
    {
        static engine::Window& window = *[] {
            const bool isPhone = getenv("PHONE");
            // Has to come before the window, which is then made with the phone's width.
            if (isPhone) engine::device::simulate("AND");
            auto* window = new engine::Window({"gallery", isPhone ? 640 : 757, 1136, true});
            // Taken from the stage and not from the width asked for above, so it needs the window
            // to exist.
            Global::WIN_WIDTH = toInt(engine::Stage::instance().stageWidth());
            loadContent(paths::content());
            const Layouts layouts("tests/gallery", "src");
            std::ostringstream text;
            for (const auto& layout : layouts.all()) layout.tree.print(text);
            // The layouts of the gallery and those under src become one document, as if they had
            // been packed together. Panels are looked up in it, so this must be done before one is
            // created.
            Resource::addlayoutRes(Xml::parse("<all><ui>" + text.str() + "</ui></all>"));
            return window;
        }();
        return window;
    }

    template <class Panel> static void open()
    {
        // Called for its effect: creating the panel needs the layouts that window() loads.
        window();
        Core::createObject<PanelScreen<Panel>>().show();
    }

    void play(const std::string& script)
    {
        Driver::Setting setting;
        // Without GALLERY no function is set, and the shots in the scripts are not written to
        // files.
        if (const char* folder = getenv("GALLERY"))
            setting.savePicture = [folder](const std::string& name) { return window().save(std::string(folder) + "/" + name); };
        // The fonts have the letters of the language files, and not those of the gallery's own layout.
        Driver driver("allow A bitmap font lacks letters" + script, setting);
        // Time moves by 33 ms before each frame, whatever the real clock says, so a run shows the
        // same moments on a slow machine. The loop relies on the driver to end, by finishing the
        // script or by failing.
        while (!driver.over()) {
            clock.advance(33);
            window().frame();
        }
        EXPECT_TRUE(driver.failure().empty()) << driver.failure();
    }

    // A new one for each test. Nothing but play() moves it.
    engine::Clock::Manual clock;
};

}  // namespace

TEST_F(Gallery, Elements)
{
    open<ElementsPanel>();
    // The texts are hidden until tabs[1] is tapped, so their checks come after it. The last line
    // makes sure that closing takes the panel away.
    play(R"(
wait gallery_elements.tabs
sleep 700
tap gallery_elements.buttons.check
tap gallery_elements.buttons.radio_a
type gallery_elements.buttons.name 晨光贸易公司总部
expect gallery_elements.buttons.name 晨光贸易公司总部
shot elements.png
tap gallery_elements.tabs[1]
sleep 500
expect gallery_elements.texts.html 你有 2 封未读邮件
shot texts.png
drag gallery_elements.texts.long 0 -80
shot scrolled_text.png
tap gallery_elements.btn_close
gone gallery_elements.tabs
)");
}

TEST_F(Gallery, Lists)
{
    open<ListsPanel>();
    // Row 0 is the header of the first day, so row 5 is the entry with number 4, which the toast
    // must name.
    play(R"(
wait gallery_lists.rows[0]
sleep 700
shot lists.png
drag gallery_lists.rows 0 -170
drag gallery_lists.heads -200 0
drag gallery_lists.tiles 0 -60
shot scrolled.png
tap gallery_lists.rows[5].entry.btn
expect toast 第 4 行
sleep 100
shot toast.png
tap gallery_lists.btn_close
gone gallery_lists
)");
}

TEST_F(Gallery, DialogsOverEachOther)
{
    open<ElementsPanel>();
    // The prompt is opened from the dialog and the dialog from the first tab, so the script has to
    // go through them in this order. The early shot catches the dialog while it still zooms.
    play(R"(
tap gallery_elements.tabs[0]
sleep 700
tap gallery_elements.buttons.btn_dialog
sleep 200
shots zooming.png 1 0
tap gallery_dialog.btn_over
wait gallery_prompt
shot dialogs.png
)");
}

TEST_F(Gallery, Pagers)
{
    open<PagesPanel>();
    // The first pager moves on from A0001 to B0002. Dragging the second one sends its request, and
    // B0005 is the page given in answer to it.
    play(R"(
wait gallery_pages
sleep 1000
shot pages.png
tap gallery_pages.btn_next
sleep 300
expect gallery_person.title B0002
drag asked -200 0
expect asked B0005
sleep 300
shot turned.png
tap gallery_pages.btn_close
gone gallery_pages
)");
}

TEST_F(Gallery, Walk)
{
    open<WalkPanel>();
    // Five pictures at equal distances show the phases of the steps. Beyond the wait for the panel
    // nothing is checked here; the pictures are for the eye.
    play(R"(
wait gallery_walk
sleep 500
shot walk1.png
sleep 120
shot walk2.png
sleep 120
shot walk3.png
sleep 120
shot walk4.png
sleep 120
shot walk5.png
)");
}

TEST_F(Gallery, Alerts)
{
    // No panel is opened in this test, so the window has to be asked for directly.
    window();
    int chosen = -1;
    // Gets the index of the button that was tapped. It writes to a local variable, so a box with
    // this handler has to be answered before the test returns.
    const auto choose = [&](int button) { chosen = button; };
    Alert::messageBox("邮箱", "你有 <font color='#F0625D'>2</font> 封未读邮件。要现在领取吗？", {"取消", "领取"}, choose);
    play("wait btn1\nsleep 500\nshot messageBox.png\ntap btn1\ngone message_box\n");
    // btn1 is the second label, so index 1 comes back. The next box is answered with btn0, so the
    // 1 left here can't pass for its answer.
    EXPECT_EQ(chosen, 1);
    Alert::showBuyOkBaseUI("花费 50 钻石购买体力？", {"取消", "确定"}, choose);
    play("wait btn1\nsleep 500\nshot buyOK.png\ntap btn0\ngone buyOK_base\n");
    EXPECT_EQ(chosen, 0);
    Alert::wait();
    play("sleep 500\nshot waiting.png\n");
    Alert::confirm("连接已断开，请重新登录。");
    play("sleep 100\nshot confirm.png\n");
    Alert::showTexts({"第一条", "第二条 <font color='#F5B94A'>金色</font>", "第三条比较长一些的提示"});
    play("sleep 600\nshot toasts.png\n");
}
