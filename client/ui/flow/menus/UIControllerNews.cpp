#include "client/ui/flow/menus/UIControllerNews.h"

#include "client/game/online/core/OnlineManager.h"

namespace Zanter {

void UIControllerNews::RegisterEvents() {
  if (OnlineManager* online = OnlineManager::Current()) {
    online->ConnectToModule<NewsModule>(Bind<&UIControllerNews::OnModuleChanged>(this), true, false);
  }
  OnDataUpdated.Raise();
}

void UIControllerNews::UnregisterEvents() {
  if (OnlineManager* online = OnlineManager::Current()) {
    online->DisconnectFromModule<NewsModule>(Bind<&UIControllerNews::OnModuleChanged>(this), true);
  }
}

void UIControllerNews::OnModuleChanged(OnlineModule& module, bool running) {
  if (auto* news = dynamic_cast<NewsModule*>(&module)) {
    news->EventNewsUpdated(Bind<&UIControllerNews::OnNewsUpdated>(this), running);
  }
}

}  // namespace Zanter
