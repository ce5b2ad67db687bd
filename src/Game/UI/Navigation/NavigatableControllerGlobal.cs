using System.Numerics;
using Engine;
using static Engine.InputEventType;
using static Game.InputActionIds;

namespace Game;

/// <summary>Turns the stick, arrow keys and buttons into steps of the focus, and sees to it that there is one whenever nobody points.</summary>
public sealed class NavigatableControllerGlobal : Component
{
    const float holdToRepeatTime = 1, holdRepeatingTime = 0.25f, sqrDeadzone = 0.6f;
    const float turn = 80;                  // degrees within a frame, after which the stick counts as pushed anew

    static readonly NavigationBehavior defaultSelectionBehaviour = new LowestPriorityElement();

    float moveDownTime, repeatingTime;
    bool isMoveDown, isRepeating;

    /// <summary>A direction that was held has been released or turned.</summary>
    public event Action? onMoveUp;

    public static NavigatableControllerGlobal? Instance { get; private set; }
    public static bool IsCurrentNavigatable => NavigatableBase.currentElement.Alive is { IsNavigatableInParent: true };

    public Vector2 MoveAxis { get; private set; }

    /// <summary>While a page turns no button does anything.</summary>
    public static bool IsInputBlocked =>
        SceneLoader.isLoadingScene || GameResetter.isReloading || LocalizationManager.IsSwitchingLanguage || GenericLoadingScreen.IsBlocking;

    /// <summary>A direction that stays held waits so much longer until its next step.</summary>
    public void ResetRepeat(float extraWaitTime) => (repeatingTime, isRepeating, moveDownTime) = (0, false, -extraWaitTime);

    protected override void OnCreated() => Instance = this;

    protected override void OnEnabled()
    {
        InputPlayer.Instance![UISubmit].Subscribe(ButtonJustPressed, UpdateSubmit);
        InputPlayer.Instance[UICancel].Subscribe(ButtonJustPressed, UpdateCancel);
        InputPlayer.Instance[VariableInput].Subscribe(ButtonJustPressed, UpdateVariableInput);
        InputPlayer.Instance[Inspect].Subscribe(ButtonJustPressed, UpdateInspect);
        SceneLoader.OnLocationLoadingStateChanged += OnLocationLoadingStateChanged;
    }

    protected override void OnDisabled()
    {
        InputPlayer.Instance![UISubmit].Unsubscribe(ButtonJustPressed, UpdateSubmit);
        InputPlayer.Instance[UICancel].Unsubscribe(ButtonJustPressed, UpdateCancel);
        InputPlayer.Instance[VariableInput].Unsubscribe(ButtonJustPressed, UpdateVariableInput);
        InputPlayer.Instance[Inspect].Unsubscribe(ButtonJustPressed, UpdateInspect);
        SceneLoader.OnLocationLoadingStateChanged -= OnLocationLoadingStateChanged;
    }

    protected override void OnUpdate()
    {
        if (IsInputBlocked) return;
        NavigatableBase.SelectWhatAppeared();
        if (!ControllerManager.IsUsingPointer && !(IsCurrentNavigatable && NavigatableBase.currentElement!.Selected)) FindNew()?.SetSelected();
        HandleAxis();
        HandleMove();
    }

    void HandleAxis()
    {
        var axis = InputPlayer.Instance!.Axis2D(UIHorizontal, UIVertical);
        float lengths = axis.Length() * MoveAxis.Length();
        if (lengths > 1e-15f && MathF.Acos(Math.Clamp(Vector2.Dot(axis, MoveAxis) / lengths, -1, 1)) * 180 / MathF.PI >= turn) Release();
        MoveAxis = axis;
    }

    void HandleMove()
    {
        if (MoveAxis.LengthSquared() <= sqrDeadzone)
        {
            if (isMoveDown) Release();
            return;
        }
        if (!isMoveDown)
        {
            isMoveDown = true;
            ResetRepeat(0);
            Step();
            return;
        }
        moveDownTime += Clock.UnscaledDelta;
        isRepeating |= moveDownTime > holdToRepeatTime;
        if (!isRepeating) return;
        repeatingTime += Clock.UnscaledDelta;
        if (repeatingTime < holdRepeatingTime) return;
        repeatingTime -= holdRepeatingTime;
        Step();
    }

    void Release()
    {
        isMoveDown = false;
        onMoveUp?.Invoke();
    }

    void Step()
    {
        if (Usable() is { } current) current.HandleMoveInput(MoveAxis);
    }

    /// <summary>
    /// The pointer may have left the focus anywhere, even on something that lies behind. Where what had it is gone, it goes to a
    /// neighbour, or back to where it was before the group, or to where the screen begins.
    /// </summary>
    static NavigatableBase? FindNew()
    {
        if (IsCurrentNavigatable) return NavigatableBase.Foremost is NavigatableGroup foremost && !NavigatableBase.currentElement!.IsInGroup(foremost) ? foremost : NavigatableBase.currentElement;
        for (var group = NavigatableBase.currentElement?.parent; group is not null; group = group.parent)
        {
            var next = group.IsNavigatableInParent ? group.LastOrDefaultOrFirst() : group.LastElementOutsideOfGroup.Alive;
            if (next is { IsNavigatableInParent: true }) return next;
        }
        return NavigatableBase.Foremost ?? defaultSelectionBehaviour.GetNextNavigatable(default);
    }

    /// <summary>What has the focus, unless it got it in this very frame: the press that brought it there does nothing else.</summary>
    static NavigatableElement? Usable() =>
        IsCurrentNavigatable && !IsInputBlocked && NavigatableBase.currentElement is { JustSelected: false } current ? current : null;

    static void UpdateSubmit(InputEvent e) => Usable()?.HandleSubmitInput();

    /// <summary>What lies before all else can be left wherever the pointer is.</summary>
    static void UpdateCancel(InputEvent e)
    {
        if (!IsInputBlocked && ControllerManager.IsUsingPointer && NavigatableBase.Foremost is { } foremost) foremost.HandleCancelInput();
        else Usable()?.HandleCancelInput();
    }

    static void UpdateVariableInput(InputEvent e) => Usable()?.HandleVariableActionInput();
    static void UpdateInspect(InputEvent e) => Usable()?.HandleInspectInput();

    static void OnLocationLoadingStateChanged(SceneLoader.SceneLoadingState state)
    {
        if (state is SceneLoader.SceneLoadingState.BeforeFadeOut) NavigatableBase.ResetSelection();
    }
}
