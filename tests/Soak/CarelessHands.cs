using System.Numerics;
using Engine;
using Framework;
using Game.Tests;
using Control = Game.Tests.FocusPlayer.Control;

namespace Soak;

/// <summary>
/// What a hasty player does between two sensible moves: presses beside a button, twice or too early, mashes keys, lets
/// go of a thing anywhere, and changes the device, the window and the language.
/// </summary>
sealed class CarelessHands(GameHost game, Random random, Diary diary)
{
    const int MaxActs = 4, MaxPresses = 5;
    const float MaxPause = 0.35f;

    static readonly Control[] controls =
    [
        Control.Submit, Control.Submit, Control.Submit, Control.Submit, Control.Cancel, Control.Cancel,
        .. Enum.GetValues<Control>(),
    ];

    readonly PressAudit audit = new(game, diary);
    readonly Surroundings surroundings = new(game, random, diary);

    /// <summary>
    /// Does a few careless things, mostly with the player's own device. Often the first one is to press again what the
    /// player has just pressed.
    /// </summary>
    public void Act(Player usual)
    {
        if (random.Next(2) == 0) PressAgain(usual);

        var device = (PlayerDevice)random.Next(4);
        var hands = random.Next(3) == 0 ? Player.Create(device, game) : usual;
        diary.Note("careless", hands.GetType().Name);
        for (int acts = 1 + random.Next(MaxActs); acts > 0 && PressAudit.IsPlaying; acts--)
        {
            if (random.Next(10) == 0) ChangeSurroundings();
            else if (hands is FocusPlayer focus) Mash(focus, controls[random.Next(controls.Length)]);
            else if (random.Next(5) == 0) Drag();
            else Mash((PointerPlayer)hands, Aim());
        }
        if (hands != usual) hands.Dispose();
    }

    void ChangeSurroundings()
    {
        surroundings.Change();
        game.Play(MaxPause);
    }

    void Pause() => game.Play(random.NextSingle() * MaxPause);

    void PressAgain(Player hands)
    {
        if (hands is FocusPlayer focus) Mash(focus, Control.Submit);
        else Mash((PointerPlayer)hands, Pointer.Position);
    }

    void Mash(FocusPlayer hands, Control control) => Repeat(() => audit.Press(hands, control));
    void Mash(PointerPlayer hands, Vector2 point) => Repeat(() => audit.Press(hands, point));

    void Repeat(Action press)
    {
        for (int presses = 1 + random.Next(MaxPresses); presses > 0 && PressAudit.IsPlaying; presses--)
        {
            press();
            Pause();
        }
    }

    /// <summary>Moves the mouse with its button held, and lets go anywhere.</summary>
    void Drag()
    {
        SimulatedInput.MoveMouseTo(Aim());
        game.Play(2 * game.FrameSeconds);
        SimulatedInput.Press(PointerButton.Left);
        for (int moves = 1 + random.Next(4); moves > 0; moves--)
        {
            game.Play(game.FrameSeconds);
            SimulatedInput.MoveMouseTo(Aim());
        }
        game.Play(game.FrameSeconds);
        SimulatedInput.Release(PointerButton.Left);
        Pause();
    }

    /// <summary>Returns a point on something that can be pressed, just beside it, or anywhere in the window.</summary>
    Vector2 Aim()
    {
        NavigatableElement[] targets =
            [.. NavigatableBase.CurrentlyAvailable.Where(static one => one.IsNavigatableInParent && one.IsOnScreen)];
        if (targets.Length == 0 || random.Next(3) == 0)
            return new Vector2(random.NextSingle(), random.NextSingle()) * Screen.Size;

        var area = targets[random.Next(targets.Length)].GetViewportRect();
        var way = random.Next(3) == 0 ? new(random.NextSingle() - 0.5f, random.NextSingle() - 0.5f) : Vector2.Zero;
        return (area.Centre + 1.5f * way * area.Size) * Screen.Size;
    }
}
