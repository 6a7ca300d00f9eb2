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

/// A shader's pass or kernel, ready for the GPU.
class GlProgram {
public:
  /// One that can't be compiled is logged and stays empty.
  GlProgram(const Shader& shader, const Shader::Pass& pass, bool isKernel);
  explicit operator bool() const { return m_object != 0; }

  /// From now on everything is drawn with it. Each of its values comes from the first source that has it, else it is
  /// what the shader says.
  void Use(std::span<const ShaderValues* const> sources, GlTextures& textures, GlBuffers& buffers);
  void SetFirstBone(int bone);

private:
  struct Uniform {
    NameId m_name;
    GLint m_location;
    GLenum m_type;
    GLint m_count;
    GLuint m_unit;  // of a texture or image
    std::array<float, 16> m_default{};
  };
  void FindUniforms();
  void FindStorageBlocks();
  void Set(const Uniform& uniform, const ShaderValue* value, GlTextures& textures);

  GlObject m_object;
  std::vector<Uniform> m_uniforms;
  std::vector<NameId> m_storageBlocks;  // bound from 1 on: 0 is for the bones
  GLint m_firstBone = -1;
};

/// Compiled when first used.
class GlPrograms {
public:
  GlProgram& Get(const Shader& shader, int pass, bool isKernel = false);

private:
  std::unordered_map<const Shader::Pass*, GlProgram> m_programs;
};

}  // namespace Engine
