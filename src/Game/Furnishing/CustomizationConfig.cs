using Engine;
using Framework;

namespace Game;

/// <summary>The asset that says how the furnishing screen filters the player's items by their attributes.</summary>
public sealed class CustomizationConfig : Asset
{
    public const string Name = "customization";

    /// <summary>The filter with which the screen opens.</summary>
    public BoostableAttribute[] defaultAttributes = [];

    /// <summary>The filter that shows the saved layouts instead of things.</summary>
    public required BoostableAttribute presetModeAttribute;
}
