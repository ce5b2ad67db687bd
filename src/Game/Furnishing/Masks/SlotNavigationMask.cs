using Engine;
using Framework;

namespace Game;

/// <summary>
/// Lets the pointer hit a slot, and the focus reach it, only while a condition holds. A focus that the slot has then
/// goes to the group around it.
/// </summary>
public sealed class SlotNavigationMask(Conditional conditional, NavigatableBase _navigatableBase) : Component
{
    /// <summary>The shapes by which the pointer finds the slot.</summary>
    public Collider[] colliders = [];

    /// <summary>Raised after the condition was applied.</summary>
    public event Action? onValueChanged;

    /// <summary>Returns whether the slot may take the focus now.</summary>
    public bool Evaluate() => conditional.EvaluateRecalculating();

    protected override void OnEnabled() => conditional.Setup(Apply);

    protected override void OnDisabled()
    {
        conditional.Dispose();
        if (!GameInitializerManaged.isQuitting) Apply(false);
    }

    void Apply(bool isReachable)
    {
        foreach (var collider in colliders)
        {
            if (collider.Exists()) collider.Enabled = isReachable;
        }

        bool losesFocus = !isReachable && NavigatableBase.currentElement == _navigatableBase;
        if (losesFocus) _navigatableBase.parent?.SetSelectedIfNoMouse();
        onValueChanged?.Invoke();
    }
}
