#pragma once
#include "engine/event/Callback.h"
#include "shared/netcode/codec/ZanterMessageData.h"
#include "shared/netcode/codec/ZanterMessageGroupIds.h"

#include <map>

namespace Zanter {

/// Passes each message from the server to the handler that is registered for its id:
///
///     messages.Handle<&GameManager::GiveControlToPlayer>(S2C_GIVE_PLAYER_CONTROL, this);
///
/// The method takes the decoded message, or `Bytes` to decode it itself. Handlers of scene objects are removed when the
/// object is destroyed; other objects must call RemoveHandlersOf. Messages without a handler are dropped unread.
/// Messages that can't be decoded are logged and dropped.
class MessageDispatch {
public:
  explicit MessageDispatch(ZanterPacketReader& reader) : m_reader(reader) {}
  MessageDispatch(const MessageDispatch&) = delete;

  /// Replaces the previous handler of the id.
  template <auto Method, class T> void Handle(ZanterMessageGroupIds id, T* owner) {
    m_handlers[id] = ReadFor(owner, Bind<Method>(owner));
  }
  template <class T> void RemoveHandlersOf(const T* owner) {
    std::erase_if(m_handlers,
                  [&](const auto& entry) { return entry.second.Target() == CallbackBase::MostDerived(owner); });
  }

  void Dispatch(ZanterMessageGroupIds id, Bytes bytes);
  /// For handlers that take `Bytes`. Logs an error and returns false if the bytes don't contain such a message.
  [[nodiscard]] bool Read(ZanterMessageData& message, Bytes bytes) const;

private:
  using Handler = Callback<void(Bytes)>;

  template <class T> Handler ReadFor(T*, const Handler& handler) { return handler; }
  template <class T, class Message> Handler ReadFor(T* owner, const Callback<void(const Message&)>& handler) {
    return Bind(owner, [this, handler](Bytes bytes) {
      Message message;
      if (Read(message, bytes)) handler(message);
    });
  }

  ZanterPacketReader& m_reader;
  std::map<ZanterMessageGroupIds, Handler> m_handlers;
  ZanterMessageGroupIds m_id{};  // id of the message that is being handled
};

}  // namespace Zanter
