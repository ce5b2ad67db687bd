using System.Numerics;
using Engine;

namespace Framework;

/// <summary>
/// Moves the focus by a navigation strategy whenever other code asks for it. The strategy is asked for the element or
/// group on the same object, if there is one.
/// </summary>
public sealed class NavigationBehaviourExecuter(NavigationBehavior navigationBehavior) : Component
{
    /// <param name="direction">The direction to move in, for a strategy that needs one.</param>
    public void Execute(Vector2 direction = default) =>
        navigationBehavior.GetNextNavigatable(new(Object.Get<NavigatableBase>(), direction))?.SetSelected();
}

/// <summary>
/// Calls the <see cref="NavigationBehaviourExecuter"/> on the same object in every frame in which a condition holds.
/// </summary>
public sealed class NavigationBehaviourUpdater(Func<bool> shouldExecute) : Component
{
    protected override void OnUpdate()
    {
        if (shouldExecute()) Object.Get<NavigationBehaviourExecuter>()!.Execute();
    }
}
