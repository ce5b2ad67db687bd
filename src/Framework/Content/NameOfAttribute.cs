using Engine;

namespace Framework;

/// <summary>
/// Says that a parameter of a dialogue command or function takes the name of an asset of a class, or the name of a
/// value of an enumeration.
/// </summary>
public sealed class NameOfAttribute<T> : NameAttribute
{
    public override string Subject => typeof(T).Name;

    public override IEnumerable<string> Defined => typeof(T).IsEnum
        ? Enum.GetNames(typeof(T))
        : CMSManager.AllAssets.Where(static asset => asset is T).Select(static asset => asset.name);
}
