#pragma once

#include <GLES/gl.h>

#include <cstdint>
#include <vector>

namespace engine::gl {

/// Binds only when the name differs from the bound one or is 0.
void bindTexture(GLuint name);
GLuint boundTexture();
/// Deletes a texture from any thread: the frame thread does it with the next frame.
void deleteTexture(GLuint name);
void deleteWaitingTextures();

/// 0 without a context.
int maxTextureSize();

/// The context is gone, and every name in it.
void forgetContext();
/// Changes with every lost context: names from an older one must not be used or deleted.
int contextNumber();

/// Lets a texture be drawn into and read back.
class Framebuffer {
public:
    Framebuffer(GLuint texture, int width, int height, bool withStencil);
    ~Framebuffer();
    Framebuffer(const Framebuffer&) = delete;
    Framebuffer& operator=(const Framebuffer&) = delete;

    bool isComplete() const { return complete; }
    /// False when its context is gone.
    bool isAlive() const { return context == contextNumber(); }
    void bind() const { bind(name); }
    /// RGBA, in the order of the texture's rows.
    std::vector<uint8_t> read() const;

    static GLuint bound();
    /// 0 is the screen.
    static void bind(GLuint name);

private:
    int width, height, context;
    GLuint name = 0, stencil = 0;
    bool complete = false;
};

}  // namespace engine::gl
