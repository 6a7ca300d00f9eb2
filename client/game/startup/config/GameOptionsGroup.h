#pragma once
#include "engine/content/Preferences.h"

#include <string_view>
#include <vector>

namespace Zanter {

using namespace Engine;

/// An option of a group, whatever its type.
class GameOptionsParamBase {
public:
  virtual void Load(const Preferences& from) = 0;
  virtual void Save(Preferences& to) const = 0;
  virtual void Reset() = 0;
  virtual bool DiffersFrom(const Preferences& saved) const = 0;

protected:
  ~GameOptionsParamBase() = default;
};

/// Player options that are loaded, saved and reset together. What is assigned to one holds at once, but lasts only when
/// it is saved.
class GameOptionsGroup {
public:
  explicit GameOptionsGroup(Preferences& preferences) : m_preferences(preferences) {}
  GameOptionsGroup(const GameOptionsGroup&) = delete;
  virtual ~GameOptionsGroup() = default;

  virtual void Load();
  virtual void Save();
  /// Back to the defaults, which take effect but aren't saved.
  virtual void Reset();
  /// Something differs from what is saved.
  virtual bool ValuesChanged() const;
  /// Lets the values take effect, unless whoever needs them reads them each time.
  virtual void Apply() {}
  void LoadAndApply();
  void SaveAndApply();

protected:
  template <class T> friend class GameOptionsParam;

  Preferences& m_preferences;
  std::vector<GameOptionsParamBase*> m_params;
};

/// One option, with its default and the key of the preference that keeps it. It reads and is written like a T.
template <class T> class GameOptionsParam final : public GameOptionsParamBase {
public:
  GameOptionsParam(GameOptionsGroup& group, std::string_view key, T defaultValue)
      : m_key(key), m_default(defaultValue), m_value(defaultValue) {
    group.m_params.push_back(this);
  }
  GameOptionsParam(const GameOptionsParam&) = delete;
  GameOptionsParam& operator=(T value) {
    m_value = value;
    return *this;
  }
  operator T() const { return m_value; }

  void Load(const Preferences& from) override { m_value = Saved(from); }
  void Save(Preferences& to) const override { to.Set(m_key, m_value); }
  void Reset() override { m_value = m_default; }
  bool DiffersFrom(const Preferences& saved) const override { return m_value != Saved(saved); }

  T Saved(const Preferences& in) const { return in.Get(m_key, m_default); }

private:
  const std::string_view m_key;
  const T m_default;
  T m_value;
};
using GameOptionsParamInt = GameOptionsParam<int32_t>;
using GameOptionsParamFloat = GameOptionsParam<float>;
using GameOptionsParamString = GameOptionsParam<std::string>;

}  // namespace Zanter
