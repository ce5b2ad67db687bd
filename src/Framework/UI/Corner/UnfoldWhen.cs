using Engine;

namespace Framework;

/// <summary>
/// A component that keeps its UI element hidden until a condition holds. If that begins during a run, the element
/// unfolds as soon as the scene can be seen.
/// </summary>
public sealed class UnfoldWhen(Conditional conditional) : GenericConditionListener(conditional)
{
    bool holds;

    protected override void UpdateState(bool state)
    {
        holds = state;
        var element = (UIObject)Object;
        if (state && !SceneLoader.LoadingFromEmptyScene) UnfoldOnceVisible(element);
        else element.Active = state;

        base.UpdateState(state);
    }

    async void UnfoldOnceVisible(UIObject element)
    {
        await new Until(static () => !InputBlocker.IsGameBusy);
        if (holds && !IsDestroyed) _ = element.Unfold();
    }
}
