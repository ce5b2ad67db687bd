using Engine;
using Framework;

namespace Game;

/// <summary>A component that keeps a text in a colour that is computed from the game's state.</summary>
public sealed class DynamicFontColor(DynamicColor dynamicColor) : Component
{
    /// <summary>The text to colour. Defaults to the component's own object.</summary>
    public Label? text;

    SetupUpdatable<Colour>? _setupColor;

    protected override void OnEnabled() => _setupColor = dynamicColor.Setup(OnValueChanged);
    protected override void OnDisabled() => _setupColor?.Dispose();

    void OnValueChanged(Colour colour) => (text ?? Object as Label)?.Colour = colour;
}
