#pragma once
#include "engine/content/Preferences.h"

#include <string_view>
#include <vector>

namespace Zanter {

using namespace Engine;

/// Base of an option in a group, independent of its type.
class GameOptionsParamBase {
public:
  virtual void Load(const Preferences& from) = 0;
  virtual void Save(Preferences& to) const = 0;
  virtual void Reset() = 0;
  virtual bool DiffersFrom(const Preferences& saved) const = 0;

protected:
  ~GameOptionsParamBase() = default;
};

/// Options of the player that are loaded, saved and reset together. An assigned value is valid immediately, but is lost
/// at the end of the program unless it is saved.
class GameOptionsGroup {
public:
  explicit GameOptionsGroup(Preferences& preferences) : m_preferences(preferences) {}
  GameOptionsGroup(const GameOptionsGroup&) = delete;
  virtual ~GameOptionsGroup() = default;

  virtual void Load();
  virtual void Save();
  /// Resets all values to their defaults and applies them, but doesn't save them.
  virtual void Reset();
  /// Returns whether any value differs from the saved one.
  virtual bool ValuesChanged() const;
  /// Passes the values to the systems that they affect. Not needed for options that are read at each use.
  virtual void Apply() {}
  void LoadAndApply();
  void SaveAndApply();

protected:
  template <class T> friend class GameOptionsParam;

  Preferences& m_preferences;
  std::vector<GameOptionsParamBase*> m_params;
};

/// An option with its default value and the key under which it is saved. It can be used like a T.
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
