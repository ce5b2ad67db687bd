namespace Framework;

/// <summary>The origin of a boost to a gameplay property, such as the effect of an item, a visitor or a day.</summary>
public interface IBoostSource
{
    /// <summary>The localized name under which tooltips list the bonuses that this item or effect gives.</summary>
    string EffectTitle { get; }

    /// <summary>
    /// The attributes of the item or effect that gives bonuses. Their values multiply those bonuses.
    /// </summary>
    IReadOnlyList<BoostableAttribute> Attributes { get; }
}
