/*
 * Follows text from markup to pixels and from the keyboard back into a string. HTML is split into
 * letters and styled pieces, which are broken into lines, shrunk or cut to fit a room and then
 * drawn. The input tests send keys, text and touches to the shared stage, which passes them to the
 * focused field. Many tests are tables whose last column is printed on failure. The expected
 * widths rest on the font's letter sizes, so another font would change the numbers.
 */
#include <gtest/gtest.h>

#include <ctime>

#include "TestWindow.h"
#include "devkit/Scratch.h"
#include "engine/base/text16.h"
#include "engine/io/Files.h"
#include "engine/text/MarkedText.h"
#include "engine/text/TextInput.h"
#include "engine/text/TextLayout.h"
#include "engine/text/fonts.h"

using namespace engine;

namespace {

// "letters{size colour b link}" for every piece.
std::string described(const MarkedText& marked)
{
    std::string result;
    size_t at = 0;
    // A piece stores where it ends but not where it begins, so the position carries over from
    // piece to piece. Letters behind the last piece would be missing from the result.
    for (const auto& [end, look] : marked.pieces) {
        for (; at < end; ++at) text16::append(result, marked.letters[at]);
        char colour[16];
        std::snprintf(colour, sizeof colour, "%x", look.color);
        result += "{" + std::to_string(int(look.size)) + " " + colour + (look.bold ? " b" : "");
        // A negative link number means that the piece is no link; otherwise it is an index into
        // the links of the whole text.
        if (look.link >= 0) result += " " + marked.links[size_t(look.link)];
        result += "}";
    }
    return result;
}

}  // namespace

TEST(Html, ReadsItsSubsetAndDropsTheRest)
{
    // In the row closed in the wrong order, the end of b also closes the font opened inside it. So
    // c is back at size 20 and not bold, and the later end of font finds nothing to close. Sizes
    // are held between 8 and 72: 900 becomes 72 and -3 becomes 8.
    static const struct {
        const char *html, *expected, *why;
    } rows[] = {
        {"a<FONT COLOR='#CC2929' SIZE=\"30\">b</font>c", "a{20 0}b{30 cc2929}c{20 0}", "either case, either quotes"},
        {"<font size=30>a<b>b<font color=0xff>c</font></b></font>", "a{30 0}b{30 0 b}c{30 ff b}", "nested, without quotes"},
        {"<b>a<font size='30'>b</b>c</font>d", "a{20 0 b}b{30 0 b}cd{20 0}", "closed in the wrong order"},
        {"<font size='900'>a</font><font size='-3'>b</font>", "a{72 0}b{8 0}", "no size beyond reason"},
        {"<a class='x' HREF = 'http://a/?b=1'>x</A>", "x{20 0 http://a/?b=1}", "a link among other attributes"},
        {"a<br/>b<BR>c\r\nd\re", "a\nb\nc\nd\ne{20 0}", "every kind of line end"},
        {"<i>a</i><img src='http://x/'><!-- b -->", "a{20 0}", "unknown tags are dropped"},
        {"I <3 you < me &lt;b&gt; &amp; &you;", "I <3 you < me <b> & &you;{20 0}", "what is no tag is text"},
        {"a<font size='30", "a<font size='30{20 0}", "a tag without end"},
        {"\x01\x7F\xFF", "\x7F\xEF\xBF\xBD{20 0}", "control characters and damaged bytes"},
    };
    for (const auto& row : rows) {
        MarkedText marked;
        // The second argument is the look of text outside all tags, here size 20 and colour 0.
        marked.readHtml(row.html, {.size = 20});
        EXPECT_EQ(described(marked), row.expected) << row.why;
    }
}

// At size 20 a Chinese character is 20 wide and a line 24 high.
TEST(TextField, BreaksLinesAndMeasuresAtOnce)
{
    // The columns are text, box width, lines and width of the widest line. In the comma row five
    // letters would fill 100, but the comma may not begin the second line, so the fifth letter
    // goes down with it and 80 remain. With the tab, the first letter ends at 20, the next stop is
    // at 40 and the second letter ends at 60. A box of width 5 still gets one letter a line, so
    // breaking comes to an end.
    static const struct {
        const char* text;
        double width;
        int lines;
        double textWidth;
        const char* why;
    } rows[] = {
        {"", 100, 0, 0, "nothing"},
        {"一二三四五", 100, 1, 100, "just fits"},
        {"一二三四五六", 100, 2, 100, "one too many"},
        {"一二三四五，六", 100, 2, 80, "no comma begins a line"},
        {"一二三四五 六", 100, 2, 100, "a blank at the end takes no room"},
        {"一\n\n二", 100, 3, 20, "an empty line counts"},
        {"一\t二", 100, 1, 60, "a tab leads to the next stop"},
        {"一二三四五六", 0, 1, 120, "a box without width does not wrap"},
        {"一二三", 5, 3, 20, "narrower than a letter"},
        {"一二三四🇨🇳", 100, 2, 80, "a flag is two letters, and stays whole"},
    };
    for (const auto& row : rows) {
        auto field = make<TextField>(row.width, 30, row.text, TextStyle{.size = 20});
        // Nothing is drawn and no loop turns before these questions, so the field has to lay
        // itself out when asked.
        EXPECT_EQ(field->lineCount(), row.lines) << row.why;
        EXPECT_NEAR(field->textBounds().width, row.textWidth, 0.01) << row.why;
        EXPECT_NEAR(field->textBounds().height, row.lines * 24, 0.01) << row.why;
    }
}

TEST(TextField, AlignsAndGrowsWithItsText)
{
    auto field = make<TextField>(100, 100, "一二", TextStyle{.size = 20, .align = "right", .valign = "center"});
    // Two letters are 40 wide and 24 high: right alignment gives x = 100 - 40 = 60, centring gives
    // y = (100 - 24) / 2 = 38.
    EXPECT_EQ(field->textBounds(), (Rect{60, 38, 40, 24}));
    field->autoSize(AutoSize::vertical);
    EXPECT_EQ(field->height(), 24);
    // Six letters need 120, more than the width of 100, so they take two lines of 24 and the
    // height follows to 48.
    for (int i = 0; i < 4; ++i) field->append("三");
    EXPECT_EQ(field->height(), 48);
    // Now the width follows the text on a single line, and the height goes back to the 100 the
    // field was made with.
    field->autoSize(AutoSize::horizontal);
    EXPECT_EQ(field->width(), 120);
    EXPECT_EQ(field->height(), 100);
}

// A digit is 0.555 of its size wide.
TEST(TextField, DrawsWhatHasNoRoomSmaller)
{
    // Six letters need 120 at size 20 but 96 at size 16, so they are shrunk. Eight would still
    // need 128 at 16, the smallest size for such a sentence here, so five letters and the … make
    // 96. A short text with a number may go lower: nine digits take 9 * 0.555 * 10 = 49.95 at size
    // 10. A number that does not fit before the … is dropped whole, which leaves two letters and
    // the …, 48 wide. In the HTML row both sizes shrink by 0.8: 3 * 32 + 16 = 112.
    static const struct {
        const char* text;
        double width, height, size;
        bool isCut;
        double textWidth;
        const char* why;
    } rows[] = {
        {"一二三四五", 100, 24, 20, false, 100, "just fits"},
        {"一二三四五六", 100, 24, 16, false, 96, "one too many"},
        {"一二三四五六七八", 100, 24, 16, true, 96, "what could not be read ends in …"},
        {"一二三四五六七八", 100, 50, 20, false, 100, "a second line has room"},
        {"一二三四五六七八九十一二三四五六七八九十", 100, 50, 16, true, 96, "a second line ends in …"},
        {"123456789", 90, 24, 18, false, 89.91, "a number stays on its line"},
        {"123456789", 90, 100, 18, false, 89.91, "though there is room for more of them"},
        {"123456789", 50, 24, 10, false, 49.95, "a number keeps its digits"},
        {"战力：123456", 60, 24, 10, false, 33.3, "and so does its line"},
        {"123456789金币", 100, 24, 14, false, 97.93, "and its unit"},
        {"第123届一二三四五六七八九十一二三四五六七八九十一二三四五六七八九十2025年", 150, 24, 16, true, 138.6,
         "a sentence is cut for all that"},
        {"一二三四五六七八九十一二三四五六七八九十一二三四五六七八九十123456789012", 100, 500, 16, false, 97.68,
         "and may break a number"},
        {"一二123456三四五六七八九十一二三四五六七八九十一二三四五六七八九十", 100, 24, 16, true, 48,
         "a number is not cut in two"},
        {"一二三四五六七八九十一二123456", 100, 45, 12, false, 96, "a caption of two lines keeps its number, too"},
        {"<font size='40'>一二三</font><font color='#FF0000'>四</font>", 112, 50, 32, false, 112, "HTML keeps its proportions"},
        {"一二三四五\n\n", 100, 24, 20, false, 100, "empty lines need no room"},
    };
    // One field serves all rows, so a smaller size or a cut left over from the row before would
    // show up as a wrong result.
    auto field = make<TextField>(0, 0, "", TextStyle{.size = 20});
    field->html(true);
    for (const auto& row : rows) {  // one after the other, as in the cell of a list
        field->width(row.width);
        field->room(row.width, row.height);
        field->text(row.text);
        // A line is 1.2 times as high as its letters, so the height of one line divided by 1.2
        // gives the size really used: 24 / 1.2 = 20.
        EXPECT_NEAR(field->textBounds().height / field->lineCount() / 1.2, row.size, 0.1) << row.why;
        EXPECT_EQ(field->isCut(), row.isCut) << row.why;
        EXPECT_NEAR(field->textBounds().width, row.textWidth, 0.2) << row.why;
    }
}

TEST(TextField, FindsALinkOnEveryLine)
{
    auto field = make<TextField>(100, 100, "一二<a href='x'>三<b>四</b>五六</a>七", TextStyle{.size = 20});
    field->html(true);
    ASSERT_EQ(field->links().size(), 1u);
    EXPECT_EQ(field->links()[0].href, "x");
    // Five letters fill the first line, so the link covers the last three there, from 40 to 100,
    // and one letter on the second. The bold letter in the middle does not split the first
    // rectangle.
    EXPECT_EQ(field->links()[0].places, (std::vector<Rect>{{40, 0, 60, 24}, {0, 24, 20, 24}}));
}

// The letter is a black square of some 30 points in the middle of its 40.
TEST(TextField, ShowsTheLinesThatHaveRoom)
{
    testWindow();
    // At size 40 a line is 48 high. The first one ends at 48 and fits into 50, the second would
    // end at 96 and is left out until the height is 100.
    auto field = make<TextField>(80, 50, "■■\n■", TextStyle{.size = 40, .color = 0xFF8000});
    field->place(100, 100);
    Stage::instance().add(field);
    EXPECT_EQ(pixelAt(120, 124), 0xFF8000u);
    EXPECT_EQ(pixelAt(160, 124), 0xFF8000u);
    EXPECT_EQ(pixelAt(120, 172), 0u);
    field->height(100);
    EXPECT_EQ(pixelAt(120, 172), 0xFF8000u);
    // The second line holds a single letter, so nothing is drawn at its right half.
    EXPECT_EQ(pixelAt(160, 172), 0u);
    field->text("");
    EXPECT_EQ(pixelAt(120, 124), 0u);
    field->destroy();
}

TEST(TextLayout, BearsEveryCharacter)
{
    TextLayout layout;
    std::string text;
    for (char32_t letter = 1; letter <= 0x10FFFF; ++letter) {
        text16::append(text, letter);
        // The characters are laid out in blocks of up to 0x8000. The last one, 0x10FFFF, also ends
        // a block, so none is left over when the loop stops.
        if (letter % 0x8000 != 0x7FFF) continue;
        layout.set(text, false, {}, 100, 60, AutoSize::vertical, {});
        EXPECT_GT(layout.lines().size(), 1u);
        text.clear();
    }
}

TEST(TextLayout, DrawsNoGlyphWithoutAPlace)
{
    TextLayout layout;
    TextPicture picture;
    // 1e308 is still a finite double but twice that is infinite, so the right-aligned letter has a
    // place in the first drawing and none in the second.
    layout.set("a", false, {.align = "right"}, 1e308, 30, AutoSize::none, {});
    layout.draw(1, picture);
    EXPECT_EQ(picture.patches.size(), 1u);
    // The same picture is used again, so the patch of the first drawing has to be gone as well.
    layout.draw(2, picture);
    EXPECT_EQ(picture.patches.size(), 0u);
}

TEST(TextField, HostileTextsEnd)
{
    // Repeats the part until the text has at least three million bytes.
    auto times = [](std::string_view part) {
        std::string text;
        while (text.size() < 3'000'000) text += part;
        return text;
    };
    std::clock_t start = std::clock();
    for (const char* part : {"<", "<b>", "<a href='", "</b>", "a", "<font size=9>a</font>", " ", "\xCC\x81", "&", "\t"}) {
        auto field = make<TextField>(50, 50, times(part));
        field->html(true);
        // Three million bytes in a narrow box could give far more lines, so this also checks that
        // their number is bounded.
        EXPECT_LE(field->lineCount(), 0x10000) << part;
    }
    for (const char* accent : {"\xCC\x81", "\xE3\x80\x80\xCC\x81"}) {  // on a letter, and each on a blank
        std::string text = "一二三四五六";
        // Ten thousand accents hang on what stands before them, so looking for the place to cut
        // must not go over them again and again.
        for (int i = 0; i < 10000; ++i) text += accent;
        auto field = make<TextField>(100, 30, text + "七八九十");
        field->room(100, 30);
        EXPECT_TRUE(field->isCut());
    }
    // std::clock counts processor time, so other programs on a busy machine hardly weigh on this
    // limit.
    EXPECT_LT(std::clock() - start, 5 * CLOCKS_PER_SEC);
}

TEST(BitmapFont, DrawsItsLettersAndLeavesTheRestToThePackagedFont)
{
    // The ids 49 and 50 are the digits 1 and 2. The font is made for size 10, so at size 20 an
    // advance of 7 becomes 14 and "11" is 28 wide.
    const char* description =
        "<font><info size='10'/><common lineHeight='12' base='10'/><chars>"
        "<char id='49' x='0' y='0' width='6' height='10' xoffset='0' yoffset='0' xadvance='7'/>"
        "<char id='50' x='99' y='0' width='6' height='10' xoffset='0' yoffset='0' xadvance='7'/></chars></font>";
    ASSERT_TRUE(fonts::addBitmap("digits", Texture::ofColour(16, 16, 0xFFFFFF), description));
    auto field = make<TextField>(200, 30, "11", TextStyle{.font = "digits", .size = 20});
    EXPECT_EQ(field->textBounds().width, 28);
    field->text("1一");
    // The digit comes from the bitmap font with 14, the Chinese letter from the packaged font with
    // 20.
    EXPECT_EQ(field->textBounds().width, 34);
    field->text("2");
    EXPECT_NE(field->textBounds().width, 14) << "its picture lies outside the texture";

    fonts::removeBitmap("digits");
    field->text("1一");
    // Both letters now come from the packaged font, where a digit of this size is about 11 wide.
    EXPECT_NE(field->textBounds().width, 34);
    // A description without sizes is refused, and the name must not stay registered after that.
    EXPECT_FALSE(fonts::addBitmap("digits", Texture::ofColour(16, 16, 0xFFFFFF), "<font><chars/></font>"));
    EXPECT_FALSE(fonts::hasBitmap("digits"));
}

TEST(PackagedFont, IsThatOfTheContentIfItHasOne)
{
    const Scratch content;
    files::setRoots(content.folder, content.folder);
    const Path own(Root::app, "assets/font/NotoSansCJK-Bold.ttc");
    // One byte is enough, for the choice goes by the file being there and not by what is in it.
    ASSERT_TRUE(files::write(own, Bytes(1)));
    EXPECT_EQ(fonts::packagedFile(true), own.full());
    EXPECT_NE(fonts::packagedFile(false), "") << "that of the system";
    // The roots are global, so later tests would otherwise look into the folder of this one.
    files::setRoots("", "");
}

// Puts a focused field on the shared stage for each test. Adding comes before focusing, because a
// field that is not on the stage does not take the focus.
class TextInputTest : public testing::Test {
protected:
    TextInputTest()
    {
        Stage::instance().add(input);
        input->focus();
    }
    // The stage outlives the test, so the field has to go; if a test has put another one into
    // input, it is that one which is destroyed here.
    ~TextInputTest() override { input->destroy(); }

    void type(const std::string& text) { Stage::instance().onText(text); }
    void press(std::initializer_list<int> codes, bool shift = false)
    {
        for (int code : codes) Stage::instance().onKey({code, false, shift});
    }

    Ref<TextInput> input = make<TextInput>(200, 30);
};

TEST_F(TextInputTest, Edits)
{
    constexpr int backspace = 8, end = 35, home = 36, left = 37, right = 39, del = 46;
    input->text("公司");
    type("名a");
    // The first backspace removes the a, two steps left lead between the two letters of 公司, and
    // the second backspace removes 公.
    press({backspace, left, left, backspace});
    EXPECT_EQ(input->text(), "司名");
    press({home, right}, true);  // selects the first
    type("😀");
    EXPECT_EQ(input->text(), "😀名");
    // The first delete removes 名 and the second finds nothing behind the caret. One backspace
    // takes the whole 😀, though it is two units long, and the last one meets an empty text.
    press({del, del, end, backspace, backspace});
    EXPECT_EQ(input->text(), "");
    input->text("gift");
    input->select(0, 4);
    // The composed letters do not touch the text or replace the selection in it; that happens when
    // the final text arrives.
    Stage::instance().onCompose("zhong");
    EXPECT_EQ(input->text(), "gift") << "not yet decided";
    type("中");
    EXPECT_EQ(input->text(), "中");
}

TEST_F(TextInputTest, TakesOnlyWhatIsAllowed)
{
    // An empty pattern allows everything and a limit of 0 means none. Each ^ switches between
    // allowing and excluding: in the third row a-z is allowed, m-p is taken out, n is let in
    // again, and the backslash makes the hyphen a plain sign. The limit counts units, of which 😀
    // needs two. With a limit of 2 it no longer fits behind the a, and the b after it is dropped
    // too, although there is room for it.
    static const struct {
        const char* allowed;
        int most;
        const char *typed, *expected, *why;
    } rows[] = {
        {"0-9a-f", 0, "x1Fg2f\n", "12f", "ranges"},
        {"^<>", 0, "<b>1", "b1", "all but these"},
        {"a-z^m-p^n\\-", 0, "kmn-o", "kn-", "exceptions, and the sign itself"},
        {"", 3, "a😀b", "a😀", "a character of two units"},
        {"", 2, "a😀b", "a", "is not split"},
    };
    for (const auto& row : rows) {
        input->text("");
        input->restrict(row.allowed);
        input->maxChars(row.most);
        type(row.typed);
        EXPECT_EQ(input->text(), row.expected) << row.why;
    }
}

TEST_F(TextInputTest, LosesTheFocusWithTheScreen)
{
    auto other = make<TextInput>(200, 30);
    other->focus();
    EXPECT_TRUE(input->focused()) << "the other one is not on screen";
    Stage::instance().add(other);
    other->focus();
    EXPECT_FALSE(input->focused());
    type("a");
    // Joining both texts shows that the letter arrived once and not in both fields.
    EXPECT_EQ(other->text() + input->text(), "a");

    other->visible(false);
    type("b");
    // Hiding does not need to be announced: the text goes nowhere and the field has lost the
    // focus.
    EXPECT_EQ(other->text(), "a");
    EXPECT_FALSE(other->focused());

    other->visible(true);
    other->focus();
    other->destroy();
    type("c");
    // The focus does not fall back to the field that had it before.
    EXPECT_EQ(input->text(), "");
}

TEST_F(TextInputTest, TabGoesRoundThoseThatCanBeReached)
{
    std::vector<Ref<TextInput>> others;
    for (double y : {100, 200, 300}) {
        Stage::instance().add(others.emplace_back(make<TextInput>(200, 30)));
        others.back()->y(y);
    }
    others[0]->visible(false);
    input->focus();
    // The fields stand at 0, 100, 200 and 300, and the one at 100 is hidden. Tab goes to 200, to
    // 300 and round to 0; with shift it goes from 0 back to 300.
    for (auto [shift, next] : {std::pair(false, others[1]), {false, others[2]}, {false, input}, {true, others[2]}}) {
        Stage::instance().onKey({.code = 9, .shift = shift});
        EXPECT_TRUE(next->focused()) << next->y();
    }
    for (auto& other : others) other->destroy();
}

TEST_F(TextInputTest, AFoldedLineIsEditedRowByRow)
{
    constexpr int home = 36, up = 38, down = 40;
    input->destroy();
    Stage::instance().add(input = make<TextInput>(110, 60, TextStyle{.size = 25, .wordWrap = true}));  // two rows of four
    input->focus();
    // The ten letters fold into rows of four, four and two. Setting the text leaves the caret at
    // its end, so the last two rows are in view and a touch at y = 15 hits the second row. There x
    // = 30 is nearest to the edge at 25, behind the fifth letter. After home the first row is in
    // view again, and y = 45 hits the second.
    const struct {
        std::initializer_list<int> keys;
        std::optional<Point> touch;
        const char *expected, *why;
    } rows[] = {
        {{up}, {}, "一二三四五六|七八九十", "a row up"},
        {{home, down, down, down}, {}, "一二三四五六七八九十|", "no further than the end"},
        {{}, Point{30, 15}, "一二三四五|六七八九十", "the first row has scrolled away"},
        {{home}, Point{55, 45}, "一二三四五六|七八九十", "and has come back"},
    };
    for (const auto& row : rows) {
        input->text("一二三四五六七八九十");
        press(row.keys);
        if (row.touch)
            for (TouchPhase phase : {TouchPhase::began, TouchPhase::ended}) Stage::instance().touch(phase, *row.touch);
        type("|");
        EXPECT_EQ(input->text(), row.expected) << row.why;
    }
}

TEST_F(TextInputTest, TouchesGiveAndTakeTheFocus)
{
    Clock::Manual clock;
    // By default a second passes before a tap, so that two taps in a row are not taken for a
    // double tap. The clock moves by hand, which makes this independent of the machine's speed.
    const auto tap = [&](double y, double later = 1000, double x = 30) {  // behind the first letter
        clock.advance(later);
        for (int turn = 0; turn < 3; ++turn) Loop::instance().step(0);
        for (TouchPhase phase : {TouchPhase::began, TouchPhase::ended}) Stage::instance().touch(phase, {x, y});
    };
    // Whether a tap selects shows in what the typed a does: it replaces a selection but is
    // inserted at a caret.
    const struct {
        void (TextInput::*set)(std::string_view);
        const char* written;
        int taps;
        const char *expected, *why;
    } rows[] = {
        {&TextInput::text, "", 1, "a", "the first tap selects the program's text"},
        {&TextInput::text, "", 2, "一a二三四", "the next one places the caret"},
        {&TextInput::prompt, "", 2, "a", "a prompt is selected by every tap"},
        {&TextInput::prompt, "五六", 1, "五a六", "what the player wrote is not"},
    };
    for (const auto& row : rows) {
        ((*input).*row.set)("一二三四");
        input->focus();
        type(row.written);
        // y = 500 lies below the field, so this tap takes the focus away.
        tap(500);
        EXPECT_FALSE(input->focused());
        for (int i = 0; i < row.taps; ++i) tap(15);
        EXPECT_TRUE(input->focused());
        type("a");
        EXPECT_EQ(input->text(), row.expected) << row.why;
    }

    tap(500);
    tap(15);
    tap(15, 200);
    type("zoe");
    EXPECT_EQ(input->text(), "zoe") << "a double tap selects whatever stands there";
    tap(15);
    // x = 3 lies before the first letter, so in spite of the 200 ms this is no double tap, and the
    // a goes to the front.
    tap(15, 200, 3);
    type("a");
    EXPECT_EQ(input->text(), "azoe") << "a tap on another letter places the caret";
}
