using System.Numerics;
using Engine;
using Framework;
using Game.Tests;
using static Game.Tests.FocusPlayer.Control;
using Control = Game.Tests.FocusPlayer.Control;

namespace Soak;

/// <summary>
/// Makes presses that the player may not have meant, and reports each that changes what it was not for: what it hits
/// has nothing to do with the change, has only just appeared, or has taken the place of what the last press hit.
/// </summary>
sealed class PressAudit
{
    /// <summary>The time that anybody needs to see that something else has come, and to stop pressing.</summary>
    const float ReactionSeconds = 0.35f;

    static readonly List<SceneObject> hits = [];

    readonly Diary diary;

    SceneObject? screen, focus, hovered;
    double screenTime, hoverTime;
    bool wasUsingPointer;

    // The last press of any kind: with what or where it was made, and what it hit.
    object? lastSpot;
    SceneObject? lastTarget;
    double lastTime;
    bool isSecondPress, isOnNewScreen;

    public PressAudit(GameHost game, Diary diary)
    {
        this.diary = diary;
        game.OnFrame += Watch;
    }

    /// <summary>Whether a run is being played that nobody is leaving.</summary>
    public static bool IsPlaying =>
        GameState.IsSetup
        && !GameInitializerManaged.savingToQuitOrReset
        && !GameResetter.isReloading
        && !SceneLoader.IsCurrentScene(SceneLoader.MAIN_MENU_SCENE);

    /// <summary>Presses on a point in window pixels.</summary>
    public void Press(PointerPlayer hands, Vector2 point)
    {
        HitTest.Find(point, hits);
        var target = hits.Count == 0 ? null : FindControl(hits[0]);
        hits.Clear();

        Audit(() => hands.Press(point), target, point, isMisclick: _ => isSecondPress);
    }

    /// <summary>Presses a key or a gamepad button.</summary>
    public void Press(FocusPlayer hands, Control control)
    {
        // Without a focus, the submit button is for whatever the screen shows it on.
        bool isForFocus = control is not (Cancel or Menu or Next or AcceptOffer or Layouts);
        var target = isForFocus && focus is not null ? focus : GetScreen();

        // On one screen, the focus may lead the player from one press to the next, unless that is for good.
        Audit(
            () => hands.Press(control), target, control,
            isMisclick: one => isSecondPress && (isOnNewScreen || one.IsIrrevocable));
    }

    /// <summary>Returns what a press on an object is for, or null if that is nothing.</summary>
    static SceneObject? FindControl(SceneObject? hit)
    {
        bool isControl = hit is null || hit.HasHandler<IClickHandler>() || hit.HasHandler<ISubmitHandler>();
        return isControl ? hit : FindControl(hit!.Parent);
    }

    static SceneObject? GetScreen() => ModalStack.Top?.Object ?? UIManager.currentLocalUIManager;

    static string?[] Describe() =>
        Array.ConvertAll(Belongings.All, static one => IsPlaying ? one.Describe() : null);

    /// <summary>Returns the name of an object or, if it has none, of what it is in.</summary>
    static string GetName(SceneObject? target) => target switch
    {
        null => "nothing",
        { Name: "" } => GetName(target.Parent),
        _ => target.Name,
    };

    /// <summary>Notes what has been pressed in the frame, and what has come.</summary>
    void Watch()
    {
        if (!IsPlaying) return;

        Follow(FindControl(PointerEvents.Hovered), ref hovered, ref hoverTime);

        // The first press of a device may only show that the player has taken it up.
        if (Pointer.WentDown(PointerButton.Left) && wasUsingPointer)
            NotePress(Pointer.Position, FindControl(PointerEvents.Hovered), hoverTime);
        if (InputPlayer.Instance![InputActionIds.UISubmit].WentDown) NotePress(Submit, focus, lastTime);
        wasUsingPointer = ControllerManager.IsUsingPointer;
        focus = NavigatableBase.currentElement.Alive?.Object;
        Follow(GetScreen(), ref screen, ref screenTime);
    }

    /// <summary>Notes what something is now and, if it has changed, when. In between it may be nothing.</summary>
    static void Follow(SceneObject? now, ref SceneObject? last, ref double time)
    {
        if (now is null || now == last) return;

        last = now;
        time = Clock.UnscaledTime;
    }

    /// <param name="arrivalTime">Since when such a press hits the target.</param>
    void NotePress(object spot, SceneObject? target, double arrivalTime)
    {
        double now = Clock.UnscaledTime;
        isSecondPress = spot.Equals(lastSpot) && target != lastTarget
            && now - Math.Max(lastTime, arrivalTime) < ReactionSeconds;
        isOnNewScreen = screenTime > lastTime;

        lastSpot = spot;
        lastTarget = target;
        lastTime = now;
    }

    /// <param name="spot">Where or with what the press is made.</param>
    /// <param name="isMisclick">Returns whether the press may have been meant for what was there before.</param>
    void Audit(Action press, SceneObject? target, object spot, Predicate<Belongings> isMisclick)
    {
        string name = GetName(target);
        diary.Remember($"presses {name} at {spot} after {Clock.UnscaledTime - lastTime:0.00} s");

        string?[] before = InputBlocker.IsGameBusy ? [] : Describe();
        bool[] isFor = Array.ConvertAll(Belongings.All, one => one.IsChangedBy(target));
        isSecondPress = false;
        press();
        if (before.Length == 0) return;         // what an earlier press has begun goes on meanwhile

        string?[] after = Describe();
        foreach (var (i, belongings) in Belongings.All.Index())
        {
            if (before[i] == after[i] || before[i] is null or "" || after[i] is null) continue;

            if (isFor[i] && !isMisclick(belongings))
            {
                diary.Note("own doing", belongings.Name);
                continue;
            }

            string reason = isMisclick(belongings) ? ", which had just come," : "";
            diary.Report(
                $"a press on {name}{reason} has changed {belongings.Name}",
                RunAccount.FindDifference(before[i]!, after[i]!));
        }
    }
}
