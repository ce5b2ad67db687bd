namespace Game;

/// <summary>The origin of a boost to a gameplay property, such as the effect of an item, a visitor or a day.</summary>
public interface IBoostSource
{
    /// <summary>The localized name under which tooltips list the boosts of this source.</summary>
    string EffectTitle { get; }

    /// <summary>The attributes of the boost's source, whose values multiply the strength of its boosts.</summary>
    IReadOnlyList<BoostableAttribute> Attributes { get; }
}
