using System.Numerics;
using Engine;

namespace Game;

/// <summary>All that stands still in a place: the painted ground, things, lamps, books. Takes a while, and can be made on any thread.</summary>
public sealed class Stage : SceneObject
{
    /// <summary>For what joins a place: it brings no ground.</summary>
    public Stage(string model, Mood mood) : base("stage") => Furnish(model, mood);

    /// <param name="camera">The one that sees the place, for the ground is painted in its perspective.</param>
    /// <param name="picture">The size of what it sees, in pixels.</param>
    public Stage(string place, Mood mood, Matrix4x4 camera, Vector2 picture) : base("stage")
    {
        var ground = Task.Run(() => GroundPlane.CreateRenderer(ModelLibrary.Recipes.PaintGround(place, mood, camera, (int)picture.X, (int)picture.Y)));      // takes as long as all the rest
        Furnish(place, mood);
        Add(new SceneObject("ground") { Components = [ground.Result, new PainterlyPuddle { puddleRimColor = { color = "#8E8A9C66", active = true } }] });
    }

    void Furnish(string name, Mood mood)
    {
        var model = ModelLibrary.Recipes.Build(name, mood);
        Add(new MeshRenderer { Mesh = new(model.Mesh) });
        Add(new Shelter());
        if (model.Lamps.Count > 0) Add(new LampGroup(model.Lamps));
        if (model.BlobShadows.Count > 0) Add(new BlobShadowGroup(model.BlobShadows));
        if (model.Instances.TryGetValue(BookVerbs.InstanceKind, out var books)) Add(BookSpines.CreateRenderer(books));
    }

    /// <summary>What comes or goes may be a roof.</summary>
    sealed class Shelter : Component
    {
        protected override void OnEnabled() => GroundDepthRenderer.SetDirty();
        protected override void OnDisabled() => GroundDepthRenderer.SetDirty();
    }
}
