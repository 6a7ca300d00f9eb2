#pragma once
#include "engine/render/Shader.h"
#include "engine/render/ShaderValues.h"
#include "engine/render/gl/GlObject.h"

#include <array>
#include <span>
#include <unordered_map>

namespace Engine {

class GlBuffers;
class GlTextures;

/// A compiled pass or kernel of a shader.
class GlProgram {
public:
  /// If the source can't be compiled, logs the errors and stays empty.
  GlProgram(const Shader& shader, const Shader::Pass& pass, bool isKernel);
  explicit operator bool() const { return m_object != 0; }

  /// Makes it the current program and sets its values. Each value comes from the first source that contains it. If
  /// there is none, the shader's default is used.
  void Use(std::span<const ShaderValues* const> sources, GlTextures& textures, GlBuffers& buffers);
  void SetFirstBone(int bone);

private:
  struct Uniform {
    NameId m_name;
    GLint m_location;
    GLenum m_type;
    GLint m_count;
    GLuint m_unit;  // texture or image unit
    std::array<float, 16> m_default{};
  };
  void FindUniforms();
  void FindStorageBlocks();
  void Set(const Uniform& uniform, const ShaderValue* value, GlTextures& textures);

  GlObject m_object;
  std::vector<Uniform> m_uniforms;
  std::vector<NameId> m_storageBlocks;  // bound from index 1 on; 0 is for the bones
  GLint m_firstBone = -1;
};

/// All programs. Each is compiled when it is first used.
class GlPrograms {
public:
  GlProgram& Get(const Shader& shader, int pass, bool isKernel = false);

private:
  std::unordered_map<const Shader::Pass*, GlProgram> m_programs;
};

}  // namespace Engine
