using System.Numerics;
using Slots = System.Collections.Generic.Dictionary<string, int[]>;

namespace Engine;

/// <summary>
/// Models written as plain text, one part a line. The line "model NAME slot=paint" begins a model; its slots stand for paints
/// that whoever uses the model may change, and they are handed down to everything it uses itself. Whatever is misspelled is
/// found when the text is read. Building is safe on any thread.
/// </summary>
public sealed partial class ModelRecipes
{
    const int Seed = 7;

    readonly Dictionary<string, List<Clause>> models = [];      // each begins with its own line
    readonly Slots paints;

    /// <summary>The words that a <see cref="ClauseSyntax"/> writes in capitals, and which there are of each kind.</summary>
    readonly Dictionary<string, Func<IReadOnlyCollection<string>>> kinds;
    readonly HashSet<string> views = [];

    public ModelRecipes(MoodTable moods, ClipLibrary clips)
    {
        paints = moods.Paints.Index().ToDictionary(paint => paint.Item, paint => new[] { paint.Index });
        kinds = new()
        {
            ["PAINT"] = () => paints.Keys,
            ["AXIS"] = () => ["x", "y", "z"],
            ["MODEL"] = () => models.Keys,
            ["MOOD"] = () => [.. moods.Tags, .. views],
            ["BONE"] = () => Skeleton.NamesAndAliases,
            ["CLIP"] = () => [.. clips.All.Select(clip => clip.Name)],
            ["REACTION"] = () => [.. clips.All.Where(clip => clip is { IsLooping: false, Seconds: > 0 }).Select(clip => clip.Name)],
        };
    }

    /// <summary>What a line can begin with. The game adds what only it understands, before loading.</summary>
    public Dictionary<string, RecipeVerb> Verbs { get; } = StandardVerbs.Verbs;
    public Dictionary<string, ClauseSyntax> Modifiers { get; } = StandardVerbs.Modifiers;

    /// <summary>The keys of all texts that players can read. In a recipe, a text with "_" in it is meant to be one.</summary>
    public IReadOnlyCollection<string> TextKeys { get; init; } = [];

    public IReadOnlyCollection<string> ModelNames => models.Keys;

    public void Load(IEnumerable<(string File, string Text)> files)
    {
        foreach (var (file, text) in files)
        {
            List<Clause>? model = null;
            foreach (var line in ContentLine.ReadAll(file, text))
            {
                var phrase = Clause.Parse(line, Modifiers);
                if (phrase.Name == "shot") views.UnionWith(phrase.Words);
                if (phrase.Name == "model") model = Begin(phrase);
                else (model ?? throw line.Error("a part before the first model")).Add(phrase);
            }
        }
        CheckAll();
    }

    /// <summary>Builds a thing that stands in the world. Its front looks towards the viewer.</summary>
    /// <param name="recipe">What could follow "use": <c>shop roof=teal</c>.</param>
    public Model Build(string recipe, Mood mood) => Build(Read(recipe), mood, ModelBuilder.RecipeToWorld);

    /// <summary>Builds what the bones of a <see cref="Skeleton"/> move: a body, its clothes and what it holds, in one mesh.</summary>
    /// <param name="recipe">Several models may share paints: <c>ada umbrella cloth=teal</c>.</param>
    public Model BuildSkinned(string recipe, Mood mood) => Build(Read(recipe), mood, Skeleton.RecipeToModel);

    Model Build(Clause use, Mood mood, Matrix4x4 space)
    {
        var modeller = new ModelBuilder(new Model(), Seed);
        Use(use, mood, space, [], modeller);
        return modeller.Model;
    }

    Clause Read(string recipe)
    {
        var phrase = Clause.Parse(ContentLine.ReadAll($"'{recipe}'", "use " + recipe).First(), Modifiers);
        Check(phrase, []);
        CheckUse(phrase, []);
        return phrase;
    }

    void Use(Clause use, Mood mood, Matrix4x4 place, Slots slots, ModelBuilder modeller)
    {
        var given = Resolve(use.Slots, slots);
        foreach (string model in use.Words) Build(models[model], mood, place, Join(slots, given), modeller);
    }

    void Build(List<Clause> model, Mood mood, Matrix4x4 place, Slots given, ModelBuilder modeller)
    {
        var slots = SlotsOf(model, given);
        foreach (var line in model.Skip(1).Where(mood.Allows))
        {
            try { Build(line, mood, place, slots, modeller); }
            catch (Exception error) when (error is not ContentError) { throw line.Line.Error(error.Message); }
        }
    }

    void Build(Clause line, Mood mood, Matrix4x4 parent, Slots slots, ModelBuilder modeller)
    {
        var build = Verbs[line.Name].Build;
        if (build is null && line.Name != "use") return;
        var outerBone = modeller.Bone;
        if (line.Get("on") is { } on) modeller.Bone = Skeleton.IndexOf(on.Words[0]);
        var places = Placement.GetTransforms(line);
        for (int i = 0; i < places.Count; i++)
        {
            if (build is null) Use(line, mood, places[i] * parent, slots, modeller);
            else
            {
                modeller.Transform = places[i] * parent;
                modeller.BeginStatement(line, PaintsOf(line, slots), i);
                build(modeller, line);
                modeller.EndStatement();
            }
        }
        modeller.Bone = outerBone;
    }

    Slots SlotsOf(List<Clause> model, Slots given) => Join(Resolve(model[0].Slots, []), given);

    int[] PaintsOf(Clause line, Slots slots) =>
        [.. line.Words.Where((_, i) => Verbs[line.Name].Syntax.WordKindAt(i) == "PAINT").SelectMany(word => Resolve(word, slots))];

    int[] Resolve(string written, Slots slots) => [.. written.Split(',').SelectMany(word => slots.GetValueOrDefault(word) ?? paints[word])];
    Slots Resolve(Dictionary<string, string> written, Slots slots) => written.ToDictionary(pair => pair.Key, pair => Resolve(pair.Value, slots));

    /// <summary>Where both say something, the second one holds.</summary>
    static Slots Join(Slots first, Slots second)
    {
        var joined = new Slots(first);
        foreach (var (slot, paint) in second) joined[slot] = paint;
        return joined;
    }
}
