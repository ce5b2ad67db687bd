namespace Engine;

/// <summary>
/// All movements, written as plain text. "clip NAME seconds" begins one and "key TIME" a moment in it; then come the bones that
/// have a place at that moment: how many degrees they are turned, "at" how far moved, "scale" how much grown. From key to key they
/// go smoothly. People are drawn as they look at us: forwards is -x, their left hand at +x.
/// </summary>
public sealed class ClipLibrary
{
    static readonly Dictionary<string, ClauseSyntax> modifiers = new() { ["at"] = "x y z", ["scale"] = "all-or-x [y z]", ["loop"] = "", ["mirrored"] = "" };
    static readonly ClauseSyntax clipUsage = "NAME [seconds]", keyUsage = "time", callUsage = "NAME", boneUsage = "[x] [y z]";

    readonly Dictionary<string, AnimationClip> clips = [];

    public ClipLibrary(IEnumerable<(string File, string Text)> files)
    {
        foreach (var (file, text) in files)
        {
            var open = new List<Clause>();
            foreach (var line in ContentLine.ReadAll(file, text))
            {
                var phrase = Clause.Parse(line, modifiers);
                if (phrase.Name == "clip") Finish(open);
                else if (open.Count == 0) throw line.Error("a line before the first clip");
                Check(phrase);
                open.Add(phrase);
            }
            Finish(open);
        }
    }

    public IReadOnlyCollection<AnimationClip> All => clips.Values;
    public AnimationClip this[string name] => clips.TryGetValue(name, out var clip) ? clip
        : throw new ContentError($"there is no clip called '{name}'{Spelling.Suggest(name, clips.Keys)}");

    static void Check(Clause phrase)
    {
        (ClauseSyntax usage, string[] allowed) = phrase.Name switch
        {
            "clip" => (clipUsage, ["loop", "mirrored"]),
            "key" => (keyUsage, []),
            "call" => (callUsage, []),
            var bone when Skeleton.NamesAndAliases.Contains(bone) => (boneUsage, (string[])["at", "scale"]),
            var other => throw phrase.Line.Error($"there is no bone called '{other}'{Spelling.Suggest(other, [.. Skeleton.NamesAndAliases, "clip", "key", "call"])}"),
        };
        usage.Check(phrase, allowed);
        phrase.CheckModifiers(allowed);
        foreach (var modifier in phrase.Modifiers) modifiers[modifier.Name].Check(modifier, allowed);
    }

    void Finish(List<Clause> lines)
    {
        if (lines.Count == 0) return;
        var clip = new ClipBaker(lines).Bake();
        if (!clips.TryAdd(clip.Name, clip)) throw lines[0].Line.Error($"there is another clip called '{clip.Name}'");
        lines.Clear();
    }
}
