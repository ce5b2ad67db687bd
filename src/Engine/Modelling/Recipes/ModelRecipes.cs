using System.Numerics;
using PaintSlots = System.Collections.Generic.Dictionary<string, int[]>;

namespace Engine;

/// <summary>
/// Loads, validates and builds model recipes: plain-text descriptions of procedural 3D models, one solid a line.
/// Once the recipes are loaded, models can be built on any thread.
/// </summary>
/// <remarks>
/// The line "model NAME slot=paint" begins a recipe. A slot is a paint parameter with a default: a line that uses the
/// model may override it, and its value is passed down to all models that the recipe uses in turn.
/// </remarks>
public sealed partial class ModelRecipes
{
    const int Seed = 7;

    readonly Dictionary<string, Recipe> recipes = [];
    readonly PaintSlots paintsByName;
    readonly HashSet<string> shotNames = [], modelsWithShots = [];
    readonly ClipLibrary clips;

    // For each kind of name that a syntax can ask for, the names that are valid.
    readonly Dictionary<string, Func<IReadOnlyCollection<string>>> namesByKind;

    public ModelRecipes(MoodTable moods, ClipLibrary clips)
    {
        this.clips = clips;
        paintsByName = moods.Paints.Index().ToDictionary(paint => paint.Item, paint => new[] { paint.Index });

        var oneShotClips = clips.All.Where(clip => clip is { IsLooping: false, Seconds: > 0 });
        namesByKind = new()
        {
            ["PAINT"] = () => paintsByName.Keys,
            ["AXIS"] = () => ["x", "y", "z"],
            ["MODEL"] = () => recipes.Keys,
            ["MOOD"] = () => [.. moods.Tags, .. shotNames, .. modelsWithShots],
            ["BONE"] = () => Skeleton.NamesAndAliases,
            ["CLIP"] = () => [.. clips.All.Select(clip => clip.Name)],
            ["REACTION"] = () => [.. oneShotClips.Select(clip => clip.Name)],
        };
    }

    /// <summary>
    /// The commands, such as "box", that can begin a line of a 3D model recipe, by keyword. The game adds its own
    /// before it loads the recipes.
    /// </summary>
    public Dictionary<string, RecipeVerb> Verbs { get; } = StandardVerbs.CreateVerbs();

    /// <summary>
    /// The argument signature of each modifier, such as "at" or "turn", that a line of a 3D model recipe can have, by
    /// keyword.
    /// </summary>
    public Dictionary<string, ClauseSyntax> Modifiers { get; } = StandardVerbs.CreateModifiers();

    /// <summary>
    /// All localization keys. Every text that a 3D model recipe displays must be one, unless it is marked "verbatim".
    /// </summary>
    public IReadOnlyCollection<string> TextKeys { get; init; } = [];

    public IReadOnlyCollection<string> ModelNames => recipes.Keys;

    /// <summary>The names of the camera views that the recipes of all places define.</summary>
    public IReadOnlyCollection<string> ShotNames => shotNames;

    /// <summary>The translated texts that the models show: on signs, and painted on the ground.</summary>
    public IEnumerable<Sign> Signs =>
        from recipe in recipes.Values
        from line in recipe.Lines
        where line.Text != "" && !line.Has("verbatim")
        let kind = Verbs[line.Name].Syntax.TextKind
        where kind is "title" or "words"
        select new Sign(line.Line, line.Text, IsTitle: kind == "title");

    /// <summary>
    /// Parses and validates the text files that describe procedural 3D models. Throws a <see cref="ContentError"/> that
    /// lists the mistakes. References are only checked when every line by itself is right.
    /// </summary>
    public void Load(IEnumerable<(string File, string Text)> files)
    {
        ContentError.ForEach(files, Parse);
        ValidateAll();
    }

    /// <summary>
    /// Builds a rigid (unskinned) 3D model from named model recipes, with its front facing the viewer (-z).
    /// </summary>
    /// <param name="recipe">Model names and slot overrides, as they would follow "use": <c>shop roof=teal</c>.</param>
    public Model Build(string recipe, Mood mood) => BuildModel(ParseUse(recipe), mood, ModelBuilder.RecipeToWorld);

    /// <summary>Builds one skinned mesh from the recipes of a character's body, clothes and held props.</summary>
    /// <param name="recipe">Model names and the slot overrides that they share: <c>ada umbrella cloth=teal</c>.</param>
    public Model BuildSkinned(string recipe, Mood mood) => BuildModel(ParseUse(recipe), mood, Skeleton.RecipeToModel);

    /// <summary>Builds and merges the parts of a character, each in its own colours, into one skinned mesh.</summary>
    public Model BuildSkinned(IEnumerable<SkinnedPart> parts, Mood mood)
    {
        var builder = new ModelBuilder(new Model(), Seed);
        foreach (var (recipe, colours) in parts)
        {
            var slots = colours.ToDictionary(slot => slot.Key, slot => new[] { PaintPalette.ToPaintIndex(slot.Value) });
            BuildLine(ParseUse(recipe), mood, Skeleton.RecipeToModel, slots, builder);
        }
        return builder.Model;
    }

    /// <summary>
    /// Returns the names of the colour slots of some models. Throws a <see cref="ContentError"/> for an invalid recipe.
    /// </summary>
    /// <param name="recipe">Model names, slot overrides and modifiers, as they would follow "use".</param>
    public HashSet<string> GetSlotNames(string recipe) =>
        [.. ParseUse(recipe).Words.SelectMany(model => slotNamesByModel[model])];

    void Parse((string Name, string Text) file)
    {
        Recipe? current = null;
        ContentError.ForEach(ContentLine.ReadAll(file.Name, file.Text), source =>
        {
            var line = Clause.Parse(source, Modifiers);
            if (line.Name == "model") current = AddRecipe(line);
            else if (current is null) throw source.Error("this line comes before the first model");
            else current.Lines.Add(line);

            if (line.Name != "shot") return;

            shotNames.UnionWith(line.Words);
            modelsWithShots.Add(current.Header.Words[0]);
        });
    }

    Recipe AddRecipe(Clause header)
    {
        ValidateHeader(header);

        var recipe = new Recipe(header, []);
        recipes.Add(header.Words[0], recipe);
        return recipe;
    }

    /// <summary>
    /// Parses and validates a request for 3D models with colour overrides, such as <c>shop roof=teal</c>, as if it were
    /// a "use" line of a model recipe.
    /// </summary>
    Clause ParseUse(string arguments)
    {
        var use = Clause.Parse(ContentLine.ReadAll($"'{arguments}'", "use " + arguments).First(), Modifiers);
        ValidateLine(use, []);
        ValidatePaints(use, []);
        return use;
    }

    Model BuildModel(Clause use, Mood mood, Matrix4x4 transform)
    {
        var builder = new ModelBuilder(new Model(), Seed);
        BuildUsedRecipes(use, mood, transform, [], builder);
        return builder.Model;
    }

    void BuildUsedRecipes(Clause use, Mood mood, Matrix4x4 transform, PaintSlots slots, ModelBuilder builder)
    {
        var overrides = GetOverrides(use, slots);
        foreach (string name in use.Words) BuildRecipe(recipes[name], mood, transform, overrides, builder);
    }

    void BuildRecipe(Recipe recipe, Mood mood, Matrix4x4 transform, PaintSlots overrides, ModelBuilder builder)
    {
        var slots = GetSlots(recipe, overrides);
        foreach (var line in recipe.Lines.Where(mood.Allows))
        {
            try
            {
                BuildLine(line, mood, transform, slots, builder);
            }
            catch (Exception error) when (error is not ContentError)
            {
                throw line.Line.Error(error.Message);
            }
        }
    }

    void BuildLine(Clause line, Mood mood, Matrix4x4 parent, PaintSlots slots, ModelBuilder builder)
    {
        var build = Verbs[line.Name].Build;
        if (build is null && line.Name != "use") return;

        int? parentBone = builder.Bone;
        if (line.Get("on") is { } on) builder.Bone = Skeleton.IndexOf(on.Words[0]);

        bool isParentAfloat = builder.IsAfloat;
        builder.IsAfloat |= line.Has("afloat");

        var transforms = Placement.GetTransforms(line);
        for (int copy = 0; copy < transforms.Count; copy++)
        {
            var transform = transforms[copy] * parent;
            if (build is null)
            {
                if (line.Get("pose") is { } pose) BuildPosedFigure(line, pose, mood, transform, slots, builder);
                else BuildUsedRecipes(line, mood, transform, slots, builder);
            }
            else
            {
                builder.Transform = transform;
                builder.BeginSolid(line, GetPaints(line, slots), copy);
                build(builder, line);
                builder.EndSolid();
            }
        }

        builder.Bone = parentBone;
        builder.IsAfloat = isParentAfloat;
    }

    /// <summary>Builds a figure with a skeleton as a rigid shape, in the pose of its animation clips.</summary>
    void BuildPosedFigure(
        Clause use, Clause pose, Mood mood, Matrix4x4 transform, PaintSlots slots, ModelBuilder builder)
    {
        var figure = new ModelBuilder(new Model(), Seed);
        BuildUsedRecipes(use, mood, Skeleton.RecipeToModel, slots, figure);

        var animator = new Animator(clips, [.. pose.Words.Select(CreateLayer)]);
        animator.Rebind();

        builder.Transform = Skeleton.RecipeToModel * transform;
        builder.AddMesh(figure.Model.Mesh.PosedBy(animator.SkinningMatrices));

        static AnimationLayer CreateLayer(string clip) => new(clip, (_, _) => clip);
    }

    /// <summary>
    /// Returns the palette colours of a model recipe's named colour slots: its defaults, with the caller's overrides
    /// applied.
    /// </summary>
    PaintSlots GetSlots(Recipe recipe, PaintSlots overrides) => Merge(ResolveSlots(recipe.Header, []), overrides);

    /// <summary>
    /// Returns the colour overrides that a model recipe's "use" line passes to the models it includes: the inherited
    /// ones, and those that it assigns.
    /// </summary>
    PaintSlots GetOverrides(Clause use, PaintSlots slots) => Merge(slots, ResolveSlots(use, slots));

    /// <summary>Returns the palette indices of all colour arguments on a line of a 3D model recipe.</summary>
    int[] GetPaints(Clause line, PaintSlots slots) =>
        [.. GetWordsOfKind(line, "PAINT").SelectMany(word => ResolvePaints(word, slots))];

    IEnumerable<string> GetWordsOfKind(Clause line, string kind) =>
        line.Words.Where((_, i) => Verbs[line.Name].Syntax.WordKindAt(i) == kind);

    /// <summary>
    /// Converts a comma-separated list of palette colour names and a model's colour slot names to palette indices.
    /// </summary>
    int[] ResolvePaints(string names, PaintSlots slots) =>
        [.. names.Split(',').SelectMany(name => slots.GetValueOrDefault(name) ?? paintsByName[name])];

    PaintSlots ResolveSlots(Clause line, PaintSlots slots) =>
        line.Slots.ToDictionary(slot => slot.Key, slot => ResolvePaints(slot.Value, slots));

    static PaintSlots Merge(PaintSlots defaults, PaintSlots overrides)
    {
        var merged = new PaintSlots(defaults);
        foreach (var (slot, paints) in overrides) merged[slot] = paints;
        return merged;
    }

    /// <summary>One parsed model recipe: its "model" line, and the lines that follow it.</summary>
    sealed record Recipe(Clause Header, List<Clause> Lines);
}
