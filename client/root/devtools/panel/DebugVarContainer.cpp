#include "client/root/devtools/panel/DebugVarContainer.h"

#include "base/debug/DebugPanel.h"
#include "base/logging/Logs.h"
#include "engine/math/Vec2.h"
#include "engine/type/Types.h"
#include "engine/world/World.h"

#include <algorithm>
#include <cstring>

namespace Zanter {
namespace {

std::string Print(float value) { return Format("{0:F4}", value); }
std::string Print(int32_t value) { return Format("{0}", value); }
std::string Print(bool value) { return Format("{0}", value); }
std::string Print(Vec2 value) { return Format("({0:F1}, {1:F1})", value.x, value.y); }
std::string Print(Vec3 value) { return Format("({0:F3}, {1:F3}, {2:F3})", value.x, value.y, value.z); }

template <class T> struct DebugVarValue {
  int64_t m_AtFrame = -1;  // -1 if the slot is empty
  T m_Val{};
};

template <class T> class DebugVarQueue final : public DebugVarQueueBase {
public:
  explicit DebugVarQueue(uint32_t numHistory) : m_DebugVals(std::max(numHistory, 1u)) {}

  void DebugPanelVars(const Component& component, const Field& field) override {
    const T& value = *static_cast<const T*>(field.In(dynamic_cast<const void*>(&component)));
    // Compares bytes, so that NaN counts as a change only once.
    if (std::memcmp(&value, &m_LastVal, sizeof(T)) == 0) return;
    const size_t newest = m_CurIndex, count = m_DebugVals.size();
    AddVal(int64_t(component.GetWorld().GetTime().Frame()), value);
    const std::string category = Format("{0}({1})", field.m_name, component.GetNode().Name());
    for (size_t i = 0; i < count; ++i) {
      const DebugVarValue<T>&slot = m_DebugVals[i], &previous = m_DebugVals[(i + count - 1) % count];
      DebugPanel::Log(Format("{0}_{1:D3}", field.m_name, i), category,
                      Format("{0}[{1}]({2}):{3}", i == newest ? ">" : "", slot.m_AtFrame,
                             slot.m_AtFrame - previous.m_AtFrame, Print(slot.m_Val)));
    }
  }

private:
  void AddVal(int64_t frame, const T& value) {
    m_DebugVals[m_CurIndex] = {frame, value};
    m_LastVal = value;
    m_CurIndex = (m_CurIndex + 1) % m_DebugVals.size();
  }

  std::vector<DebugVarValue<T>> m_DebugVals;  // ring buffer
  T m_LastVal{};
  size_t m_CurIndex = 0;
};

/// Returns null if the field has none of these types.
template <class... T> std::unique_ptr<DebugVarQueueBase> MakeQueue(const Field& field, uint32_t numHistory) {
  std::unique_ptr<DebugVarQueueBase> queue;
  ((field.m_type == &FieldTypeOf<T> ? void(queue = std::make_unique<DebugVarQueue<T>>(numHistory)) : void()), ...);
  return queue;
}

}  // namespace

DebugVarBinding::DebugVarBinding(const Component& component, const Field& field, uint32_t numHistory)
    : m_Info(&field), m_DebugQueue(MakeQueue<float, int32_t, Vec3, Vec2, bool>(field, numHistory)) {
  if (m_DebugQueue) {
    m_Object = &component;
  } else {
    Logs::LogError(Logs::Cat::SYSTEM, "Error in DebugVarBinding, cannot debug variable:{0}, type not supported:{1}",
                   field.m_name, field.m_type->m_kind);
  }
}

bool DebugVarBinding::Is(const Component& component, const Field& field) const {
  return m_Object == &component && m_Info->m_name == field.m_name;
}

void DebugVarBinding::DebugPanelVars() const {
  if (m_Object) m_DebugQueue->DebugPanelVars(*m_Object, *m_Info);
}

void DebugVarContainer::OnAwake(ZanterBehaviourRegister& rbr) {
  if (s_DebugVarContainer) Logs::LogInfo(Logs::Cat::DEBUGONLY, "DebugVarContainer instantiated more than once...");
  s_DebugVarContainer = this;
  DebugPanel::LoggingToggled.Add(Bind(this, [this](bool isOn) {
    if (isOn) Initialize();
  }));
  rbr.Set(this, false, -1, -1, 1000);
}

void DebugVarContainer::GatherDebugVarProperties() {
  m_AllVars.clear();
  const auto gather = [this](const Component& component) {
    const TypeInfo* type = g_types.Find(typeid(component));
    for (const Field& field : type ? type->Fields() : std::span<const Field>()) {
      if (const auto* mark = field.m_attributes.Find<DebugVarAttribute>()) {
        AddToArrayUnique(component, field, mark->NumHistory);
      }
    }
    return false;
  };
  for (const auto& top : GetWorld().Roots()) top->Walk(In::Children, With::ActiveOnly, gather);
}

void DebugVarContainer::AddToArrayUnique(const Component& component, const Field& field, uint32_t numHistory) {
  if (std::ranges::none_of(m_AllVars, [&](const DebugVarBinding& binding) { return binding.Is(component, field); })) {
    m_AllVars.emplace_back(component, field, numHistory);
  } else {
    Logs::LogInfo(Logs::Cat::DEBUGONLY, "DebugVarContainer, AddToArrayUnique more than once object:{0}, var:{1}",
                  component.GetNode().Name(), field.m_name);
  }
}

void DebugVarContainer::DebugPanelVars() const {
  if (!DebugPanel::Enabled()) return;
  for (const DebugVarBinding& binding : m_AllVars) binding.DebugPanelVars();
}

}  // namespace Zanter
