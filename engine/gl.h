#pragma once

#include <GLES/gl.h>

namespace engine::gl {

/// Binds only when the name differs from the bound one or is 0.
void bindTexture(GLuint name);
GLuint boundTexture();
/// For code that bound a texture by itself.
void setBoundTexture(GLuint name);
/// Deletes a texture from any thread: the frame thread does it with the next frame.
void deleteTexture(GLuint name);

}  // namespace engine::gl
