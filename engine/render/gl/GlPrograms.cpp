#include "engine/render/gl/GlPrograms.h"

#include "engine/log/Log.h"
#include "engine/render/BuiltInShaders.h"
#include "engine/render/Texture.h"
#include "engine/render/gl/GlBuffers.h"
#include "engine/render/gl/GlTextures.h"

#include <algorithm>
#include <cstring>

namespace Engine {
namespace {

/// Returns the log of the compiler or linker. Empty if it succeeded.
template <class GetNumber, class GetText> std::string ErrorOf(GLuint of, GLenum step, GetNumber number, GetText text) {
  GLint succeeded = 0, length = 0;
  number(of, step, &succeeded);
  if (succeeded) return {};
  number(of, GL_INFO_LOG_LENGTH, &length);
  std::string log(size_t(std::max(length, 1)), '\0');
  text(of, length, nullptr, log.data());
  return log;
}

bool IsTexture(GLenum type) {
  switch (type) {
    case GL_SAMPLER_2D:
    case GL_SAMPLER_3D:
    case GL_SAMPLER_2D_ARRAY:
    case GL_SAMPLER_2D_SHADOW:
    case GL_SAMPLER_2D_ARRAY_SHADOW: return true;
    default: return false;
  }
}
bool IsImage(GLenum type) { return type == GL_IMAGE_2D || type == GL_IMAGE_3D; }

/// Converts a value to the floats that a uniform expects. A uniform with fewer components uses the first ones.
std::array<float, 16> ToFloats(const ShaderValue& value) {
  std::array<float, 16> floats{};
  std::visit(
      [&](const auto& v) {
        using T = std::remove_cvref_t<decltype(v)>;
        if constexpr (std::same_as<T, int32_t>) {
          floats[0] = float(v);
        } else if constexpr (!std::derived_from<T, RefBase> && !std::same_as<T, std::vector<Vec4>>) {
          static_assert(sizeof(v) <= sizeof(floats));
          std::memcpy(floats.data(), &v, sizeof(v));
        }
      },
      value);
  return floats;
}

const ShaderValue* FindValue(std::span<const ShaderValues* const> sources, NameId name) {
  for (const ShaderValues* source : sources) {
    if (const ShaderValue* value = source ? source->Find(name) : nullptr) return value;
  }
  return nullptr;
}

}  // namespace

GlProgram::GlProgram(const Shader& shader, const Shader::Pass& pass, bool isKernel) {
  GlObject program(GlObject::Kind::Program, glCreateProgram());
  std::string errors;
  const auto add = [&](GLenum kind, const char* definition, const std::string& source, const char* defaultSource) {
    const std::string start = std::string("#version 450\n#define ") + definition + "\n";
    const std::string_view common = FindBuiltInShader("common");
    const char* sources[] = {start.c_str(), common.data(), source.empty() ? defaultSource : source.c_str()};
    const GLuint compiled = glCreateShader(kind);
    glShaderSource(compiled, 3, sources, nullptr);
    glCompileShader(compiled);
    errors += ErrorOf(compiled, GL_COMPILE_STATUS, glGetShaderiv, glGetShaderInfoLog);
    glAttachShader(program, compiled);
    glDeleteShader(compiled);  // the driver keeps it until the program is deleted
  };
  if (isKernel) {
    add(GL_COMPUTE_SHADER, "KERNEL", pass.m_fragment, "");
  } else {
    add(GL_VERTEX_SHADER, "VERTEX", pass.m_vertex,
        pass.m_isFullscreen ? "void main() { CoverScreen(); }" : "void main() { TransformVertex(); }");
    add(GL_FRAGMENT_SHADER, "FRAGMENT", pass.m_fragment, "void main() {}");
  }
  if (errors.empty()) {
    glLinkProgram(program);
    errors = ErrorOf(program, GL_LINK_STATUS, glGetProgramiv, glGetProgramInfoLog);
  }
  if (!errors.empty()) {
    Log(LogKind::Error, "Pass " + pass.m_name + " of the shader " + shader.Name() + " doesn't compile:\n" + errors);
    return;
  }
  m_object = std::move(program);
  FindUniforms();
  FindStorageBlocks();
}

void GlProgram::FindUniforms() {
  GLint count = 0;
  GLuint textures = 0, images = 0;
  glGetProgramiv(m_object, GL_ACTIVE_UNIFORMS, &count);
  for (GLuint i = 0; i < GLuint(count); ++i) {
    char text[256];
    Uniform uniform{"", -1, 0, 0, 0};
    glGetActiveUniform(m_object, i, sizeof(text), nullptr, &uniform.m_count, &uniform.m_type, text);
    uniform.m_location = glGetUniformLocation(m_object, text);
    if (uniform.m_location < 0) continue;  // part of a uniform block
    std::string_view name = text;
    uniform.m_name = name.substr(0, name.find('['));
    if (name == "firstBone") {
      m_firstBone = uniform.m_location;
      continue;
    }
    if (IsTexture(uniform.m_type) || IsImage(uniform.m_type)) {
      uniform.m_unit = IsImage(uniform.m_type) ? images++ : textures++;
      glProgramUniform1i(m_object, uniform.m_location, GLint(uniform.m_unit));
    } else {
      glGetUniformfv(m_object, uniform.m_location, uniform.m_default.data());
    }
    m_uniforms.push_back(uniform);
  }
}

void GlProgram::FindStorageBlocks() {
  GLint count = 0;
  glGetProgramInterfaceiv(m_object, GL_SHADER_STORAGE_BLOCK, GL_ACTIVE_RESOURCES, &count);
  for (GLuint i = 0; i < GLuint(count); ++i) {
    char text[256];
    glGetProgramResourceName(m_object, GL_SHADER_STORAGE_BLOCK, i, sizeof(text), nullptr, text);
    const std::string_view name = text;
    if (name == "Bones") continue;
    m_storageBlocks.emplace_back(name);
    glShaderStorageBlockBinding(m_object, i, GLuint(m_storageBlocks.size()));
  }
}

void GlProgram::Use(std::span<const ShaderValues* const> sources, GlTextures& textures, GlBuffers& buffers) {
  glUseProgram(m_object);
  for (const Uniform& uniform : m_uniforms) Set(uniform, FindValue(sources, uniform.m_name), textures);
  for (GLuint i = 0; i < m_storageBlocks.size(); ++i) {
    const auto* buffer = std::get_if<Ref<GpuBuffer>>(FindValue(sources, m_storageBlocks[i]));
    glBindBufferBase(GL_SHADER_STORAGE_BUFFER, i + 1, buffer && *buffer ? buffers.Get(**buffer) : 0);
  }
}

void GlProgram::Set(const Uniform& uniform, const ShaderValue* value, GlTextures& textures) {
  if (IsTexture(uniform.m_type) || IsImage(uniform.m_type)) {
    const auto* texture = value ? std::get_if<Ref<Texture>>(value) : nullptr;
    const GlTextures::Entry& entry = textures.Get(texture ? texture->Get() : nullptr);
    if (IsTexture(uniform.m_type)) {
      glBindTextureUnit(uniform.m_unit, entry.m_object);
    } else {
      glBindImageTexture(uniform.m_unit, entry.m_object, 0, GL_TRUE, 0, GL_READ_WRITE, entry.m_internalFormat);
    }
    return;
  }
  const GLint at = uniform.m_location;
  if (const auto* list = value ? std::get_if<std::vector<Vec4>>(value) : nullptr) {
    const auto count = GLsizei(std::min(list->size(), size_t(uniform.m_count)));
    if (uniform.m_type == GL_FLOAT_VEC4) glProgramUniform4fv(m_object, at, count, &list->data()->x);
    return;
  }
  const std::array<float, 16> f = value ? ToFloats(*value) : uniform.m_default;
  switch (uniform.m_type) {
    case GL_FLOAT: return glProgramUniform1fv(m_object, at, 1, f.data());
    case GL_FLOAT_VEC2: return glProgramUniform2fv(m_object, at, 1, f.data());
    case GL_FLOAT_VEC3: return glProgramUniform3fv(m_object, at, 1, f.data());
    case GL_FLOAT_VEC4: return glProgramUniform4fv(m_object, at, 1, f.data());
    case GL_FLOAT_MAT4: return glProgramUniformMatrix4fv(m_object, at, 1, GL_FALSE, f.data());
    case GL_INT: {
      const auto* integer = std::get_if<int32_t>(value);
      return glProgramUniform1i(m_object, at, integer ? *integer : GLint(f[0]));
    }
    default: return;
  }
}

void GlProgram::SetFirstBone(int bone) {
  if (m_firstBone >= 0) glProgramUniform1i(m_object, m_firstBone, bone);
}

GlProgram& GlPrograms::Get(const Shader& shader, int pass, bool isKernel) {
  const Shader::Pass& source = (isKernel ? shader.Kernels() : shader.Passes())[size_t(pass)];
  const auto known = m_programs.find(&source);
  return known != m_programs.end() ? known->second
                                   : m_programs.emplace(&source, GlProgram(shader, source, isKernel)).first->second;
}

}  // namespace Engine
