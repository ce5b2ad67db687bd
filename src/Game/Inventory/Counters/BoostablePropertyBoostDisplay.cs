using Engine;
using Framework;

namespace Game;

/// <summary>
/// Shows the value of a boostable property by the clips of an animator, and explains the property by a tooltip.
/// </summary>
public sealed class BoostablePropertyBoostDisplay : Component, IContentComponent
{
    public required BoostableProperty _boostableProperty;

    /// <summary>Maps the property's value to the number that is shown, rounded and halves to the even one.</summary>
    public required ScriptableCurve _boostRemap;

    /// <summary>An optional animator that gets the number as a parameter.</summary>
    public Animator? _animator;

    [AnimationParameterName] public string intParameterName = "Boost";

    public Tooltip? _tooltip;

    /// <summary>Called with the property's value after every change, and when the component is enabled.</summary>
    public Action<float>? onMyBoostChanged;

    public void DisplayMultiplier(float value) => _animator?.Set(intParameterName, _boostRemap.EvaluateRounded(value));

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
