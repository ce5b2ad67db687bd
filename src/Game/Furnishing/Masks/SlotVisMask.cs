using Engine;
using Framework;

namespace Game;

/// <summary>Shows or hides a part of a slot's display by a condition.</summary>
public sealed class SlotVisMask(Conditional conditional) : Component
{
    public Action? showSlot, hideSlot;

    protected override void OnEnabled() => conditional.Setup(Apply);
    protected override void OnDisabled() => conditional.Dispose();

    void Apply(bool isShown) => (isShown ? showSlot : hideSlot)?.Invoke();
}
