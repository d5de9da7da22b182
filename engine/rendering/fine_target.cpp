/*
 * Draws a picture into multisampled buffers, resolves it into a plain texture, and brings that
 * texture to the screen or into a larger one. A caller binds the buffers with Begin, draws, then
 * calls Show or FinishInto, both of which run Finish first. Both end with the screen's framebuffer
 * bound again, so a new picture needs a new Begin.
 */
#include "engine/rendering/fine_target.h"

#include <epoxy/gl.h>

#include "engine/rendering/screen.h"

namespace engine {

FineTarget::FineTarget(int width, int height, int samples) : samples_(samples), picture_(width, height) {
  glGenRenderbuffers(2, buffers_);
  glGenFramebuffers(1, &drawn_);
  glBindFramebuffer(GL_FRAMEBUFFER, drawn_);
  const auto attach = [&](GLuint buffer, GLenum format, GLenum where) {
    glBindRenderbuffer(GL_RENDERBUFFER, buffer);
    glRenderbufferStorageMultisample(GL_RENDERBUFFER, samples, format, width, height);
    glFramebufferRenderbuffer(GL_FRAMEBUFFER, where, GL_RENDERBUFFER, buffer);
  };
  attach(buffers_[0], GL_RGBA8, GL_COLOR_ATTACHMENT0);
  attach(buffers_[1], GL_DEPTH24_STENCIL8, GL_DEPTH_STENCIL_ATTACHMENT);
  glGenFramebuffers(1, &finished_);
  glBindFramebuffer(GL_FRAMEBUFFER, finished_);
  glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, picture_.Handle(), 0);
  glBindFramebuffer(GL_FRAMEBUFFER, screen->Framebuffer());
}

FineTarget::~FineTarget() {
  glDeleteFramebuffers(1, &drawn_);
  glDeleteFramebuffers(1, &finished_);
  glDeleteRenderbuffers(2, buffers_);
}

void FineTarget::Begin() { glBindFramebuffer(GL_FRAMEBUFFER, drawn_); }

void FineTarget::Finish() {
  // Moves the drawing side alone. The reading side must still be drawn_, as Begin left it.
  glBindFramebuffer(GL_DRAW_FRAMEBUFFER, finished_);
  // Source and target have the same size because a multisampled blit can't scale; Show stretches
  // in a second blit.
  glBlitFramebuffer(0, 0, picture_.Width(), picture_.Height(), 0, 0, picture_.Width(), picture_.Height(),
                    GL_COLOR_BUFFER_BIT, GL_NEAREST);
  glBindFramebuffer(GL_FRAMEBUFFER, screen->Framebuffer());
}

void FineTarget::Show(int width, int height) {
  Finish();
  // Finish left the screen bound for drawing, so moving the reading side is enough here.
  glBindFramebuffer(GL_READ_FRAMEBUFFER, finished_);
  glBlitFramebuffer(0, 0, picture_.Width(), picture_.Height(), 0, 0, width, height, GL_COLOR_BUFFER_BIT, GL_LINEAR);
  glBindFramebuffer(GL_READ_FRAMEBUFFER, screen->Framebuffer());
}

void FineTarget::FinishInto(const Texture& larger, int x, int y) {
  Finish();
  glBindFramebuffer(GL_READ_FRAMEBUFFER, finished_);
  glBindTexture(GL_TEXTURE_2D, larger.Handle());
  // Copies pixel for pixel from the framebuffer bound for reading, so the picture must fit into
  // `larger` at x, y.
  glCopyTexSubImage2D(GL_TEXTURE_2D, 0, x, y, 0, 0, picture_.Width(), picture_.Height());
  glBindFramebuffer(GL_READ_FRAMEBUFFER, screen->Framebuffer());
}

}  // namespace engine
