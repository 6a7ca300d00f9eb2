#pragma once
#include "shared/netcode/codec/ZanterMessageData.h"
#include "shared/netcode/codec/ZanterMessageGroupIds.h"

#include <map>

namespace Zanter {

/// Hands each message of the server to the handler for its id. Whoever acts on a message adds that handler:
///
///     messages.Handle<&GameManager::GiveControlToPlayer>(S2C_GIVE_PLAYER_CONTROL, this);
///
/// The method takes the message, or its `Bytes` to read them itself. The handlers of a scene object end with it; plain
/// objects remove theirs. Messages without a handler are dropped unread. A message that can't be read is logged and
/// dropped whole.
class MessageDispatch {
public:
  explicit MessageDispatch(ZanterPacketReader& reader) : m_reader(reader) {}
  MessageDispatch(const MessageDispatch&) = delete;

  /// Replaces the handler that the id had.
  template <auto Method, class T> void Handle(ZanterMessageGroupIds id, T* owner) {
    m_handlers[id] = ReadFor(owner, Bind<Method>(owner));
  }
  template <class T> void RemoveHandlersOf(const T* owner) {
    std::erase_if(m_handlers, [&](const auto& entry) { return entry.second.Target() == CallBase::Whole(owner); });
  }

  void Dispatch(ZanterMessageGroupIds id, Bytes bytes);
  /// For handlers that take bytes. False, and an error in the log, when they don't hold such a message.
  [[nodiscard]] bool Read(ZanterMessageData& message, Bytes bytes) const;

private:
  using Handler = Call<void(Bytes)>;

  template <class T> Handler ReadFor(T*, const Handler& handler) { return handler; }
  template <class T, class Message> Handler ReadFor(T* owner, const Call<void(const Message&)>& handler) {
    return Bind(owner, [this, handler](Bytes bytes) {
      Message message;
      if (Read(message, bytes)) handler(message);
    });
  }

  ZanterPacketReader& m_reader;
  std::map<ZanterMessageGroupIds, Handler> m_handlers;
  ZanterMessageGroupIds m_id{};  // of the message that is being handled
};

}  // namespace Zanter
