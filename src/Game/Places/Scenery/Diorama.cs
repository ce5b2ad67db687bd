using Engine;
using Framework;

namespace Game;

/// <summary>
/// Builds the 3D scene of a place from the text file that describes its model: scenery, hanging props, people and
/// camera.
/// </summary>
public static class Diorama
{
    /// <summary>The aspect ratio for which shots are composed. A narrower window shows more above and below.</summary>
    public const float ShotAspect = 16f / 9;

    /// <summary>The widest aspect ratio that places are built for. A wider window shows less above and below.</summary>
    public const float WidestAspect = 32f / 9;

    /// <summary>Builds the scene objects of a whole place. This is slow, and may run on any thread.</summary>
    /// <param name="views">The outermost views that the scene expects, its opening view first.</param>
    public static SceneObject Build(string place, Mood mood, IReadOnlyList<Viewpoint> views)
    {
        var stage = Task.Run(() => new Stage(place, mood, views));
        var movingObjects = BuildMovingObjects(place, mood);
        var openGround = UmbrellaHandler.CreateOpenGroundTrigger(ModelLibrary.Recipes.GetGroundBounds(place));
        var diorama = new SceneObject(place)
        {
            Components = [new ShadowLight()],
            Children = [stage.Result, .. movingObjects, openGround],
        };
        ComponentSet.AddTo(diorama, place);
        return diorama;
    }

    /// <summary>
    /// Builds the scenery, props and people of an extra 3D model that is added to an existing place, and so has no
    /// ground of its own.
    /// </summary>
    public static SceneObject BuildAddition(string model, Mood mood) =>
        new(model) { Children = [new Stage(model, mood), .. BuildMovingObjects(model, mood)] };

    /// <summary>
    /// Creates the objects of a place or an addition that content can name and attach components to, without any shape.
    /// With them, a game without a window does what one with a window does.
    /// </summary>
    public static SceneObject CreateUnseen(string model, Mood mood) =>
        new(model) { Children = [.. ModelPieces.CreateUnseen(model, mood), .. SpotsAndPaths.Create(model, mood)] };

    /// <summary>
    /// Creates a camera from a predefined viewpoint of a place. At least the viewpoint's 16:9 frame is visible in
    /// any window.
    /// </summary>
    public static SceneObject CreateCamera(CameraShot shot, RenderTarget? target = null)
    {
        var camera = new Camera
        {
            FieldOfView = shot.FieldOfView,
            MinAspect = ShotAspect,
            MaxAspect = WidestAspect,
            FocusDistance = shot.Distance,
            Near = MathF.Max(0.2f, shot.Distance * 0.12f),
            Far = shot.Distance + 110,
            Target = target,

            // The pointer passes through floors, and through what only hides lamps.
            LayerMask = ~(FloorRaycaster.FloorLayerMask | CookieLightSource.CookieMask),
        };
        return new(shot.Name)
        {
            LocalPosition = shot.From,
            LocalRotation = shot.Rotation,
            Components = [camera],
        };
    }

    static SceneObject[] BuildMovingObjects(string model, Mood mood) =>
    [
        .. ModelLibrary.Recipes.BuildHangingProps(model, mood).Select(HangingSway.CreateObject),
        .. Inhabitants.Create(model, mood),
        .. ModelPieces.Create(model, mood),
        .. SpotsAndPaths.Create(model, mood),
    ];
}
