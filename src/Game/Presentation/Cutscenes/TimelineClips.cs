using System.Numerics;
using Engine;
using Framework;

namespace Game;

/// <summary>A clip of a cutscene timeline that fires an event when it begins.</summary>
public sealed class EventPlayableAsset : TimelineClip
{
    public ScriptableEvent? eventToTrigger;

    protected override void OnPlay() => eventToTrigger?.Invoke();
}

/// <summary>
/// A clip of a cutscene timeline that blends to a cutscene camera, or to the player's if it names none, for as long as
/// the clip lasts.
/// </summary>
public sealed class CameraPlayableAsset : TimelineClip
{
    [CameraName] public string cameraName = "";
    public CameraBlendStyle style = CameraBlendStyle.EaseInOut;

    protected override void OnPlay() => CutsceneCamera.SetCamera(cameraName, style, duration);
}

/// <summary>A clip of a cutscene timeline that plays a sound when it begins.</summary>
public sealed class SoundPlayableAsset : TimelineClip
{
    public required AudioEffect audioEffect;

    protected override void OnPlay() => audioEffect.Play();
}

/// <summary>
/// A clip of a cutscene timeline that moves a part of the scene's model. Until its first clip the part stands as that
/// clip begins, and afterwards as the last one ends.
/// </summary>
public sealed class PiecePlayableAsset : TimelineClip
{
    public required ModelName piece;
    public required PieceMotion motion;
}

/// <summary>A clip of a cutscene timeline that throws up scraps of paper when it begins.</summary>
public sealed class PaperDustPlayableAsset : TimelineClip
{
    /// <summary>The middle and the size of the box in which the scraps begin, in the axes of a recipe.</summary>
    public Vector3 at, size = Vector3.One;

    public int count = 20;

    protected override void OnPlay()
    {
        var emitter = new ParticleEmitter
        {
            BurstCount = count,
            Duration = 0.01f,
            Lifetime = (0.9f, 2.4f),
            Speed = (0.6f, 2.6f),
            Size = (0.03f, 0.085f),
            Spin = (-5, 5),
            Colours = (UIColours.Cream, UIColours.Gilt),
            SpawnBoxSize = size,
            SpreadAngle = 65,
            Acceleration = new(0.15f, -1.1f, 0),
        };
        var dust = new SceneObject("paper dust") { LocalPosition = at with { Z = -at.Z }, Components = [emitter] };
        emitter.OnStopped += dust.Destroy;
        World.Add(dust);
    }
}
