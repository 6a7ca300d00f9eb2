#include "client/ui/hud/feed/ScreenSubtitles.h"

#include "engine/text/Strings.h"
#include "engine/text/Utf8.h"
#include "engine/type/Schema.h"
#include "engine/world/World.h"

#include <algorithm>

namespace Zanter {

void UiSubtitle::SetText(const std::string& text, float duration) {
  m_txtSubtitle->SetText(text);
  m_backdrop->SetActive(!text.empty());
  m_counter = duration;
  // Restarts the animator, because the card may be closing.
  if (!std::exchange(m_updateTimer, true)) m_animator->SetGraph(m_animator->Graph());
}

void UiSubtitle::HideSubtitle() {
  m_updateTimer = false;
  m_animator->Set(NameId(ANIM_PARAM_PLAY_ANIMATION), 1);
}

void UiSubtitle::OnUpdate(float deltatime) {
  if (m_updateTimer && (m_counter -= deltatime) <= 0) HideSubtitle();
}

void UiSubtitle::Describe(Schema<UiSubtitle>& schema) {
  schema.Fields<&UiSubtitle::m_animator, &UiSubtitle::m_txtSubtitle, &UiSubtitle::m_backdrop>();
  schema.Calls<&UiSubtitle::OnOutAnimCompleted>();
}

void ScreenSubtitles::Describe(Schema<ScreenSubtitles>& schema) {
  schema.Fields<&ScreenSubtitles::m_subtitleTemplate, &ScreenSubtitles::m_subtitleContainer>();
}

void ScreenSubtitles::OnAwake(ZanterBehaviourRegister& rbr) {
  BaseScreen::OnAwake(rbr);
  rbr.Set(this);
  m_subtitle = GetWorld().Instantiate(m_subtitleTemplate, {.m_parent = m_subtitleContainer});
  m_subtitle->GetNode().SetActive(false);
}

int ScreenSubtitles::WordCount(std::string_view text) { return int(std::ranges::count(text, ' ')) + 1; }

float ScreenSubtitles::GetSubtitleDuration(std::string_view text) {
  return std::max(float(WordCount(text)) / WORDS_PER_SECOND, MIN_TIME_ON_SCREEN);
}

std::vector<std::string> ScreenSubtitles::SplitIntoCards(std::string_view text) {
  std::vector<std::string> cards(1);
  size_t lines = 0, lineLength = 0;  // number of lines on the current card, and length of the last one
  for (const std::string_view part : Split(text, '\n')) {
    std::string paragraph(part);
    if (paragraph.empty()) continue;
    std::ranges::replace_if(
        paragraph, [](char c) { return c == '\r' || c == '\t'; }, ' ');
    std::string& card = cards.back();
    for (size_t limit = MAX_CHARACTERS_PER_LINE - lineLength; CountCharacters(paragraph) >= limit;
         limit = MAX_CHARACTERS_PER_LINE, ++lines) {
      const std::string_view line = FirstCharacters(paragraph, limit);
      const size_t space = line.rfind(' ');
      const size_t cut = space == line.npos ? line.size() : space + 1;
      card += (card.empty() ? "" : " ") + paragraph.substr(0, cut);
      paragraph.erase(0, cut);
    }
    card += paragraph;
    lineLength = CountCharacters(paragraph);
    if (++lines < MAX_LINES_ON_SCREEN) continue;
    cards.emplace_back();
    lines = lineLength = 0;
  }
  return cards;
}

void ScreenSubtitles::OnSubtitle(const std::string& text) {
  m_showing.Stop();
  m_showing = Run(Show(SplitIntoCards(text)));
}

Routine ScreenSubtitles::Show(std::vector<std::string> cards) {
  for (const std::string& card : cards) {
    const float seconds = GetSubtitleDuration(card);
    m_subtitle->GetNode().SetActive(true);
    m_subtitle->SetText(card, seconds + SUBTITLE_BUFFER_TIMEOUT);
    co_await Seconds(double(seconds));
  }
}

}  // namespace Zanter
