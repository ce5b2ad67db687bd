using Engine;

namespace Game;

/// <summary>Checks the names of scripted sequences against those that content gives to the objects of its scenes.</summary>
public static class EmoteNames
{
    /// <summary>
    /// Returns what is wrong with the name of a sequence, with the nearest known spelling, or an empty string if an
    /// object can offer it.
    /// </summary>
    public static string FindProblem(string name, IEnumerable<Asset> content)
    {
        string[] known = [.. content.OfType<ComponentSet>().SelectMany(GetNames)];
        if (known.Contains(name)) return "";

        return $"nobody has an emote called '{name}'{Spelling.Suggest(name, known)}";
    }

    static IEnumerable<string> GetNames(ComponentSet set) =>
        from actor in set.components.Select(static template => template.Prototype).OfType<EmoteActor>()
        from target in set.objects
        let prefix = actor.prefixProvider is ObjectPrefixProvider ? target.Name : actor.prefixProvider.Get(actor)
        from emote in actor.emotes
        select prefix == "" ? emote.name : $"{prefix}_{emote.name}";
}
