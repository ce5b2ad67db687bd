using System.Numerics;
using Engine;
using Framework;

namespace Game.Tests;

/// <summary>Base class of the simulated players who move the focus to what they want, step by step.</summary>
public abstract class FocusPlayer(GameHost game) : Player(game)
{
    const int MaxSteps = 200, MaxStepsToVisitor = 8, MaxStepsToThing = 16;

    static readonly (Control Control, Vector2 Direction)[] moves =
    [
        (Control.Left, -Vector2.UnitX), (Control.Right, Vector2.UnitX),
        (Control.Down, -Vector2.UnitY), (Control.Up, Vector2.UnitY),
    ];

    /// <summary>What has the focus: the book position under the shelf cursor, another element, or nothing.</summary>
    static object? Focus => NavigatableBase.currentElement.Alive switch
    {
        _ when ControllerManager.IsUsingPointer => null,
        not { Selected: true, IsNavigatableInParent: true } => null,
        var element when BookInShelf.CurrentBookInShelf is { } book && book.shelf.Object == element.Object => book,
        var element => element,
    };

    public override void Press(string button)
    {
        Expect(TryFocus(GameHost.Find<UIObject>(button).Get<NavigatableElement>()!, MaxSteps), $"reach {button}");
        Press(Control.Submit);
    }

    public override void Press(UIObject element)
    {
        if (TryFocus(element.Get<NavigatableElement>()!, MaxSteps)) Press(Control.Submit);
    }

    public override void OpenMenu() => Press(Control.Menu);

    public override void Cancel() => Press(Control.Cancel);

    public override void Submit() => Press(Control.Submit);

    public override void TurnShelves() => Press(Control.Next);

    public override void Greet(Visitor visitor)
    {
        if (TryFocus(visitor.Object.GetInChildren<NavigatableElement>()!, MaxStepsToVisitor)) Press(Control.Submit);
    }

    public override void Use(SceneObject thing)
    {
        if (TryFocus(thing.Get<NavigatableElement>()!, MaxStepsToThing)) Press(Control.Submit);
    }

    public abstract void Press(Control control);

    protected override void SelectGenre(Genre genre)
    {
        // One more than there are genres, for taking books back.
        for (int i = 0; i <= GenreUtility.GENRE_COUNT && StockingScreen.SelectedGenre != genre; i++) Press(Control.Next);
    }

    protected override void Paint(BookInShelf position)
    {
        PointAt(position);
        Press(Control.Submit);
    }

    protected override void Erase(BookInShelf position)
    {
        PointAt(position);
        Press(Control.Erase);
    }

    protected override void Accept(OfferView offer) => Press(Control.AcceptOffer);

    protected override void PointAt(BookInShelf book) => Expect(TryFocus(book, MaxSteps), "reach a book");

    protected override void ConfirmRecommendation() => Press(Control.Submit);

    static Vector2 GetViewportPoint(object? focusable) => focusable switch
    {
        BookInShelf book => book.GetViewportRect().Centre,
        NavigatableElement { Object: UIObject element } => element.GetViewportBounds().Centre,
        NavigatableElement { IsDestroyed: false } inWorld =>
            MainCamera.camera!.ToViewport(inWorld.Object.Position).AsVector2(),
        _ => new(0.5f),
    };

    /// <summary>
    /// Steps towards a book position or an element until it has the focus. From a place where the focus has been
    /// before, it tries the other directions first.
    /// </summary>
    bool TryFocus(object target, int maxSteps)
    {
        List<(object? From, Control Control)> steps = [];
        while (Focus != target && steps.Count < maxSteps)
        {
            object? from = Focus;
            var way = GetViewportPoint(target) - GetViewportPoint(from);
            var (control, _) = moves
                .OrderBy(move => steps.Count(step => step == (from, move.Control)))
                .ThenByDescending(move => Vector2.Dot(move.Direction, way))
                .First();

            steps.Add((from, control));
            Press(control);
        }

        return Focus == target;
    }

    /// <summary>The controls that a player who moves the focus needs, each a key or a gamepad button.</summary>
    public enum Control { Left, Right, Up, Down, Submit, Cancel, Erase, Next, AcceptOffer, Layouts, Menu }
}

/// <summary>A simulated player who has only a keyboard.</summary>
public sealed class KeyboardPlayer(GameHost game) : FocusPlayer(game)
{
    public override void Press(Control control) => Host.Press(control switch
    {
        Control.Left => Key.Left,
        Control.Right => Key.Right,
        Control.Up => Key.Up,
        Control.Down => Key.Down,
        Control.Submit => Key.Enter,
        Control.Cancel => Keyboard.IsTyping ? Key.Escape : Key.Backspace,
        Control.Erase => Key.V,
        Control.Next => Key.E,
        Control.AcceptOffer => Key.R,
        Control.Layouts => Key.B,
        _ => Key.Escape,
    });
}

/// <summary>A simulated player who has only a gamepad, which is plugged in for as long as the player exists.</summary>
public sealed class GamepadPlayer(GameHost game) : FocusPlayer(game)
{
    const float HoldSeconds = 0.05f;

    readonly SimulatedGamepad gamepad = new();

    public override void Dispose()
    {
        gamepad.Dispose();
        base.Dispose();
    }

    public override void Press(Control control)
    {
        if (control is Control.AcceptOffer) Pull(GamepadElement.RightTrigger);
        else if (control is Control.Layouts) Pull(GamepadElement.LeftTrigger);
        else Host.Press(gamepad, GetButton(control));
    }

    static GamepadElement GetButton(Control control) => control switch
    {
        Control.Left => GamepadElement.DPadLeft,
        Control.Right => GamepadElement.DPadRight,
        Control.Up => GamepadElement.DPadUp,
        Control.Down => GamepadElement.DPadDown,
        Control.Submit => GamepadElement.South,
        Control.Cancel => GamepadElement.East,
        Control.Erase => GamepadElement.West,
        Control.Next => GamepadElement.RightShoulder,
        _ => GamepadElement.Start,
    };

    void Pull(GamepadElement trigger)
    {
        gamepad.SetAxis(trigger, 1);
        Host.Play(HoldSeconds);
        gamepad.SetAxis(trigger, -1);
        Host.Play(HoldSeconds);
    }
}
