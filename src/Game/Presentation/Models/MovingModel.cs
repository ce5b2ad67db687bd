using Engine;
using Framework;

namespace Game;

/// <summary>
/// Has the model of an object drawn anew in every frame while it moves. At rest it is part of the renderer's cache of
/// static scenery, in which it would seem to stand still.
/// </summary>
sealed class MovingModel : Component
{
    readonly List<MeshRenderer> resting = [];
    float secondsLeft;

    /// <summary>Reports that an object and all below it will move for some seconds of real time.</summary>
    public static void Report(SceneObject model, float seconds)
    {
        ModelBatcher.ReportChange(model, seconds);
        var moving = model.Get<MovingModel>();
        if (moving is null)
        {
            moving = new();
            model.Add(moving);
        }
        moving.secondsLeft = MathF.Max(moving.secondsLeft, seconds);
        moving.Enabled = true;
    }

    protected override void OnEnabled()
    {
        // What something else moves too goes on being drawn in every frame.
        resting.Clear();
        resting.AddRange(Object.GetAll<MeshRenderer>().FindAll(static renderer => !renderer.IsDynamic));
        SetDynamic(true);
    }

    protected override void OnUpdate()
    {
        // One frame more than the time, so that the cache is drawn from the last pose.
        if (secondsLeft <= 0) Enabled = false;
        secondsLeft -= Clock.UnscaledDelta;
    }

    protected override void OnDisabled() => SetDynamic(false);

    void SetDynamic(bool isDynamic)
    {
        foreach (var renderer in resting) renderer.IsDynamic = isDynamic;
        MainCamera.camera?.InvalidateStaticCache();
    }
}
