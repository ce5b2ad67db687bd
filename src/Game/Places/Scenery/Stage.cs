using Engine;

namespace Game;

/// <summary>
/// The static scenery of a place: its painted ground, merged mesh, lamps, blob shadows and books. Creating the scenery
/// is slow, and may run on any thread.
/// </summary>
public sealed class Stage : SceneObject
{
    /// <summary>The name by which content refers to the ground of a place.</summary>
    public const string GroundName = "ground";

    const float HalfWidth = 14.5f;              // metres; the opening view of a 16:9 window shows nothing beyond

    /// <summary>
    /// Builds the static scenery of an extra 3D model that is added to an existing place, without a ground.
    /// </summary>
    public Stage(string model, Mood mood) : base("stage") => AddScenery(model, mood);

    /// <summary>Builds the static scenery of a place together with its painted ground.</summary>
    /// <param name="views">The outermost views that the scene expects, its opening view first.</param>
    public Stage(string place, Mood mood, IReadOnlyList<Viewpoint> views) : base("stage")
    {
        // Painting the ground takes as long as building all the rest, so both run in parallel.
        var ground = Task.Run(() =>
            PaintedGround.Create(ModelLibrary.Recipes.PaintGround(place, mood, views[0]), views));
        AddScenery(place, mood);

        var puddles = new PainterlyPuddle { puddleRimColor = { color = "#8E8A9C66", active = true } };
        Add(ground.Result).Add(puddles);
        ComponentSet.AddTo(ground.Result, GroundName);
    }

    void AddScenery(string recipe, Mood mood)
    {
        var model = ModelLibrary.Recipes.Build(recipe, mood);
        foreach (var mesh in MeshSplitter.SplitIntoWings(model.Mesh, HalfWidth))
            Add(new MeshRenderer { Mesh = new(mesh) });

        Add(new GroundDepthInvalidator());

        if (model.Lamps.Count > 0) Add(new LampGroup(model.Lamps));
        foreach (var shadow in model.CreateShadows()) Add(shadow);
        foreach (var lamp in CookieLightSource.Create(model)) Add(lamp);
        if (model.Instances.TryGetValue(BookVerbs.InstanceKind, out var books)) Add(BookSpines.CreateRenderer(books));
    }

    /// <summary>
    /// Marks the height map of roofs, which stops rain and snow, as dirty whenever scenery appears or disappears.
    /// </summary>
    sealed class GroundDepthInvalidator : Component
    {
        protected override void OnEnabled() => GroundDepthRenderer.SetDirty();
        protected override void OnDisabled() => GroundDepthRenderer.SetDirty();
    }
}
