using Engine;
using Framework;

namespace Game;

/// <summary>
/// Shows the value of a boostable property by something that moves, and explains the property by a tooltip.
/// </summary>
public sealed class BoostablePropertyBoostDisplay : Component
{
    public required BoostableProperty _boostableProperty;

    /// <summary>Maps the property's value to the number that is shown, rounded and halves to the even one.</summary>
    public required ScriptableCurve _boostRemap;

    /// <summary>Moves the display to a number, if it has anything that moves.</summary>
    public Action<int>? _animator;

    public Tooltip? _tooltip;

    /// <summary>Called with the property's value after every change, and when the component is enabled.</summary>
    public Action<float>? onMyBoostChanged;

    public void DisplayMultiplier(float value) => _animator?.Invoke(_boostRemap.EvaluateRounded(value));

    protected override void OnEnabled()
    {
        _boostableProperty.onBoostChanged += OnBoostChanged;
        _tooltip?.SetTooltipAsset(_boostableProperty);
        OnBoostChanged();
    }

    protected override void OnDisabled()
    {
        _boostableProperty.onBoostChanged -= OnBoostChanged;
        _tooltip?.SetTooltipAsset(null);
    }

    void OnBoostChanged()
    {
        DisplayMultiplier(_boostableProperty.GetValue());
        onMyBoostChanged?.Invoke(_boostableProperty.GetValue());
    }
}
