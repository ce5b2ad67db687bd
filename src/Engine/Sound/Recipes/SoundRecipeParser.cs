namespace Engine;

/// <summary>
/// Reads recipes: sounds, tunes, and phrases that several tunes have in common. A sound may play others, wherever they stand,
/// so each is read when it is first needed.
/// </summary>
sealed class SoundRecipeParser
{
    readonly Dictionary<string, List<RecipeLine>> blocks = [];
    readonly Dictionary<string, SoundRecipe?> sounds = [];          // nothing yet for the one that is being read

    public IEnumerable<SoundClip> Read(IEnumerable<(string Name, string Text)> files)
    {
        foreach (var (file, text) in files) Split(ContentLine.ReadAll(file, text).Select(line => new RecipeLine(line)));
        foreach (var (name, lines) in blocks)
        {
            if (lines[0].Verb == "sound") yield return FindSound(name, lines[0]).ToClip();
            if (lines[0].Verb == "tune") yield return TuneParser.Read(name, lines, this);
        }
    }

    /// <param name="asking">The line that needs the sound.</param>
    public SoundRecipe FindSound(string name, RecipeLine asking)
    {
        if (sounds.TryGetValue(name, out var known)) return known ?? throw asking.Error($"'{name}' plays itself");
        var lines = Find("sound", name, asking);
        sounds[name] = null;
        return sounds[name] = ReadSound(name, lines);
    }

    public string[][] FindPhrase(string name, RecipeLine asking) => Find("phrase", name, asking)[0].Bars;

    List<RecipeLine> Find(string verb, string name, RecipeLine asking) =>
        blocks.TryGetValue(name, out var lines) && lines[0].Verb == verb ? lines
        : throw asking.Error($"there is no {verb} '{name}'{Spelling.Suggest(name, blocks.Keys)}");

    void Split(IEnumerable<RecipeLine> lines)
    {
        List<RecipeLine>? block = null;
        foreach (var line in lines)
        {
            if (line.Verb is "sound" or "tune" or "phrase")
            {
                string name = line.TakeWord();
                if (!blocks.TryAdd(name, block = [])) throw line.Error($"the name '{name}' is taken");
            }
            (block ?? throw line.Error("a recipe begins with 'sound', 'tune' or 'phrase'")).Add(line);
        }
    }

    SoundRecipe ReadSound(string name, List<RecipeLine> lines)
    {
        var recipe = new SoundRecipe(name);
        while (lines[0].TryTakeWord(out string word)) SetWhole(recipe, word, lines[0]);
        foreach (var line in lines.Skip(1)) recipe.Layers.Add(ReadLayer(line));
        return recipe.Layers.Count > 0 ? recipe : throw lines[0].Error($"'{name}' has no layers");
    }

    static void SetWhole(SoundRecipe recipe, string word, RecipeLine line)
    {
        var numbers = line.TakeNumbers();
        switch (word, numbers)
        {
            case ("loud", [var value]): recipe.Loudness = value.Most(); break;
            case ("repeat", [var seconds]): recipe.RepeatSeconds = seconds.Most(); break;
            case ("room", [var seconds, var share]): recipe.Room = new(seconds.Most(), share.Most()); break;
            default: throw line.Error($"a sound does not know '{word}' with {numbers.Length} numbers");
        }
    }

    Layer ReadLayer(RecipeLine line)
    {
        Layer layer = line.Verb == "play" ? new SoundLayer(FindSound(line.TakeWord(), line)) : new SourceLayer(ReadSource(line));
        while (line.TryTakeWord(out string word))
        {
            var numbers = line.TakeNumbers();
            if (!layer.TrySet(word, numbers)) throw line.Error($"'{line.Verb}' does not know '{word}' with {numbers.Length} numbers");
        }
        return layer;
    }

    static Source ReadSource(RecipeLine line)
    {
        float[] numbers = [.. line.TakeNumbers().Select(number => number.Most())];
        return (line.Verb, numbers) switch
        {
            ("ring", { Length: > 0 }) when numbers.Length % 3 == 0 => new Ring([.. numbers.Chunk(3).Select(of => new Ring.Partial(of[0], of[1], of[2]))]),
            ("string", [var seconds, var place, var softness]) => Ring.String(seconds, place, softness, 0),
            ("string", [var seconds, var place, var softness, var stiffness]) => Ring.String(seconds, place, softness, stiffness),
            ("tone", { Length: > 0 }) => new Tone(numbers),
            ("buzz", []) => new Tone([.. Enumerable.Range(1, 40).Select(n => 1f / n)]),
            ("hiss", []) => new Noise(isSoft: false),
            ("rush", []) => new Noise(isSoft: true),
            ("grit", [var ticks]) => new Grit(ticks),
            _ => throw line.Error($"there is no '{line.Verb}' with {numbers.Length} numbers"),
        };
    }
}
