using PaintSlots = System.Collections.Generic.Dictionary<string, int[]>;

namespace Engine;

// Validation at load time. Every line is checked, whichever season or weather it is meant for.
public sealed partial class ModelRecipes
{
    const int MaxListedNames = 80;              // enough for an error message to list all paints

    static readonly ClauseSyntax headerSyntax = "NAME slot=paint";
    static readonly string[] repeatableModifiers = ["when", "unless", "copy", "ring", "mirror"];

    // For each validated model, the names of its own slots and of the slots of all models that it uses.
    readonly Dictionary<string, HashSet<string>> slotNamesByModel = [];

    void ValidateHeader(Clause header)
    {
        ValidateArguments(header, headerSyntax, []);
        header.ValidateModifiers([]);

        string name = header.Words[0];
        if (recipes.TryGetValue(name, out var other))
            throw header.Line.Error($"there is another model called '{name}', in {other.Header.Line}");
    }

    void ValidateAll()
    {
        ContentError.ForEach(recipes.Values, recipe => ContentError.ForEach(recipe.Lines, line =>
        {
            ValidateLine(line, recipe.Header.Slots.Keys);

            bool paintsGround = Verbs[line.Name].Paint is not null;
            if (paintsGround) RequirePage(recipe);
        }));
        ContentError.ForEach(recipes.Keys, name => ValidateDependencies(name, []));
    }

    /// <summary>
    /// Throws if a line of a 3D model recipe has an unknown command, or wrong arguments or modifiers for it.
    /// </summary>
    void ValidateLine(Clause line, IReadOnlyCollection<string> slotNames)
    {
        if (!Verbs.TryGetValue(line.Name, out var verb)) throw line.Line.Error(DescribeUnknownVerb(line.Name));

        ValidateArguments(line, verb.Syntax, slotNames);
        line.ValidateModifiers(verb.AllowedModifiers, repeatableModifiers);
        foreach (var modifier in line.Modifiers) ValidateArguments(modifier, Modifiers[modifier.Name], slotNames);

        if (verb.RequiredModifiers.FirstOrDefault(required => !line.Has(required)) is { } missing)
            throw line.Line.Error($"'{line.Name}' needs: {missing} {Modifiers[missing]}");

        double copies = Placement.CountCopies(line);
        if (copies > ClauseSyntax.MaxCount)
            throw line.Line.Error($"this makes {copies} copies, and the limit is {ClauseSyntax.MaxCount}");
    }

    string DescribeUnknownVerb(string name)
    {
        if (Modifiers.ContainsKey(name)) return $"'{name}' is a modifier and cannot begin a line";

        string suggestion = Spelling.SuggestOrList(name, ["model", .. Verbs.Keys], MaxListedNames);
        return $"there is no verb called '{name}'{suggestion}";
    }

    /// <summary>
    /// Throws if the arguments of a model recipe command do not match its signature, or name something that does not
    /// exist, such as a colour or a model.
    /// </summary>
    void ValidateArguments(Clause clause, ClauseSyntax syntax, IReadOnlyCollection<string> slotNames)
    {
        syntax.Validate(clause, Modifiers.Keys);
        for (int i = 0; i < clause.Words.Count; i++) ValidateWord(syntax.WordKindAt(i), clause.Words[i]);
        foreach (string paints in clause.Slots.Values) ValidateWord("PAINT", paints);

        string? error = FindTextError(syntax.TextKind, clause.Text, clause.Has("verbatim"));
        if (error is not null) throw clause.Line.Error(error);

        void ValidateWord(string kind, string word)
        {
            if (kind == "NAME") return;

            bool isPaint = kind == "PAINT";
            var known = namesByKind[kind]();
            var local = isPaint ? slotNames : [];
            foreach (string name in isPaint ? word.Split(',') : [word])
            {
                if (known.Contains(name) || local.Contains(name)) continue;

                string suggestion = Spelling.SuggestOrList(name, [.. local, .. known], MaxListedNames);
                throw clause.Line.Error($"there is no {kind.ToLowerInvariant()} called '{name}'{suggestion}");
            }
        }
    }

    /// <summary>
    /// Returns what is wrong with quoted SVG path data or display text in a model recipe, or null if it is valid.
    /// </summary>
    string? FindTextError(string? kind, string text, bool isVerbatim) => kind switch
    {
        "path" or "outline" when !Contours.CanParse(text) => $"this is not valid SVG path data: {text}",
        "outline" when !Contours.HasArea(text) => $"this path encloses no area: {text}",
        "title" or "words" when !isVerbatim =>
            TextKeys.Contains(text) ? null : $"there is no text called '{text}'{Spelling.Suggest(text, TextKeys)}",
        "title" when !DisplayFont.Instance.HasAllGlyphs(text) =>
            $"the display font lacks some of these characters: {text}",
        _ => null,
    };

    /// <summary>
    /// Checks a model recipe and the recipes that it includes for circular references and invalid colours. The search
    /// is depth first, so that a mistake is reported in the line that causes it.
    /// </summary>
    /// <param name="path">The chain of models whose "use" lines led to this one.</param>
    void ValidateDependencies(string name, List<string> path)
    {
        if (slotNamesByModel.ContainsKey(name)) return;

        var recipe = recipes[name];
        var slots = GetSlots(recipe, []);
        HashSet<string> slotNames = [.. recipe.Header.Slots.Keys];
        path = [.. path, name];

        foreach (var line in recipe.Lines)
        {
            foreach (string used in GetUsedModels(line))
            {
                if (path.Contains(used))
                {
                    string cycle = string.Join(" > ", path.SkipWhile(model => model != used).Append(used));
                    throw line.Line.Error($"circular reference: {cycle}");
                }

                ValidateDependencies(used, path);
                slotNames.UnionWith(slotNamesByModel[used]);
            }
            ValidatePaints(line, slots);
        }

        slotNamesByModel[name] = slotNames;
    }

    /// <summary>
    /// Throws if a model recipe line overrides a colour slot that the models it includes do not have, or if its
    /// command's own validation rejects it.
    /// </summary>
    void ValidatePaints(Clause line, PaintSlots slots)
    {
        HashSet<string> known = [.. GetUsedModels(line).SelectMany(model => slotNamesByModel[model])];
        if (line.Slots.Keys.FirstOrDefault(slot => !known.Contains(slot)) is { } unknown)
        {
            string models = string.Join("' or '", GetUsedModels(line));
            string suggestion = Spelling.SuggestOrList(unknown, known);
            throw line.Line.Error($"there is no '{unknown}' to paint in '{models}'{suggestion}");
        }

        if (FindVerbError(line, slots) is { } error) throw line.Line.Error(error);
    }

    /// <summary>
    /// Runs the command-specific validation on a model recipe line and on all models that it includes, with the colour
    /// overrides that they inherit. Returns the first error message, or null.
    /// </summary>
    string? FindVerbError(Clause line, PaintSlots slots)
    {
        if (Verbs[line.Name].Validate?.Invoke(line, GetPaints(line, slots)) is { } error) return error;

        // Every model has already been checked with its default paints.
        if (slots.Count == 0 && line.Slots.Count == 0) return null;

        foreach (string used in GetUsedModels(line))
        {
            var innerSlots = GetSlots(recipes[used], GetOverrides(line, slots));
            foreach (var innerLine in recipes[used].Lines)
            {
                if (FindVerbError(innerLine, innerSlots) is { } innerError) return innerError;
            }
        }
        return null;
    }

    IEnumerable<string> GetUsedModels(Clause line) => GetWordsOfKind(line, "MODEL");
}
