using Engine;
using Framework;

namespace Game;

/// <summary>A component that morphs a shape of an animated object by a number from the game's state.</summary>
public sealed class DynamicFloatToBlendShape : Component, IContentComponent
{
    /// <summary>The weight of the morph. What lies outside 0 to 1 is clamped.</summary>
    public DynamicFloat _dynamicFloat = 1;

    /// <summary>What is morphed.</summary>
    public BlendShapeController target = new();

    /// <summary>The animator whose bones are scaled.</summary>
    public required Animator animator;

    SetupUpdatable<float>? floatSource;

    /// <summary>Morphs the shape by the number's value today.</summary>
    public void ApplyCurrent() => ApplyWeight(_dynamicFloat.currentValue);

    protected override void OnEnabled() => floatSource = _dynamicFloat.Setup(ApplyWeight);

    protected override void OnDisabled()
    {
        floatSource?.Dispose();
        floatSource = null;
    }

    void ApplyWeight(float value)
    {
        if (GameInitializerManaged.initialized) target.Apply(animator, Math.Clamp(value, 0, 1));
    }
}
