namespace Engine;

/// <summary>Everything that can be known to be wrong before anything is built.</summary>
public sealed partial class Recipes
{
    static readonly Usage modelUsage = "NAME slot=paint";

    /// <summary>For each model its own slots and those of all that it uses.</summary>
    readonly Dictionary<string, HashSet<string>> slotsOf = [];

    List<Phrase> Begin(Phrase model)
    {
        Check(model, modelUsage, []);
        List<Phrase> lines = [model];
        return models.TryAdd(model.Words[0], lines) ? lines : throw model.Line.Error($"there is another model called '{model.Words[0]}'");
    }

    void CheckAll()
    {
        foreach (var model in models.Values)
            foreach (var line in model.Skip(1)) Check(line, model[0].Slots.Keys);
        foreach (var model in models.Values) FindSlots(model, []);
        foreach (var line in models.Values.SelectMany(model => model.Skip(1))) CheckSlots(line);
    }

    void Check(Phrase line, IReadOnlyCollection<string> slots)
    {
        var verb = Verbs.GetValueOrDefault(line.Name) ?? throw line.Line.Error($"there is no part called '{line.Name}'");
        Check(line, verb.Usage, slots);
        foreach (var modifier in line.Modifiers) Check(modifier, Modifiers[modifier.Name], slots);
        if (verb.Needs.FirstOrDefault(needed => !line.Has(needed)) is { } missing) throw line.Line.Error($"there is no '{missing}'");
    }

    void Check(Phrase phrase, Usage usage, IReadOnlyCollection<string> slots)
    {
        usage.Check(phrase);
        for (int i = 0; i < phrase.Words.Count; i++) Check(usage.KindAt(i), phrase.Words[i]);
        foreach (string paint in phrase.Slots.Values) Check("PAINT", paint);
        if (usage.KindOfText is { } text && Kinds.GetValueOrDefault(text)?.Invoke(phrase.Text) == false)
            throw phrase.Line.Error($"this is no {text}: {phrase.Text}");

        void Check(string kind, string words)
        {
            foreach (string word in words.Split(','))
                if (!Kinds[kind](word) && !(kind == "PAINT" && slots.Contains(word)))
                    throw phrase.Line.Error($"there is no {kind.ToLowerInvariant()} called '{word}'");
        }
    }

    /// <param name="users">The models on the way here: none of them may come up again.</param>
    HashSet<string> FindSlots(List<Phrase> model, List<List<Phrase>> users)
    {
        string name = model[0].Words[0];
        if (slotsOf.TryGetValue(name, out var slots)) return slots;
        if (users.Contains(model)) throw model[0].Line.Error($"'{name}' uses itself");
        slots = [.. model[0].Slots.Keys];
        foreach (var line in model.Skip(1))
            foreach (string used in ModelsIn(line)) slots.UnionWith(FindSlots(models[used], [.. users, model]));
        return slotsOf[name] = slots;
    }

    void CheckSlots(Phrase line)
    {
        foreach (string slot in line.Slots.Keys)
            if (!ModelsIn(line).Any(model => slotsOf[model].Contains(slot)))
                throw line.Line.Error($"there is no '{slot}' to paint in '{string.Join("' or '", ModelsIn(line))}'");
    }

    IEnumerable<string> ModelsIn(Phrase line) => line.Words.Where((_, i) => Verbs[line.Name].Usage.KindAt(i) == "MODEL");
}
