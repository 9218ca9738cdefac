#include "engine/gl.h"

#include <EGL/egl.h>
#include <GLES/glext.h>

#include <mutex>
#include <vector>

namespace engine::gl {

namespace {

GLuint bound = 0;
int context = 0;

std::mutex mutex;
std::vector<GLuint> waiting;

/// Not every system's library exports the functions of extensions.
template <class Function>
void look(Function& function, const char* name) {
    function = reinterpret_cast<Function>(eglGetProcAddress(name));
}

struct Extension {
    PFNGLGENFRAMEBUFFERSOESPROC genFramebuffers;
    PFNGLDELETEFRAMEBUFFERSOESPROC deleteFramebuffers;
    PFNGLBINDFRAMEBUFFEROESPROC bindFramebuffer;
    PFNGLFRAMEBUFFERTEXTURE2DOESPROC attachTexture;
    PFNGLCHECKFRAMEBUFFERSTATUSOESPROC checkStatus;
    PFNGLGENRENDERBUFFERSOESPROC genRenderbuffers;
    PFNGLDELETERENDERBUFFERSOESPROC deleteRenderbuffers;
    PFNGLBINDRENDERBUFFEROESPROC bindRenderbuffer;
    PFNGLRENDERBUFFERSTORAGEOESPROC setStorage;
    PFNGLFRAMEBUFFERRENDERBUFFEROESPROC attachRenderbuffer;

    Extension() {
        look(genFramebuffers, "glGenFramebuffersOES");
        look(deleteFramebuffers, "glDeleteFramebuffersOES");
        look(bindFramebuffer, "glBindFramebufferOES");
        look(attachTexture, "glFramebufferTexture2DOES");
        look(checkStatus, "glCheckFramebufferStatusOES");
        look(genRenderbuffers, "glGenRenderbuffersOES");
        look(deleteRenderbuffers, "glDeleteRenderbuffersOES");
        look(bindRenderbuffer, "glBindRenderbufferOES");
        look(setStorage, "glRenderbufferStorageOES");
        look(attachRenderbuffer, "glFramebufferRenderbufferOES");
    }
};

const Extension& extension() {
    static const Extension functions;
    return functions;
}

}  // namespace

void bindTexture(GLuint name) {
    if (name == bound && name != 0) return;
    glBindTexture(GL_TEXTURE_2D, name);
    bound = name;
}

GLuint boundTexture() { return bound; }

void deleteTexture(GLuint name) {
    if (name == 0) return;
    std::lock_guard lock(mutex);
    waiting.push_back(name);
}

void deleteWaitingTextures() {
    std::lock_guard lock(mutex);
    if (waiting.empty()) return;
    for (GLuint name : waiting) {
        if (name == bound) bound = 0;
    }
    glDeleteTextures(static_cast<GLsizei>(waiting.size()), waiting.data());
    waiting.clear();
}

int maxTextureSize() {
    GLint size = 0;
    glGetIntegerv(GL_MAX_TEXTURE_SIZE, &size);
    return size;
}

void forgetContext() {
    std::lock_guard lock(mutex);
    waiting.clear();
    bound = 0;
    ++context;
}

int contextNumber() { return context; }

Framebuffer::Framebuffer(GLuint texture, int width, int height, bool withStencil)
    : width(width), height(height), context(contextNumber()) {
    const Extension& gl = extension();
    const GLuint before = bound();
    gl.genFramebuffers(1, &name);
    bind();
    gl.attachTexture(GL_FRAMEBUFFER_OES, GL_COLOR_ATTACHMENT0_OES, GL_TEXTURE_2D, texture, 0);
    if (withStencil) {
        gl.genRenderbuffers(1, &stencil);
        gl.bindRenderbuffer(GL_RENDERBUFFER_OES, stencil);
        gl.setStorage(GL_RENDERBUFFER_OES, GL_DEPTH24_STENCIL8_OES, width, height);
        for (GLenum use : {GL_DEPTH_ATTACHMENT_OES, GL_STENCIL_ATTACHMENT_OES}) {
            gl.attachRenderbuffer(GL_FRAMEBUFFER_OES, use, GL_RENDERBUFFER_OES, stencil);
        }
    }
    complete = gl.checkStatus(GL_FRAMEBUFFER_OES) == GL_FRAMEBUFFER_COMPLETE_OES;
    bind(before);
}

Framebuffer::~Framebuffer() {
    if (!isAlive()) return;
    extension().deleteFramebuffers(1, &name);
    if (stencil) extension().deleteRenderbuffers(1, &stencil);
}

std::vector<uint8_t> Framebuffer::read() const {
    const GLuint before = bound();
    bind();
    std::vector<uint8_t> pixels(size_t(width) * height * 4);
    glReadPixels(0, 0, width, height, GL_RGBA, GL_UNSIGNED_BYTE, pixels.data());
    bind(before);
    return pixels;
}

GLuint Framebuffer::bound() {
    GLint name = 0;
    glGetIntegerv(GL_FRAMEBUFFER_BINDING_OES, &name);
    return name;
}

void Framebuffer::bind(GLuint name) { extension().bindFramebuffer(GL_FRAMEBUFFER_OES, name); }

}  // namespace engine::gl
