using Slots = System.Collections.Generic.Dictionary<string, int[]>;

namespace Engine;

/// <summary>Everything that can be known to be wrong before anything is built, whatever the season in which a line holds.</summary>
public sealed partial class ModelRecipes
{
    const int LongestList = 80;                 // all paints are worth listing

    static readonly ClauseSyntax modelUsage = "NAME slot=paint";

    /// <summary>For each model its own slots and those of all that it uses.</summary>
    readonly Dictionary<string, HashSet<string>> slotNames = [];

    List<Clause> Begin(Clause model)
    {
        Check(model, modelUsage, []);
        model.CheckModifiers([]);
        string name = model.Words[0];
        if (models.TryGetValue(name, out var other)) throw model.Line.Error($"there is another model called '{name}', in {other[0].Line}");
        return models[name] = [model];
    }

    void CheckAll()
    {
        foreach (var (name, model) in models)
            foreach (var line in model.Skip(1))
            {
                Check(line, model[0].Slots.Keys);
                if (Verbs[line.Name].Paint is not null) PaperOf(name);
            }
        foreach (string name in models.Keys) CheckUses(name, []);
    }

    void Check(Clause line, IReadOnlyCollection<string> slots)
    {
        var verb = Verbs.GetValueOrDefault(line.Name) ?? throw line.Line.Error(Modifiers.ContainsKey(line.Name)
            ? $"'{line.Name}' belongs in the line of its part"
            : $"there is no part called '{line.Name}'{Spelling.SuggestOrList(line.Name, ["model", .. Verbs.Keys], LongestList)}");
        Check(line, verb.Syntax, slots);
        line.CheckModifiers(verb.AllowedModifiers, "when", "unless", "copy", "ring", "mirror");
        foreach (var modifier in line.Modifiers) Check(modifier, Modifiers[modifier.Name], slots);
        if (verb.RequiredModifiers.FirstOrDefault(needed => !line.Has(needed)) is { } missing)
            throw line.Line.Error($"'{line.Name}' needs: {missing} {Modifiers[missing]}");
        if (Placement.CountCopies(line) is > ClauseSyntax.MaxCount and var count) throw line.Line.Error($"this makes {count} copies, and {ClauseSyntax.MaxCount} are the most");
    }

    void Check(Clause phrase, ClauseSyntax usage, IReadOnlyCollection<string> slots)
    {
        usage.Check(phrase, Modifiers.Keys);
        for (int i = 0; i < phrase.Words.Count; i++) Check(usage.WordKindAt(i), phrase.Words[i]);
        foreach (string paint in phrase.Slots.Values) Check("PAINT", paint);
        if (usage.TextKind is { } kind && ProblemOf(kind, phrase.Text, phrase.Has("verbatim")) is { } problem) throw phrase.Line.Error(problem);

        void Check(string kind, string written)
        {
            if (kind == "NAME") return;
            var (known, own) = (kinds[kind](), kind == "PAINT" ? slots : []);
            foreach (string word in kind == "PAINT" ? written.Split(',') : [written])
                if (!known.Contains(word) && !own.Contains(word))
                    throw phrase.Line.Error($"there is no {kind.ToLowerInvariant()} called '{word}'{Spelling.SuggestOrList(word, [.. own, .. known], LongestList)}");
        }
    }

    string? ProblemOf(string kind, string text, bool isVerbatim) => kind switch
    {
        "path" or "outline" when !Contours.CanParse(text) => $"this is no path: {text}",
        "outline" when !Contours.HasArea(text) => $"this path goes round nothing: {text}",
        "title" or "words" when !isVerbatim => TextKeys.Contains(text) ? null : $"there is no text called '{text}'{Spelling.Suggest(text, TextKeys)}",
        "title" when !DisplayFont.Instance.HasAllGlyphs(text) => $"not all of this can be cut from the letters of signs: {text}",
        _ => null,
    };

    /// <summary>What a model uses is checked before the model itself, so that a mistake is found in the line that makes it.</summary>
    /// <param name="users">The models on the way here: none of them may come up again.</param>
    void CheckUses(string name, List<string> users)
    {
        if (slotNames.ContainsKey(name)) return;
        var model = models[name];
        HashSet<string> names = [.. model[0].Slots.Keys];
        var slots = SlotsOf(model, []);
        users = [.. users, name];
        foreach (var line in model.Skip(1))
        {
            foreach (string used in ModelsIn(line))
            {
                if (users.Contains(used))
                    throw line.Line.Error($"this goes round in a circle: {string.Join(" > ", users.SkipWhile(user => user != used))} > {used}");
                CheckUses(used, users);
                names.UnionWith(slotNames[used]);
            }
            CheckUse(line, slots);
        }
        slotNames[name] = names;
    }

    void CheckUse(Clause line, Slots slots)
    {
        HashSet<string> known = [.. ModelsIn(line).SelectMany(model => slotNames[model])];
        if (line.Slots.Keys.FirstOrDefault(slot => !known.Contains(slot)) is { } wrong)
            throw line.Line.Error($"there is no '{wrong}' to paint in '{string.Join("' or '", ModelsIn(line))}'{Spelling.SuggestOrList(wrong, known)}");
        if (ProblemsIn(line, slots).FirstOrDefault() is { } problem) throw line.Line.Error(problem);
    }

    /// <summary>Goes through a line and all that it uses, with the paints that are handed down.</summary>
    IEnumerable<string> ProblemsIn(Clause line, Slots slots)
    {
        if (Verbs[line.Name].Validate?.Invoke(line, PaintsOf(line, slots)) is { } own) yield return own;
        if (slots.Count == 0 && line.Slots.Count == 0) yield break;         // in their own paints, models have been checked
        foreach (string used in ModelsIn(line))
        {
            var inner = SlotsOf(models[used], Join(slots, Resolve(line.Slots, slots)));
            foreach (string problem in models[used].Skip(1).SelectMany(part => ProblemsIn(part, inner))) yield return problem;
        }
    }

    IEnumerable<string> ModelsIn(Clause line) => line.Words.Where((_, i) => Verbs[line.Name].Syntax.WordKindAt(i) == "MODEL");
}
