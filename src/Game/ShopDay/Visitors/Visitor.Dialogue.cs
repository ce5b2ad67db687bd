using System.Numerics;
using Engine;
using Framework;

namespace Game;

// What a story character who has come to the shop does to speak with the player.
public sealed partial class Visitor
{
    const float FacingSeconds = 0.8f;
    const float WayToSteps = 0.95f;             // metres of the way out, to the middle of the wagon's steps

    Tween? facing;                              // the turn from the shelves to the viewer, or back
    bool leavesDuringDialog;
    bool pausesOnSteps;                         // on the way out, as long as the dialogue goes on

    /// <summary>Whether the visitor stands on the wagon's steps, on the way out.</summary>
    public bool IsPausingOnSteps => HasLeftShop && rightOfWay.IsStanding;

    /// <summary>Whether the character's dialogue can still be played.</summary>
    bool CanTalk => DialogManager.IsSnippetValid(dialogSnippet) && dialogSnippet.IsAvailable;

    bool IsInDialog => dialogSnippet is not null && DialogManager.Instance?.IsPlaying(dialogSnippet) == true;

    /// <summary>
    /// Sends the visitor on the way out while their dialogue goes on. Returns false if it is not running.
    /// </summary>
    /// <param name="pausesOnSteps">Whether to stand on the wagon's steps until the dialogue is over.</param>
    public bool TryLeaveDuringDialog(bool pausesOnSteps)
    {
        leavesDuringDialog = IsInDialog;
        this.pausesOnSteps = pausesOnSteps;
        return leavesDuringDialog;
    }

    /// <summary>
    /// Replaces the planned dialogue if a more important one has become available since. Whoever has none planned, or
    /// one that others may speak beside, can only switch to another such one.
    /// </summary>
    void RecalculateSnippet()
    {
        if (Template.Char is not { } character) return;

        bool mustPlayWithOthers = dialogSnippet is not { playWithOthers: false };
        var context = new DialogContext(dialogSnippet?.appearTime ?? AppearTime.Any, DialogLayer.InShop);
        var best = character.GetDialogSnippetAt(Location.Template!, context, mustPlayWithOthers);
        if (best?.GetPriority() > (dialogSnippet?.GetPriority() ?? 0)) dialogSnippet = best;
    }

    /// <summary>Begins the dialogue as soon as visitors may speak.</summary>
    void UpdateBeforeDialog()
    {
        if (DialogManager.CanVisitorsTalk && DialogManager.TryStartDialog(dialogSnippet, Template.Char))
            stateMachine!.SetState(stateMachine.stateDialog);
    }

    /// <summary>Turns the character to the viewer, and the view to the character.</summary>
    void StartDialog()
    {
        BookShop.Instance?.MoveCameraToBookshop();          // the view to which the camera returns
        ShopCameras.Current?.ShowSpeaker(Object.Position);
        if (MainCamera.transform is not { } viewer) return;

        animator?.Set(Person.ANIMATOR_SEARCHING, false);
        var direction = viewer.Position - Object.Position;
        TurnTo(Quaternion.CreateFromAxisAngle(Vector3.UnitY, MathF.Atan2(direction.X, direction.Z)));
    }

    /// <summary>Waits until the dialogue is over, however it ended, or has sent the visitor away.</summary>
    void UpdateDialog()
    {
        if (IsInDialog && !leavesDuringDialog) return;

        facing?.Stop();
        if (dialogSnippet!.shopAfter && !leavesDuringDialog)
        {
            animator?.Set(Person.ANIMATOR_SEARCHING, true);
            TurnTo(pathFollower.GetRotationOnPath(0));
            stateMachine!.SetState(stateMachine.stateBrowsing);
        }
        else
        {
            stateMachine!.SetState(stateMachine.stateTurnAround);
        }
    }

    void PauseOnSteps()
    {
        if (pathFollower.DistanceTraveled >= WayToSteps) rightOfWay.IsStanding = pausesOnSteps && IsInDialog;
    }

    void TurnTo(Quaternion goal)
    {
        var from = Object.Rotation;
        facing = Tween.Run(this, FacingSeconds, Turn, Easing.InOutQuad);

        void Turn(float progress) => Object.Rotation = Quaternion.Slerp(from, goal, progress);
    }
}
