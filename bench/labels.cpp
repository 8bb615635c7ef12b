/*
 * Compares text fields whose content keeps changing with direct use of HarfBuzz. Both sides take
 * texts from one prepared list and move through it with a running number, a hundred labels a
 * frame. The client sets the new text on its fields and draws the stage. The floor shapes the new
 * texts into stored glyph places, then writes the quads of all labels, changed or not, and shows
 * them through PlainQuads.
 */
#include <hb.h>

#include <array>

#include "PlainQuads.h"
#include "engine/display/Stage.h"
#include "engine/text/TextField.h"
#include "engine/text/fonts.h"

// A thousand labels of 12 characters, of which a hundred change in every frame: text fields, and a loop
// that shapes the same texts and writes the same quads.

namespace {

using namespace engine;

constexpr size_t labels = 1000, changing = 100, letters = 12;

// "战力 12345 排名 7" and the like.
std::vector<std::string> makeTexts()
{
    // i * 12 stays below 89999 (at most 83,988), so the numbers run from 10000 to 93988 and have
    // five digits throughout. With three characters before, three after and a last digit, each
    // text has the 12 characters that the floor makes room for.
    std::vector<std::string> texts;
    for (int i = 0; i < 7000; ++i)
        texts.push_back("战力 " + std::to_string(10000 + i * 12 % 89999) + " 排名" + std::to_string(i % 10));
    return texts;
}
const std::vector<std::string> texts = makeTexts();
// Four columns, with rows only 4 points apart so that all fit the window: label 5 goes to x = 188,
// y = 4, and the last row to y = 996.
Point placeOf(size_t label) { return {double(label % 4 * 188), double(label / 4 * 4)}; }

void labelsClient(benchmark::State& state)
{
    benchWindow();
    std::vector<Ref<TextField>> fields;
    for (size_t i = 0; i < labels; ++i) {
        fields.push_back(make<TextField>(188, 30, texts[i], TextStyle{.size = 20}));
        fields.back()->place(placeOf(i).x, placeOf(i).y);
        Stage::instance().add(fields.back());
    }
    // The first frame takes in all the new labels, so it is drawn before the timing starts.
    drawFrame();
    // Texts 0 to 999 are already shown, so the first change gives label 0 text 1000. A label's
    // next text is 1,000 further on, also where the list starts again, so it never gets the one it
    // has.
    size_t next = labels;
    for (auto _ : state) {
        for (size_t i = 0; i < changing; ++i, ++next) fields[next % labels]->text(texts[next % texts.size()]);
        drawFrame();
    }
    Stage::instance().removeAll(true);
}
BENCHMARK(labelsClient)->Name("labels/client")->Unit(benchmark::kMicrosecond);

void labelsFloor(benchmark::State& state)
{
    struct Letter {
        uint32_t glyph;
        float x, y;
    };
    struct Picture {
        float left, top, width, height, u, v, u2, v2;
    };
    hb_blob_t* file = hb_blob_create_from_file(fonts::packagedFile(false).c_str());
    hb_face_t* face = hb_face_create(file, 2);
    hb_font_t* font = hb_font_create(face);
    hb_buffer_t* buffer = hb_buffer_create();
    // One entry for each glyph of the face, so that a glyph number is an index and needs no
    // search. After hb_shape, codepoint holds that glyph number and no longer the character.
    std::vector<Picture> pictures(hb_face_get_glyph_count(face), {0, -16, 14, 18, 0, 0, 1, 1});
    std::vector<std::array<Letter, letters>> shown(labels);

    auto shape = [&](size_t label, const std::string& text) {
        hb_buffer_clear_contents(buffer);
        hb_buffer_add_utf8(buffer, text.data(), int(text.size()), 0, int(text.size()));
        // Sets direction, script and language from the text, which hb_shape needs and a cleared
        // buffer lacks.
        hb_buffer_guess_segment_properties(buffer);
        hb_shape(font, buffer, nullptr, 0);
        unsigned count = 0;
        const hb_glyph_info_t* infos = hb_buffer_get_glyph_infos(buffer, &count);
        const hb_glyph_position_t* positions = hb_buffer_get_glyph_positions(buffer, &count);
        float x = float(placeOf(label).x), y = float(placeOf(label).y) + 20;
        // A label has room for 12 glyphs and drops what goes beyond. If shaping gave fewer, the
        // last places would keep their former content.
        for (unsigned i = 0; i < count && i < letters; ++i) {
            shown[label][i] = {infos[i].codepoint, x, y};
            // The font has no scale set, so advances come in font units. In a face of 1,000 units
            // to the em, 1,000 * 0.02 gives 20 points, the client's text size.
            x += float(positions[i].x_advance) * 0.02f;
        }
    };
    for (size_t i = 0; i < labels; ++i) shape(i, texts[i]);

    PlainQuads quads(labels * letters);
    size_t next = labels;
    for (auto _ : state) {
        for (size_t i = 0; i < changing; ++i, ++next) shape(next % labels, texts[next % texts.size()]);
        PlainQuads::Vertex* v = quads.vertices.data();
        for (const auto& label : shown) {
            for (const Letter& letter : label) {
                const Picture& p = pictures[letter.glyph];
                float left = letter.x + p.left, top = letter.y + p.top, right = left + p.width, bottom = top + p.height;
                *v++ = {left, top, p.u, p.v, 0xFF000000};
                *v++ = {right, top, p.u2, p.v, 0xFF000000};
                *v++ = {right, bottom, p.u2, p.v2, 0xFF000000};
                *v++ = {left, bottom, p.u, p.v2, 0xFF000000};
            }
        }
        quads.show();
    }
    // HarfBuzz counts references: the font holds the face and the face holds the blob. Each object
    // made above therefore needs its own destroy.
    hb_buffer_destroy(buffer);
    hb_font_destroy(font);
    hb_face_destroy(face);
    hb_blob_destroy(file);
}
BENCHMARK(labelsFloor)->Name("labels/floor")->Unit(benchmark::kMicrosecond);

}  // namespace
