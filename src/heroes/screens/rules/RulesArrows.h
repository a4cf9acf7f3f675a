#pragma once

#include <array>

#include "engine/scene/Component.h"

class Sprite;

inline constexpr int kRuleCardsPerRow = 3;

enum class CardState { Disconnected, Locked, Unlocked };
using CardStates = std::array<CardState, kRuleCardsPerRow>;

// One layer of the lines between two rows of cards, drawn by its fifteen children: a row of stubs under the upper
// cards, a rail, and a row of stubs over the lower cards.
class ArrowControl : public Component {
public:
    static constexpr int kColumns = 5;
    static constexpr int kRows = 3;

    // Where the card at that place of a row of `count` stands.
    static int ColumnOf(int place, int count) { return kRuleCardsPerRow - count + 2 * place; }

    void Init();
    void Set(int topCount, int bottomCount, const CardStates& top, const CardStates& bottom);
    // Lays the rail from one column to another, for a link that starts at a card in that state.
    void AddRail(int from, int to, CardState source);
    void Refresh();
    // False outside the grid.
    bool GetCell(int x, int y) const;

    FIELDS(sprites, highlights)

private:
    bool IsLit(CardState state) const;
    int PieceAt(int x, int y) const;

    // By the sum of the sides that a cell joins: 1 above, 2 left, 4 below, 8 right. The last is the arrow head.
    List<const Sprite*> sprites;
    // The layer in front, which shows only what has been unlocked.
    bool highlights = false;
    std::array<bool, kColumns * kRows> bitMatrix{};
    std::array<bool, kColumns> left{};
    std::array<bool, kColumns> right{};
};

// The connectors between two rows of rule cards: every link, and over them the links that are open.
class RulesArrows : public Component {
public:
    void SetCards(int topCount, int bottomCount, const CardStates& topStates, const CardStates& bottomStates);
    // Takes the places of the two cards in their rows.
    void AddLink(int topIdx, int botIdx);
    void Refresh();

    FIELDS(background, foreground)

private:
    Ref<ArrowControl> background;
    Ref<ArrowControl> foreground;
    // The column of each card.
    List<int> topIndex;
    List<int> botIndex;
    CardStates top{};
};
