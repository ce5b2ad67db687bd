using System.Numerics;
using Engine;

namespace Game;

/// <summary>
/// What an item looks like in a scene: its model and, for a bookcase, where its shelves are. Content may write just
/// the model's name.
/// </summary>
public sealed class ItemTemplate
{
    public required ModelName model;
    public ShelfTemplate[] shelves = [];

    /// <summary>
    /// Whether the model is only for pictures of the item. A slot then shows the item without a model.
    /// </summary>
    public bool isPictureOnly;

    /// <summary>
    /// Further models that belong to the item. The effects below can show and hide them, and the first model, one by
    /// one.
    /// </summary>
    public ModelName[] parts = [];

    /// <summary>What the item does to its model or to the shop's colours in the slot that shows it.</summary>
    public ILocalSlotEffect[] slotEffects = [];

    float? width;
    PreparedModel? prepared;

    /// <summary>The horizontal extent of the item's model and its origin, in metres.</summary>
    public float Width => width ??= Build(model, LightGradients.MixMood("noon", "clear", "indoors"))
        .Model.Mesh.ComputeBounds().Including(Vector3.Zero).Size.X;

    ModelName[] AllModels => [model, .. parts];

    public static implicit operator ItemTemplate(string model) => new() { model = model };

    /// <summary>Returns a picture of the model, which is rendered when it is first shown.</summary>
    public Picture GetPicture() => ModelThumbnails.Get(model);

    /// <summary>
    /// Builds the models of some items on a worker thread, so that <see cref="Instantiate"/> takes no time for the same
    /// season and weather.
    /// </summary>
    public static Task Prepare(IEnumerable<EquipableItem> items, Mood mood)
    {
        var templates = items.Select(static item => item.template).OfType<ItemTemplate>().ToArray();
        return Window.IsOpen
            ? Task.Run(() => Parallel.ForEach(templates, template => template.GetModels(mood)))
            : Task.CompletedTask;
    }

    /// <summary>Creates the item's scene object with its shelves. Without a window it gets no mesh.</summary>
    /// <param name="mood">The season and weather for which the model is built.</param>
    public SceneObject Instantiate(Mood mood)
    {
        var item = new SceneObject(model.Name) { Children = [.. shelves.Select(static shelf => shelf.Instantiate())] };
        SceneObject[] targets = parts.Length == 0
            ? [item]
            : Array.ConvertAll(AllModels, part => item.Add(new SceneObject(part.Name)));
        if (!Window.IsOpen || isPictureOnly) return item;

        foreach (var (target, built) in targets.Zip(GetModels(mood))) AddRenderers(target, built);
        return item;
    }

    static void AddRenderers(SceneObject target, (Model Model, Mesh Mesh) built)
    {
        target.Add(new MeshRenderer { Mesh = built.Mesh });
        if (built.Model.Lamps.Count > 0) target.Add(new LampGroup(built.Model.Lamps));
        foreach (var shadow in built.Model.CreateShadows()) target.Add(shadow);
        if (built.Model.Instances.TryGetValue(BookVerbs.InstanceKind, out var books))
            target.Add(BookSpines.CreateRenderer(books));
    }

    /// <summary>
    /// Returns the item's model and those of its parts, which are kept until another mood is asked for.
    /// </summary>
    (Model Model, Mesh Mesh)[] GetModels(Mood mood)
    {
        if (prepared is not { } cached || cached.Mood != mood)
        {
            cached = new(mood, Array.ConvertAll(AllModels, part => Build(part, mood)));
            prepared = cached;
        }
        return cached.Models;
    }

    static (Model Model, Mesh Mesh) Build(ModelName name, Mood mood)
    {
        var built = ModelLibrary.Recipes.Build(name.Name, mood);
        return (built, new(built.Mesh));
    }

    sealed record PreparedModel(Mood Mood, (Model Model, Mesh Mesh)[] Models);
}

/// <summary>One shelf of a bookcase's model. Its measures are in metres, with the axes of the model's recipe.</summary>
public sealed class ShelfTemplate
{
    public required ShelfPartReference part;

    /// <summary>The middle of the line on which the spines of the books stand.</summary>
    public required Vector3 at;

    /// <summary>The width, height and depth of the room for the books.</summary>
    public Vector3 size = new(0.66f, 0.38f, 0.24f);

    /// <inheritdoc cref="Shelf.bookWidthVariation"/>
    public float bookWidthVariation = 0.009f;

    /// <inheritdoc cref="Shelf.HeightRange"/>
    public Vector2 heightRange = new(0.3f, 0.365f);

    /// <inheritdoc cref="Shelf.heightOverPosition"/>
    public Curve heightOverPosition = new([0, 1]);

    /// <summary>Creates the scene object of the shelf, in the space of its bookcase.</summary>
    public SceneObject Instantiate()
    {
        var box = new BoxCollider { Size = size, Centre = size with { X = 0 } / 2 };
        var shelf = new Shelf
        {
            shelfPartReference = part,
            boxCollider = box,
            bookWidthVariation = bookWidthVariation,
            HeightRange = heightRange,
            heightOverPosition = heightOverPosition,
        };
        return new(part.name)
        {
            LocalPosition = Vector3.Transform(at, ModelBuilder.RecipeToWorld),
            Components = [box, shelf],
        };
    }
}
