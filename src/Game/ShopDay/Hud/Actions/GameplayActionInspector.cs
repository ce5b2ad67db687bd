using Engine;
using Framework;

namespace Game;

/// <summary>
/// The component of an action icon that fires a gameplay effect's action when pressed, and shows on two rings how long
/// the gameplay effect still runs or rests. Rings and announcements follow the <see cref="DayClock"/>. It forgets its
/// gameplay effect when it is disabled.
/// </summary>
public sealed class GameplayActionInspector : Component
{
    const int RingSteps = 240;          // few enough that most frames need not draw the UI again

    GameplayEffectActivationEvent? current;

    /// <summary>Raised with a gameplay effect's hash when the player presses its action icon.</summary>
    public static event Action<int>? OnClick;

    /// <summary>The ring that empties while the gameplay effect runs.</summary>
    public Image? progressFill { get; init; }

    /// <summary>The ring that empties while the gameplay effect rests.</summary>
    public Image? coolDownFill { get; init; }

    public Action? onEffectStarted { get; init; }

    /// <summary>Called when the gameplay effect has run for its time or been stopped earlier.</summary>
    public Action? onEffectStopped { get; init; }

    public Action? onCoolDownStarted { get; init; }
    public Action? onCoolDownStopped { get; init; }
    public Action? onLocked { get; init; }
    public Action? onUnlocked { get; init; }

    /// <summary>Whether presses are ignored.</summary>
    public bool isLocked { get; private set; }

    /// <summary>The hash of the gameplay effect that the icon follows, or 0 for none.</summary>
    public int ActionHash
    {
        get;
        set
        {
            if (value == field) return;

            if (IsRunning) UnSubscribe();
            field = value;
            if (IsRunning) Subscribe();
        }
    }

    /// <summary>Fires the action, as the press of the icon does, unless the icon is locked.</summary>
    public void Click()
    {
        if (!isLocked) OnClick.InvokeSafely(ActionHash, this);
    }

    public void SetLocked(bool locked)
    {
        isLocked = locked;
        (locked ? onLocked : onUnlocked)?.Invoke();
    }

    protected override void OnEnabled()
    {
        ClearRings();
        Subscribe();
    }

    protected override void OnDisabled()
    {
        UnSubscribe();
        ActionHash = 0;
        current = null;
        ClearRings();
    }

    // By now, the gameplay effects that end in this frame have announced whether they have to rest.
    protected override void OnLateUpdate()
    {
        if (current is not { } activation) return;

        ShowRemainingTime(activation);
        if (activation.GetRemainingTime() > 0) return;

        current = null;
        (activation.activationState is ActivationState.Activated ? onEffectStopped : onCoolDownStopped)?.Invoke();
    }

    void Subscribe()
    {
        if (ActionHash != 0) GameplayEffectActivationHandler.Subscribe(ActionHash, Follow, fireIfAvailable: true);
    }

    void UnSubscribe()
    {
        if (ActionHash != 0) GameplayEffectActivationHandler.UnSubscribe(ActionHash, Follow);
    }

    void Follow(GameplayEffectActivationEvent activation)
    {
        bool hasTimeLeft = activation.GetRemainingTime() > 0;
        current = hasTimeLeft ? activation : null;
        ClearRings();
        ShowRemainingTime(activation);

        if (activation.activationState is ActivationState.Activated)
        {
            onEffectStarted?.Invoke();
            return;
        }

        onEffectStopped?.Invoke();
        if (hasTimeLeft) onCoolDownStarted?.Invoke();
    }

    void ShowRemainingTime(GameplayEffectActivationEvent activation)
    {
        var ring = activation.activationState is ActivationState.Activated ? progressFill : coolDownFill;
        float remainingShare = Math.Clamp(1 - activation.GetNormalizedElapsedTime(), 0, 1);
        ring?.FillAmount = MathF.Ceiling(remainingShare * RingSteps) / RingSteps;
    }

    void ClearRings()
    {
        progressFill?.FillAmount = 0;
        coolDownFill?.FillAmount = 0;
    }
}
