using Engine;

namespace Game;

/// <summary>An asset that says how the furnishing screen filters the player's items by their attributes.</summary>
public sealed class CustomizationConfig : Asset
{
    /// <summary>The filter with which the screen opens.</summary>
    public BoostableAttribute[] defaultAttributes = [];

    /// <summary>Filters that show paints instead of things.</summary>
    public BoostableAttribute[] attributesUsingColorLayout = [];

    /// <summary>The filter that shows the saved layouts instead of things.</summary>
    public BoostableAttribute? presetModeAttribute;
}
