using System.Collections;
using System.Reflection;
using Engine;

namespace Framework;

/// <summary>A value in a public field of an asset, or of something that is written inside the asset.</summary>
/// <param name="Place">The file, the asset and the member, such as "things.json: item_Globe.effect.name".</param>
/// <param name="Field">The field that holds the value, or the collection in which it is.</param>
public readonly record struct AssetValue(string Place, FieldInfo Field, object Value)
{
    /// <summary>Finds all values in some assets, except those that are assets themselves.</summary>
    public static IEnumerable<AssetValue> FindIn(IEnumerable<Asset> assets) =>
        assets.SelectMany(static asset => FindInFields(asset, $"{asset.DefinedIn}: {asset.name}"));

    static IEnumerable<AssetValue> FindInFields(object owner, string place) =>
        from field in owner.GetType().GetFields(BindingFlags.Instance | BindingFlags.Public)
        let value = field.GetValue(owner)
        where value is not null and not Asset
        from part in Find(value, field, $"{place}.{field.Name}")
        select part;

    static IEnumerable<AssetValue> Find(object value, FieldInfo field, string place) => value switch
    {
        string => [new(place, field, value)],
        ComponentTemplate template => Find(template.Prototype, field, place),
        IDictionary pairs => Find(pairs.Keys, field, place).Concat(Find(pairs.Values, field, place)),
        IEnumerable items =>
            from item in items.Cast<object?>().Index()
            where item.Item is not null and not Asset
            from part in Find(item.Item, field, $"{place}[{item.Index}]")
            select part,
        _ when GameDefinition.Current.Assemblies.Contains(value.GetType().Assembly) =>
            FindInFields(value, place).Prepend(new(place, field, value)),
        _ => [],
    };
}
