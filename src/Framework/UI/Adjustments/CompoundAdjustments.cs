using Engine;

namespace Framework;

/// <summary>The adjustment that changes nothing.</summary>
[Kind("None")]
public sealed class NoAdjustment : IAdjustAction
{
    public void Do(AdjustmentContext context) { }
    public void Undo(AdjustmentContext context) { }
}

/// <summary>An adjustment that makes several others in order, and takes them back in the same order.</summary>
public sealed class AdjustMany : IAdjustAction
{
    public IAdjustAction[] adjustments = [];

    public AdjustMany() { }
    public AdjustMany(params IAdjustAction[] adjustments) => this.adjustments = adjustments;

    public static implicit operator AdjustMany(IAdjustAction[] adjustments) => new(adjustments);

    public void Do(AdjustmentContext context)
    {
        foreach (var adjustment in adjustments) adjustment.TryDo(context);
    }

    public void Undo(AdjustmentContext context)
    {
        foreach (var adjustment in adjustments) adjustment.TryUndo(context);
    }

    public void Dispose()
    {
        foreach (var adjustment in adjustments) adjustment.Dispose();
    }
}

/// <summary>An adjustment that makes another one for good.</summary>
public sealed class NoUndo : IAdjustAction
{
    public IAdjustAction adjustment = new NoAdjustment();

    public NoUndo() { }
    public NoUndo(IAdjustAction adjustment) => this.adjustment = adjustment;

    public void Do(AdjustmentContext context) => adjustment.TryDo(context);
    public void Undo(AdjustmentContext context) { }
    public void Dispose() => adjustment.Dispose();
}

/// <summary>An adjustment that makes one of two others, and swaps them when a condition of its own changes.</summary>
public sealed class ConditionalAdjustment : IAdjustAction
{
    public Conditional condition = new();
    public IAdjustAction onTrue = new NoAdjustment(), onFalse = new NoAdjustment();

    AdjustmentContext _context;
    bool isCurrentlyActive, isCurrentlyTrue;

    public ConditionalAdjustment() { }
    public ConditionalAdjustment(Conditional condition) => this.condition = condition;

    IAdjustAction Current => isCurrentlyTrue ? onTrue : onFalse;

    public void Do(AdjustmentContext context)
    {
        _context = context;
        condition.Setup(HandleStateChange);
    }

    public void Undo(AdjustmentContext context)
    {
        condition.Dispose();
        if (isCurrentlyActive) Current.TryUndo(context);
        isCurrentlyActive = false;
        _context = AdjustmentContext.Empty;
    }

    public void Dispose()
    {
        condition.Dispose();
        onTrue.Dispose();
        onFalse.Dispose();
    }

    void HandleStateChange(bool state)
    {
        if (isCurrentlyActive) Current.TryUndo(_context);
        isCurrentlyActive = true;
        isCurrentlyTrue = state;
        Current.TryDo(_context);
    }
}

/// <summary>An action that runs each time an adjustment is made.</summary>
public sealed class EventOnDo : IAdjustAction
{
    public Action? onDo;

    public EventOnDo() { }
    public EventOnDo(Action onDo) => this.onDo = onDo;

    public void Do(AdjustmentContext context) => onDo?.Invoke();
    public void Undo(AdjustmentContext context) { }
}

/// <summary>An action that runs each time an adjustment is taken back.</summary>
public sealed class EventOnUndo : IAdjustAction
{
    public Action? onUnDo;

    public EventOnUndo() { }
    public EventOnUndo(Action onUnDo) => this.onUnDo = onUnDo;

    public void Do(AdjustmentContext context) { }
    public void Undo(AdjustmentContext context) => onUnDo?.Invoke();
}
