namespace Engine;

/// <summary>
/// The parser for sound recipe files, which define sounds, tunes, and phrases that tunes share. A definition may refer
/// to any other in any file, so each sound is parsed when it is first needed. See <c>content/sounds/README.md</c>.
/// </summary>
sealed class SoundRecipeParser
{
    readonly Dictionary<string, List<RecipeLine>> definitions = [];     // the first line of each is its header
    readonly Dictionary<string, SoundRecipe?> sounds = [];              // null while being parsed, to detect cycles
    readonly Dictionary<string, ContentError> errors = [];              // by the names of the sounds that have them

    /// <summary>Parses sound recipe files and returns an unrendered clip for every sound and tune in them.</summary>
    /// <exception cref="ContentError">Some recipes have errors. The message lists the first of each.</exception>
    public List<SoundClip> Parse(IEnumerable<(string Name, string Text)> files)
    {
        ContentError.ForEach(files, file => CollectDefinitions(file.Name, file.Text));

        var clips = new List<SoundClip>();
        ContentError.ForEach(definitions, definition =>
        {
            var (name, lines) = definition;
            if (lines[0].Keyword == "sound") clips.Add(GetSound(name, lines[0]).ToClip());
            if (lines[0].Keyword == "tune") clips.Add(TuneParser.Parse(name, lines, this));
        });
        return clips;
    }

    /// <summary>Returns the sound recipe with the given name, parsing it if necessary.</summary>
    /// <param name="reference">The line that names the sound, for error messages.</param>
    public SoundRecipe GetSound(string name, RecipeLine reference)
    {
        if (errors.TryGetValue(name, out var error)) throw error;
        if (sounds.TryGetValue(name, out var sound)) return sound ?? throw reference.Error($"'{name}' plays itself");

        var lines = GetDefinition("sound", name, reference);
        sounds[name] = null;
        try
        {
            return sounds[name] = ParseSound(name, lines);
        }
        catch (ContentError found)
        {
            errors[name] = found;
            throw;
        }
    }

    /// <summary>Returns the bars of the musical phrase with the given name.</summary>
    /// <param name="reference">The line that names the phrase, for error messages.</param>
    public ScoreBar[] GetPhrase(string name, RecipeLine reference) => GetDefinition("phrase", name, reference)[0].Bars;

    List<RecipeLine> GetDefinition(string keyword, string name, RecipeLine reference)
    {
        if (definitions.TryGetValue(name, out var lines) && lines[0].Keyword == keyword) return lines;

        throw reference.Error($"there is no {keyword} '{name}'{Spelling.Suggest(name, definitions.Keys)}");
    }

    void CollectDefinitions(string file, string text)
    {
        List<RecipeLine>? definition = null;
        foreach (var contentLine in ContentLine.ReadAll(file, text))
        {
            var line = new RecipeLine(contentLine);
            if (line.Keyword is "sound" or "tune" or "phrase")
            {
                string name = line.TakeWord();
                definition = [];
                if (!definitions.TryAdd(name, definition)) throw line.Error($"'{name}' is already defined");
            }

            if (definition is null) throw line.Error("a recipe must begin with 'sound', 'tune' or 'phrase'");
            definition.Add(line);
        }
    }

    SoundRecipe ParseSound(string name, List<RecipeLine> lines)
    {
        var recipe = new SoundRecipe(name);
        var header = lines[0];
        while (header.TryTakeWord(out string option)) ParseSoundOption(recipe, option, header);

        foreach (var line in lines.Skip(1)) recipe.Layers.Add(ParseLayer(line));
        if (recipe.Layers.Count == 0) throw header.Error($"'{name}' has no layers");
        return recipe;
    }

    static void ParseSoundOption(SoundRecipe recipe, string option, RecipeLine header)
    {
        var values = header.TakeValues();
        switch (option, values)
        {
            case ("loud", [var volume]):
                recipe.Volume = volume.Max();
                break;
            case ("repeat", [var seconds]):
                recipe.LoopSeconds = seconds.Max();
                break;
            case ("room", [var decaySeconds, var wetLevel]):
                recipe.Reverb = new(decaySeconds.Max(), wetLevel.Max());
                break;
            default:
                throw header.UnknownOptionError("a sound", option, values);
        }
    }

    RecipeLayer ParseLayer(RecipeLine line)
    {
        RecipeLayer layer = line.Keyword == "play"
            ? new NestedSoundLayer(GetSound(line.TakeWord(), line))
            : new SynthLayer(ParseSource(line));

        while (line.TryTakeWord(out string option))
        {
            var values = line.TakeValues();
            if (!layer.TrySetOption(option, values)) throw line.UnknownOptionError($"'{line.Keyword}'", option, values);
        }
        return layer;
    }

    static SignalSource ParseSource(RecipeLine line)
    {
        float[] numbers = [.. line.TakeValues().Select(value => value.Max())];
        return (line.Keyword, numbers) switch
        {
            ("ring", { Length: > 0 }) when numbers.Length % 3 == 0 => new ModalOscillator(ToPartials(numbers)),
            ("string", [var seconds, var position, var softness]) =>
                ModalOscillator.CreateString(seconds, position, softness, stiffness: 0),
            ("string", [var seconds, var position, var softness, var stiffness]) =>
                ModalOscillator.CreateString(seconds, position, softness, stiffness),
            ("tone", { Length: > 0 }) => new WavetableOscillator(numbers),
            ("buzz", []) => WavetableOscillator.CreateSawtooth(),
            ("hiss", []) => new NoiseSource(static random => new WhiteNoise(random)),
            ("rush", []) => new NoiseSource(static random => new PinkNoise(random)),
            ("grit", [var impulsesPerSecond]) =>
                new NoiseSource(random => new ImpulseNoise(impulsesPerSecond, random)),
            _ => throw line.Error($"there is no source '{line.Keyword}' that takes {numbers.Length} number(s)"),
        };
    }

    static ModalOscillator.Partial[] ToPartials(float[] numbers) =>
        [.. numbers.Chunk(3).Select(triple => new ModalOscillator.Partial(triple[0], triple[1], triple[2]))];
}
