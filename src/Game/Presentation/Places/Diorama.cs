using System.Numerics;
using Engine;

namespace Game;

/// <summary>A place as it stands on its page: what is built there, and those who belong there.</summary>
public static class Diorama
{
    const float ShotAspect = 16f / 9;

    static readonly SoftSpot feet = new(default, new(0.42f, 0.34f), 0);

    /// <summary>Takes a while, and can be done on any thread.</summary>
    /// <param name="camera">The one that sees the place, for the ground is painted in its perspective.</param>
    /// <param name="picture">The size of what it sees, in pixels.</param>
    public static SceneObject Build(string place, Mood mood, Matrix4x4 camera, Vector2 picture)
    {
        var stage = Task.Run(() => new Stage(place, mood, camera, picture));
        var moving = BuildMoving(place, mood);
        return new(place) { Children = [stage.Result, .. moving] };
    }

    /// <summary>Things and people that join a place.</summary>
    public static SceneObject BuildGuests(string model, Mood mood) => new(model) { Children = [new Stage(model, mood), .. BuildMoving(model, mood)] };

    /// <summary>Stands where a shot was taken from, and sees all of it in a window of any shape.</summary>
    public static SceneObject ToCamera(Shot shot, RenderTarget? target = null)
    {
        float distance = Vector3.Distance(shot.From, shot.To);
        return new(shot.Name)
        {
            LocalPosition = shot.From, LocalRotation = Turn.Towards(shot.To - shot.From),
            Components = [new Camera { FieldOfView = shot.Angle, LeastAspect = ShotAspect, Focus = distance, Near = MathF.Max(0.2f, distance * 0.12f), Far = distance + 110, Target = target }],
        };
    }

    static SceneObject[] BuildMoving(string place, Mood mood) =>
        [.. Workshop.Recipes.MobilesOf(place, mood).Select(Hanging.Show), .. Workshop.Recipes.InhabitantsOf(place, mood).SelectMany((who, i) => Show(who, cycleOffset: i * 0.382f % 1))];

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
