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

    float? width;

    /// <summary>The horizontal extent of the item's model and its origin, in metres.</summary>
    public float Width => width ??= Build(LightGradients.MixMood("noon", "clear", "indoors"))
        .Mesh.ComputeBounds().Including(Vector3.Zero).Size.X;

    public static implicit operator ItemTemplate(string model) => new() { model = model };

    /// <summary>Creates the item's scene object with its shelves. Without a window it gets no mesh.</summary>
    /// <param name="mood">The season and weather for which the model is built.</param>
    public SceneObject Instantiate(Mood mood)
    {
        var item = new SceneObject(model.Name) { Children = [.. shelves.Select(static shelf => shelf.Instantiate())] };
        if (!Window.IsOpen) return item;

        var built = Build(mood);
        item.Add(new MeshRenderer { Mesh = new(built.Mesh) });
        if (built.Lamps.Count > 0) item.Add(new LampGroup(built.Lamps));
        if (built.Instances.TryGetValue(BookVerbs.InstanceKind, out var books))
            item.Add(BookSpines.CreateRenderer(books));

        return item;
    }

    Model Build(Mood mood) => ModelLibrary.Recipes.Build(model.Name, mood);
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
            addToFramingGroup = false,
        };
        return new(part.name)
        {
            LocalPosition = Vector3.Transform(at, ModelBuilder.RecipeToWorld),
            Components = [box, shelf],
        };
    }
}
