using Engine;

namespace Framework;

/// <summary>
/// Says that a text takes the name of an asset of a class, or that of a value of an enumeration, in any case. Given a
/// member, it takes what content writes there instead: the id of an achievement, or the name of a gameplay effect.
/// </summary>
public sealed class NameOfAttribute<T>(string? member = null) : NameAttribute(ignoresCase: typeof(T).IsEnum)
{
    public override string Subject => typeof(T).Name;

    public override IEnumerable<string> Defined => typeof(T).IsEnum
        ? Enum.GetNames(typeof(T))
        : member is null
            ? CMSManager.AllAssets.Where(static asset => asset is T).Select(static asset => asset.name)
            : CMSManager.AllValues
                .Where(value => value.Field.Name == member && typeof(T).IsAssignableFrom(value.Field.ReflectedType))
                .Select(static value => value.Value)
                .OfType<string>()
                .Where(static name => name != "");
}
