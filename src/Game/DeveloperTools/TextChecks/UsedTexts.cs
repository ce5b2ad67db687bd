using System.Collections;
using System.Reflection;
using Engine;
using Framework;

namespace Game;

/// <summary>Finds the keys of the texts that assets use.</summary>
public static class UsedTexts
{
    /// <summary>
    /// Lists the text keys in the public fields of all assets, each with its file, asset and member, and those of the
    /// tables that choose texts by the tags of a situation.
    /// </summary>
    public static IEnumerable<(string Place, string Key)> InAssets =>
        from asset in CMSManager.AllAssets
        let place = $"{asset.DefinedIn}: {asset.name}"
        from text in asset is LocaTags table ? FindInTable(table, place) : Find(asset, place)
        select text;

    static IEnumerable<(string Place, string Key)> FindInTable(LocaTags table, string place) =>
        table.Entries.Select(entry => (place, entry.myKey.key));

    /// <summary>Finds text keys in an object's public fields, recursively, without entering other assets.</summary>
    static IEnumerable<(string Place, string Key)> Find(object value, string place) => value switch
    {
        LocalizedString text => text.IsKeyNullOrEmpty ? [] : [(place, text.key)],
        string => [],
        ComponentTemplate template => Find(template.Prototype, place),
        IDictionary pairs => Find(pairs.Keys, place).Concat(Find(pairs.Values, place)),
        IEnumerable items => items.Cast<object?>()
            .Where(static item => item is not null and not Asset)
            .SelectMany(item => Find(item!, place)),
        _ when GameDefinition.Current.Assemblies.Contains(value.GetType().Assembly) =>
            from field in value.GetType().GetFields(BindingFlags.Instance | BindingFlags.Public)
            let part = field.GetValue(value)
            where part is not null and not Asset
            from text in Find(part, $"{place}.{field.Name}")
            select text,
        _ => [],
    };
}
