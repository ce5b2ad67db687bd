using Engine;
using Framework;

namespace Game;

/// <summary>An asset that decides which of the player's gains a kind of pop-up announces.</summary>
public sealed class PopUpFilter : Asset
{
    /// <summary>The condition under which the pop-up announces anything.</summary>
    public Conditional ifCondition = (Condition)true;

    /// <summary>The attributes of which an item needs at least one. Without any, every item will do.</summary>
    public BoostableProperty[] allowedTags = [];

    /// <summary>The attributes that keep an item from being announced.</summary>
    public BoostableProperty[] forbiddenTags = [];

    /// <summary>Returns whether an item has the right attributes to be announced.</summary>
    public bool AllowsTagsOf(EquipableItem item) =>
        (allowedTags.Length == 0 || allowedTags.Any(item.HasAttribute)) && !forbiddenTags.Any(item.HasAttribute);
}
