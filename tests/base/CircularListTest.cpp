#include "base/containers/CircularList.h"

#include "base/containers/CursorList.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

using testing::ElementsAre;

namespace {

TEST(CircularListTest, ReplacesTheOldestElement) {
  Zanter::CircularList<int> list(3);
  for (const int i : {1, 2, 3, 4}) list.Add(i);
  EXPECT_EQ(std::tuple(list.HeadIndex(), list.Count(), list[0], list[2]), std::tuple(1, 3, 2, 4));
  EXPECT_THROW(list[3], std::out_of_range);

  list.Clear();
  list.Add(9);
  EXPECT_THROW(list[1], std::out_of_range);
  EXPECT_THAT(list.GetArray(), ElementsAre(9, 2, 3));
  list.Reset(2, 2);
  EXPECT_EQ(std::pair(list[0], list[1]), std::pair(3, 9));
}

TEST(CircularListTest, HeadWrapsAround) {
  using Pages = Tessaryn::Utilities::Containers::CircularList<char>;
  Pages pages{'a', 'b', 'c'};
  pages.MoveHeadToNext();
  pages.AddBeforeHead('x');
  EXPECT_EQ(pages.GetCurrent(), 'b');
  pages.AddAfterHead('y');
  EXPECT_THAT(pages.ToList(), ElementsAre('a', 'x', 'b', 'y', 'c'));

  std::string seen;
  for (int i = 0; i < 4; ++i) {
    seen += pages.GetCurrent();
    pages.MoveHeadToNext();
  }
  pages.MoveHeadToPrevious();
  pages.MoveHeadToPrevious();
  EXPECT_EQ(seen + pages.GetCurrent(), "bycac");

  // Fills the list again with its head after the last element.
  pages.Clear();
  EXPECT_EQ(pages.GetCurrent(), '\0');
  for (const char c : {'p', 'q', 'r'}) pages.AddBeforeHead(c);
  EXPECT_EQ(pages.GetCurrent(), 'p');
  pages.MoveHeadToNext();
  EXPECT_EQ(pages.GetCurrent(), 'q');
}

}  // namespace
