using System.Reflection;
using System.Reflection.Metadata;
using System.Reflection.Metadata.Ecma335;
using Framework;

namespace Game;

/// <summary>Finds the tokens that texts may use, such as <c>$Price</c> and <c>!UISubmit</c>.</summary>
static class TextTokens
{
    /// <summary>
    /// Returns every token that the game replaces in some text: those that its code or an asset spells out, and those of
    /// the player's buttons.
    /// </summary>
    public static HashSet<string> FindAll() => new(
        [
            .. GameDefinition.Current.Assemblies.SelectMany(ListLiterals).Where(static text => text.StartsWith('$')),
            .. CMSManager.AllValues.Select(static value => value.Value).OfType<LocalizedReplacementPair>()
                .Select(static pair => pair.Key),
            .. Common,
            .. typeof(InputActionIds).GetFields().Select(static action => $"!{action.Name}"),
        ],
        StringComparer.OrdinalIgnoreCase);

    /// <summary>The tokens that every text may use: those of today's date, and the game's own.</summary>
    public static IEnumerable<string> Common => Date.Today.ReplacementPairs
        .Concat(GameDefinition.Current.TextReplacements)
        .Select(static pair => pair.Key);

    /// <summary>Lists the texts that stand in the code of an assembly.</summary>
    static unsafe List<string> ListLiterals(Assembly assembly)
    {
        var literals = new List<string>();
        if (!assembly.TryGetRawMetadata(out byte* start, out int length)) return literals;

        var metadata = new MetadataReader(start, length);
        var next = MetadataTokens.UserStringHandle(1);
        while (!next.IsNil)
        {
            literals.Add(metadata.GetUserString(next));
            next = metadata.GetNextHandle(next);
        }
        return literals;
    }
}
