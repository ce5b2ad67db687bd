using Engine;
using Framework;

namespace Game;

/// <summary>Logs whether a condition holds, when a developer asks.</summary>
public sealed class ConditionTest : Component, IContentComponent
{
    public Conditional conditional = new();

    public void Evaluate() => Log.Message($"{conditional.Evaluate()}");
}
