namespace Engine;

/// <summary>Parses keyframe animation clips from plain-text files, and looks them up by name.</summary>
/// <remarks>
/// "clip NAME seconds" begins a clip and "key TIME" a keyframe. Each following line poses one bone: its rotation in
/// degrees, "at" its translation and "scale" its scale. Characters are described facing the viewer, so their left hand
/// is at +x, and a negative rotation about x swings a limb forwards.
/// </remarks>
public sealed class ClipLibrary
{
    static readonly ClauseSyntax clipSyntax = "NAME [seconds]";
    static readonly ClauseSyntax keySyntax = "time";
    static readonly ClauseSyntax callSyntax = "NAME";
    static readonly ClauseSyntax boneSyntax = "[x] [y z]";

    static readonly Dictionary<string, ClauseSyntax> modifiers = new()
    {
        ["at"] = "x y z",
        ["scale"] = "all-or-x [y z]",
        ["loop"] = "",
        ["mirrored"] = "",
    };

    readonly Dictionary<string, AnimationClip> clips = [];

    /// <summary>Parses and bakes clip files.</summary>
    /// <exception cref="ContentError">Some files have mistakes. The message lists the first of each.</exception>
    public ClipLibrary(IEnumerable<(string File, string Text)> files)
    {
        ContentError.ForEach(files, file => Load(file.File, file.Text));
        var gestures = clips.Values.Where(static clip => clip is { IsLooping: false, Seconds: > 0 });
        Gestures = [.. gestures.Select(static clip => clip.Name)];
    }

    public IReadOnlyCollection<AnimationClip> All => clips.Values;

    /// <summary>The names of the clips that come to an end, such as a shrug.</summary>
    public HashSet<string> Gestures { get; }

    public bool Contains(string name) => clips.ContainsKey(name);

    /// <summary>Returns an animation clip by name. Throws a <see cref="ContentError"/> for an unknown name.</summary>
    public AnimationClip this[string name] => clips.GetValueOrDefault(name)
        ?? throw new ContentError($"there is no clip called '{name}'{Spelling.Suggest(name, clips.Keys)}");

    void Load(string file, string text)
    {
        var clipLines = new List<Clause>();
        foreach (var source in ContentLine.ReadAll(file, text))
        {
            var line = Clause.Parse(source, modifiers);
            if (line.Name == "clip")
            {
                AddClip(clipLines);
                clipLines.Clear();
            }
            else if (clipLines.Count == 0)
            {
                throw source.Error("this line comes before the first clip");
            }

            Validate(line);
            clipLines.Add(line);
        }
        AddClip(clipLines);
    }

    void AddClip(List<Clause> lines)
    {
        if (lines.Count == 0) return;

        var clip = new ClipBaker(lines).Bake();
        if (!clips.TryAdd(clip.Name, clip)) throw lines[0].Line.Error($"there is another clip called '{clip.Name}'");
    }

    static void Validate(Clause line)
    {
        var (syntax, allowedModifiers) = GetSyntax(line);
        syntax.Validate(line, allowedModifiers);
        line.ValidateModifiers(allowedModifiers);
        foreach (var modifier in line.Modifiers) modifiers[modifier.Name].Validate(modifier, allowedModifiers);
    }

    static (ClauseSyntax Syntax, string[] AllowedModifiers) GetSyntax(Clause line)
    {
        if (line.Name == "clip") return (clipSyntax, ["loop", "mirrored"]);
        if (line.Name == "key") return (keySyntax, []);
        if (line.Name == "call") return (callSyntax, []);
        if (Skeleton.NamesAndAliases.Contains(line.Name)) return (boneSyntax, ["at", "scale"]);

        string suggestion = Spelling.Suggest(line.Name, [.. Skeleton.NamesAndAliases, "clip", "key", "call"]);
        throw line.Line.Error($"there is no bone called '{line.Name}'{suggestion}");
    }
}
