using Engine;
using Framework;

namespace Game;

/// <summary>A row of cards in the tray of the furnishing screen. It scrolls sideways if they do not all fit.</summary>
sealed class CardList : UIObject
{
    const float SideMargin = 6, CardMargin = 20;
    const float Overhang = 30;          // of badges, above the tray's edge

    /// <param name="cards">A row or a grid for the cards.</param>
    /// <param name="elementBelow">The element to which a press of "down" leads, wherever it lies.</param>
    public CardList(string name, LayoutGroup cards, NavigatableElement elementBelow) : base(name)
    {
        Anchor = Anchors.Fill;
        Cards = cards;
        Cards.Spacing = 12;
        Cards.Padding = new(CardMargin - SideMargin, Overhang + CardMargin, CardMargin - SideMargin, 0);
        View = Add(new ScrollView
        {
            Content = Cards, IsHorizontal = true, IsVertical = false, HitPadding = new(0, Overhang, 0, 0),
            Anchor = Anchors.Fill, Size = new(-2 * SideMargin, Overhang), Offset = new(0, Overhang / 2),
        });
        var sideways = new GetNextInGroup { onlyVisible = false };
        Group = new NavigatableGroupScrollRect(View)
        {
            vertical = false, Priority = -1, selectBehaviour = new GetFirstInGroupNavigationBehaviour(),
            moveBehavior = new GetNext4Directions
            {
                left = sideways, right = sideways, up = new GetNextDirection { wrapAround = false },
                down = new SelectFirstThatIsNavigatable { navigatables = [new(elementBelow)] },
            },
        };
        Add(Group);
    }

    public LayoutGroup Cards { get; }
    public ScrollView View { get; }
    public NavigatableGroup Group { get; }

    /// <summary>Shows the first card, and gives it the focus unless a pointer is in use.</summary>
    public void ReturnToStart()
    {
        View.NormalizedPosition = new(0, 1);
        Group.SetSelectedIfNoMouse();
    }
}
