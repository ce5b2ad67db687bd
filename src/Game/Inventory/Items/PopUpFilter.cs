using Engine;
using Framework;

namespace Game;

/// <summary>An asset that decides which of the player's gains a kind of pop-up or notice announces.</summary>
public sealed class PopUpFilter : Asset
{
    /// <summary>The condition under which the pop-up announces anything.</summary>
    public Conditional ifCondition = (Condition)true;

    /// <summary>
    /// The tags, which an item has as attributes, of which a gain needs at least one. Without any, every gain will do.
    /// </summary>
    public BoostableProperty[] allowedTags = [];

    /// <summary>The tags that keep a gain from being announced.</summary>
    public BoostableProperty[] forbiddenTags = [];

    /// <summary>Returns whether something has the right tags to be announced.</summary>
    public bool AllowsTags(Func<BoostableProperty, bool> hasTag) =>
        (allowedTags.Length == 0 || allowedTags.Any(hasTag)) && !forbiddenTags.Any(hasTag);
}
