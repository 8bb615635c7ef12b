/*
 * Draws a batch of textured, tinted quads with plain OpenGL in a single call, as a yardstick for
 * the engine's renderer. The constructor builds the program, a white texture, the buffers and a
 * fixed index list, and leaves them bound. The caller then fills vertices and calls show, which
 * uploads, draws and swaps. show binds only the program, so nothing else may change the other
 * bindings in between.
 */
#include "PlainQuads.h"

#include <SDL.h>

#include "engine/gpu/gl.h"

PlainQuads::PlainQuads(size_t quads) : vertices(quads * 4)
{
    benchWindow();
    glGetIntegerv(GL_VERTEX_ARRAY_BINDING, &arrayBefore_);
    glGetIntegerv(GL_ARRAY_BUFFER_BINDING, &bufferBefore_);
    const char* shaders[] = {
        "#version 300 es\nlayout(location = 0) in vec4 place; layout(location = 1) in vec4 tint; out vec2 at; out vec4 colour;"
        "void main() { gl_Position = vec4(place.x / 378.5 - 1.0, 1.0 - place.y / 568.0, 0.0, 1.0); at = place.zw; colour = tint; "
        "}",
        "#version 300 es\nprecision mediump float; uniform sampler2D picture; in vec2 at; in vec4 colour; out vec4 result;"
        "void main() { result = texture(picture, at) * colour; }"};
    program_ = glCreateProgram();
    for (int i = 0; i < 2; ++i) {
        unsigned shader = glCreateShader(i ? GL_FRAGMENT_SHADER : GL_VERTEX_SHADER);
        glShaderSource(shader, 1, &shaders[i], nullptr);
        glCompileShader(shader);
        glAttachShader(program_, shader);
    }
    glLinkProgram(program_);

    glGenTextures(1, &texture_);
    glActiveTexture(GL_TEXTURE0);
    glBindTexture(GL_TEXTURE_2D, texture_);
    engine::Bytes white(32 * 32 * 4, 255);
    glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, 32, 32, 0, GL_RGBA, GL_UNSIGNED_BYTE, white.data());
    // The default minifying filter wants mipmaps. With the one level given here the texture would
    // be incomplete and sample as black.
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);

    glGenVertexArrays(1, &array_);
    glGenBuffers(2, buffers_);
    glBindVertexArray(array_);
    glBindBuffer(GL_ARRAY_BUFFER, buffers_[0]);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, buffers_[1]);
    glVertexAttribPointer(0, 4, GL_FLOAT, false, sizeof(Vertex), nullptr);
    glVertexAttribPointer(1, 4, GL_UNSIGNED_BYTE, true, sizeof(Vertex), (void*)offsetof(Vertex, colour));
    glEnableVertexAttribArray(0);
    glEnableVertexAttribArray(1);
    std::vector<uint16_t> indices;
    // The two triangles share corners 0 and 2, so quad 1 gives 4, 5, 6, 4, 6, 7. Indices have 16
    // bits, so more than 16,384 quads would wrap round.
    for (size_t i = 0; i < quads; ++i)
        for (size_t corner : {0, 1, 2, 0, 2, 3}) indices.push_back(uint16_t(i * 4 + corner));
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, GLsizeiptr(indices.size() * 2), indices.data(), GL_STATIC_DRAW);
}

PlainQuads::~PlainQuads()
{
    glBindVertexArray(unsigned(arrayBefore_));
    glBindBuffer(GL_ARRAY_BUFFER, unsigned(bufferBefore_));
    glDeleteVertexArrays(1, &array_);
    glDeleteBuffers(2, buffers_);
    glDeleteTextures(1, &texture_);
    glDeleteProgram(program_);
}

void PlainQuads::show()
{
    glClear(GL_COLOR_BUFFER_BIT);
    glUseProgram(program_);
    glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(vertices.size() * sizeof(Vertex)), vertices.data(), GL_STREAM_DRAW);
    // Six indices for four vertices: 1,000 quads are 4,000 vertices and 6,000 indices. vertices
    // must not outgrow the count given to the constructor, or the draw would run past the index
    // list.
    glDrawElements(GL_TRIANGLES, GLsizei(vertices.size() / 4 * 6), GL_UNSIGNED_SHORT, nullptr);
    SDL_GL_SwapWindow(SDL_GL_GetCurrentWindow());
}
