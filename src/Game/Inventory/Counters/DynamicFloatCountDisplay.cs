using Engine;
using Framework;

namespace Game;

/// <summary>Shows as many objects of a row as a dynamic number says, such as one crate for every ten books.</summary>
public sealed class DynamicFloatCountDisplay : Component, IContentComponent
{
    /// <summary>The number of objects to show, rounded to a whole number, and halves to the even one.</summary>
    public DynamicFloat dynamicFloat = 0;

    public SceneObject[] controlledObjects = [];

    SetupUpdatable<int>? _sample;

    protected override void OnEnabled() => _sample = new(
        dynamicFloat, static formula => (int)MathF.Round(((DynamicFloat)formula).GetPercentage(Date.Today)),
        static (a, b) => a == b, Evaluate);

    protected override void OnDisabled() => _sample?.Dispose();

    void Evaluate(int count)
    {
        foreach (var (i, controlled) in controlledObjects.Index()) controlled.Active = i < count;
    }
}
