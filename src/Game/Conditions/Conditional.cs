using Engine;

namespace Game;

/// <summary>
/// A condition in somebody's service. Once set up it keeps its answer ready and tells when that changes; until then it is
/// worked out whenever somebody asks. While no run is loaded, the answer is no.
/// </summary>
public sealed class Conditional : DirtyTrackedValue, IBelongsToAsset
{
    public Condition condition = true;
    public bool updateImmediately;              // during the very change, not at the end of the frame

    Action? report;                             // what the condition calls while it is set up
    bool currentState;

    /// <summary>With the new answer.</summary>
    public event Action<bool>? onValueChanged;

    /// <summary>Whom messages name: the asset it was read with, or whoever listens.</summary>
    public object? Owner { get; set; }

    public static implicit operator Conditional(Condition condition) => new() { condition = condition };

    public bool IsSetup => report is not null;

    public bool Evaluate() => IsSetup ? currentState : EvaluateRecalculating();
    public bool EvaluateRecalculating() => GameState.IsSetup && EvaluateWithParameters(Date.Today);

    /// <summary>For calendars and forecasts: asks about any day.</summary>
    public bool EvaluateWithParameters(Date date)
    {
        try { return condition.Evaluate(date); }
        catch (Exception error)
        {
            Log.Exception(this, error);
            return false;
        }
    }

    /// <summary>The listener hears the present answer at once. A second set-up changes nothing.</summary>
    public void Setup(Action<bool>? listener = null)
    {
        if (IsSetup) return;
        Owner ??= listener?.Target;
        report = updateImmediately ? UpdateCondition : SetDirty;
        condition.Setup(report);
        currentState = EvaluateRecalculating();
        if (!GameState.IsSetup) SetDirty();
        onValueChanged += listener;
        UpdateCallbacks();
    }

    public void Dispose()
    {
        if (report is null) return;
        condition.Dispose(report);
        report = null;
        onValueChanged = null;
    }

    public void UpdateCondition()
    {
        if (TryUpdateState()) UpdateCallbacks();
    }

    public override string ToString() => $"{condition.GetType().Name} of {Owner ?? "somebody"}";

    protected override bool TryUpdateState()
    {
        if (!IsSetup) return false;
        if (!GameState.IsSetup) SetDirty();     // until there is a run to ask about
        bool before = currentState;
        currentState = EvaluateRecalculating();
        return currentState != before;
    }

    protected override void UpdateCallbacks() => onValueChanged.InvokeSafely(currentState, this);
}
