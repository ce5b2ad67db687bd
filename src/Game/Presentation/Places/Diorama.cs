using System.Numerics;
using Engine;

namespace Game;

/// <summary>A place as it stands on its page: what is built there, and those who belong there.</summary>
public static class Diorama
{
    const float ShotAspect = 16f / 9;

    /// <summary>Takes a while, and can be done on any thread.</summary>
    /// <param name="camera">The one that sees the place, for the ground is painted in its perspective.</param>
    /// <param name="picture">The size of what it sees, in pixels.</param>
    public static SceneObject Build(string place, Mood mood, Matrix4x4 camera, Vector2 picture)
    {
        var stage = Task.Run(() => new Stage(place, mood, camera, picture));
        var moving = BuildMoving(place, mood);
        return new(place) { Children = [stage.Result, .. moving, UmbrellaHandler.CreateOpenGroundTrigger(ModelLibrary.Recipes.GetGroundBounds(place))] };
    }

    /// <summary>Things and people that join a place.</summary>
    public static SceneObject BuildAddition(string model, Mood mood) => new(model) { Children = [new Stage(model, mood), .. BuildMoving(model, mood)] };

    /// <summary>Stands where a shot was taken from, and sees all of it in a window of any shape.</summary>
    public static SceneObject CreateCamera(CameraShot shot, RenderTarget? target = null)
    {
        float distance = Vector3.Distance(shot.From, shot.To);
        return new(shot.Name)
        {
            LocalPosition = shot.From, LocalRotation = Rotations.LookAlong(shot.To - shot.From),
            Components = [new Camera { FieldOfView = shot.FieldOfView, MinAspect = ShotAspect, FocusDistance = distance, Near = MathF.Max(0.2f, distance * 0.12f), Far = distance + 110, Target = target }],
        };
    }

    static SceneObject[] BuildMoving(string place, Mood mood) =>
        [.. ModelLibrary.Recipes.BuildHangingProps(place, mood).Select(HangingSway.CreateObject), .. Inhabitants.Create(place, mood)];
}
