using Framework;

namespace Game;

/// <summary>Finds the keys of the texts that assets use.</summary>
public static class UsedTexts
{
    /// <summary>
    /// Lists the text keys of all assets, each with its file, asset and member: those in public fields, those in tables
    /// that choose texts by the tags of a situation, and those that are composed of names.
    /// </summary>
    public static IEnumerable<(string Place, string Key)> InAssets =>
    [
        .. from value in CMSManager.AllValues
           let text = value.Value as LocalizedString
           where text is { IsKeyNullOrEmpty: false } && value.Field.DeclaringType != typeof(LocaTags)
           select (value.Place, text.key),
        .. from table in CMSManager.GetAtomsOfType<LocaTags>()
           from entry in table.Entries
           select ($"{table.DefinedIn}: {table.name}", entry.myKey.key),
        .. from asset in CMSManager.AllAssets
           from key in (asset as IComposesTextKeys)?.ComposedTextKeys ?? []
           select ($"{asset.DefinedIn}: {asset.name}", key),
        .. from value in CMSManager.AllValues
           from key in (value.Value as IComposesTextKeys)?.ComposedTextKeys ?? []
           select (value.Place, key),
    ];
}
