using System.Numerics;
using Engine;
using Framework;

namespace Game.Tests;

/// <summary>Base class of the simulated players who point at what they want.</summary>
public abstract class PointerPlayer(GameHost game) : Player(game)
{
    const int MaxPressesOfOffer = 3;

    public override void Press(UIObject element)
    {
        var centre = element.Canvas!.CanvasToScreen(element.LocalToCanvas(element.Rectangle.Centre));

        // No hand is quite still, and a pointer that never moves leaves the lead to the keyboard.
        Press(Pointer.Position == centre ? centre + Vector2.One : centre);
    }

    public override void OpenMenu()
    {
        if (World.GetAll<EscapeButton>(activeOnly: true) is [var button, ..]) Press(button.Name);
    }

    public override void Cancel() { }
    public override void Submit() { }

    public override void TurnShelves() => Press("next");

    public override void Greet(Visitor visitor)
    {
        var chest = MainCamera.camera!.ToViewport(visitor.Object.Position + 0.7f * Vector3.UnitY);
        if (chest is { X: > 0 and < 1, Y: > 0 and < 1 }) Press(chest.AsVector2() * Screen.Size);
    }

    public override void Use(SceneObject thing)
    {
        var canvas = UIManager.GetScreen<LocationUIManager>().Canvas!.Rectangle;
        var free = LocationUIManager.GetAreaInsideHud(canvas);
        float left = canvas.ToNormalized(free.BottomLeft).X, right = left + free.Width / canvas.Width;

        // The middle of a large thing may lie behind the icons at the side of the screen.
        var bounds = thing.Get<NavigatableElement>()!.GetViewportRect();
        var point = bounds.Centre with { X = Math.Clamp(bounds.Centre.X, left, right) };
        if (bounds.Contains(point) && point.Y is > 0 and < 1) Press(point * Screen.Size);
    }

    /// <summary>Presses and releases on a point in window pixels.</summary>
    public abstract void Press(Vector2 point);

    protected override void SelectGenre(Genre genre)
    {
        if (StockingScreen.SelectedGenre != genre) Press($"{genre}");
    }

    protected override void Paint(BookInShelf position) => PointAt(position);

    protected override void Accept(OfferView offer)
    {
        // A press goes past an offer that makes way for a neighbour just then.
        for (int i = 0; i < MaxPressesOfOffer && offer.IsOpen && !RecommendationManager.Instance!.IsAwaitingAnswer; i++)
        {
            UIObject target = offer.IsLarge ? offer.LargeCard.GetAll<TextButton>()[0] : offer.SmallButton;
            Press(Host.WaitForRestingCentre(target));
        }
    }

    protected override void PointAt(BookInShelf book) => Press(book.GetScreenPoint());

    protected override void ConfirmRecommendation() => Press("Advice_Recommend");
}

/// <summary>A simulated player who has only a mouse.</summary>
public sealed class MousePlayer(GameHost game) : PointerPlayer(game)
{
    public override void Press(string button) => Host.Hover(button).Click(Pointer.Position);

    public override void Press(Vector2 point) => Host.Click(point);

    protected override void Erase(BookInShelf position) => Host.Click(position.GetScreenPoint(), PointerButton.Right);
}

/// <summary>A simulated player who has only a touch screen.</summary>
public sealed class TouchPlayer(GameHost game) : PointerPlayer(game)
{
    public override void Press(string button) => Host.Tap(button);

    public override void Press(Vector2 point) => Host.Tap(point);

    protected override void Erase(BookInShelf position)
    {
        if (!ControllerManager.IsTouch) Host.Tap(Vector2.One);          // shows what only touch needs
        if (StockingScreen.SelectedGenre is not Genre.None) Press("Stocking_Take_Back");
        PointAt(position);
    }
}
