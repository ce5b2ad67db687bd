using System.Numerics;
using Engine;

namespace Game;

/// <summary>A place as it stands on its page: ground, things, lamps, and those who belong there.</summary>
public static class Diorama
{
    static readonly SoftSpot feet = new(default, new(0.42f, 0.34f), 0);

    /// <summary>Takes a while, and can be done on any thread.</summary>
    /// <param name="camera">The one that sees the place, for the ground is painted in its perspective.</param>
    /// <param name="picture">The size of what it sees, in pixels.</param>
    public static SceneObject Build(string place, Mood mood, Matrix4x4 camera, Vector2 picture)
    {
        var recipes = Workshop.Recipes;
        var ground = Task.Run(() => Ground.Show(recipes.PaintPage(place, mood, camera, (int)picture.X, (int)picture.Y)));      // takes as long as all the rest
        return new(place)
        {
            Children = [.. recipes.MobilesOf(place, mood).Select(Show), .. recipes.InhabitantsOf(place, mood).SelectMany((who, i) => Show(who, cycleOffset: i * 0.382f % 1))],
            Components = [.. Show(recipes.Build(place, mood)), ground.Result],
        };
    }

    /// <summary>Stands where a shot was taken from.</summary>
    public static SceneObject ToCamera(Shot shot, RenderTarget? target = null)
    {
        float distance = Vector3.Distance(shot.From, shot.To);
        return new(shot.Name)
        {
            LocalPosition = shot.From, LocalRotation = Turn.Towards(shot.To - shot.From),
            Components = [new Camera { FieldOfView = shot.Angle, Focus = distance, Near = MathF.Max(0.2f, distance * 0.12f), Far = distance + 110, Target = target }],
        };
    }

    static IEnumerable<Component> Show(Model model)
    {
        yield return new MeshRenderer { Mesh = new(model.Mesh) };
        if (model.Lamps.Count > 0) yield return new Lamps(model.Lamps);
        if (model.SoftSpots.Count > 0) yield return new SoftSpots(model.SoftSpots);
        if (model.Things.TryGetValue(BookVerbs.Book, out var books)) yield return BookSpines.Show(books);
    }

    static SceneObject Show(Mobile mobile) => new("mobile")
    {
        LocalPosition = mobile.Position, Components = [new MeshRenderer { Mesh = new(mobile.Model.Mesh), CastsShadow = false }, new Hanging()],
    };

    static IEnumerable<SceneObject> Show(Inhabitant who, float cycleOffset)
    {
        var layers = who.Clips.Select((clip, i) => new AnimationLayer(clip, (animator, _) => i == 0 && animator.Is(Stroll.Walk) ? Stroll.Walk : clip) { CycleOffset = cycleOffset });
        var animator = new Animator(Workshop.Clips, [.. layers, new AnimationLayer("whim", new Whims(who.Whims).Choose)]);
        var figure = new SceneObject("inhabitant")
        {
            LocalPosition = who.Position, LocalRotation = who.Rotation, LocalScale = new(who.Size),
            Components = [animator, new SkinnedRenderer { Mesh = new(who.Model.Mesh), Bones = animator.Bones }, new SoftSpots([feet]) { Moves = true }],
        };
        yield return figure;
        if (who.Way.Length == 0) yield break;
        var stroll = new Stroll(who.Way, who.Position, who.Rotation);
        figure.Add(stroll);
        yield return new("way") { Components = [.. stroll.Paths] };
    }
}
