using System.Numerics;
using Engine;
using Framework;

namespace Game;

/// <summary>How steps sound: a component of a floor, or of a walker who sounds the same everywhere.</summary>
public sealed class FootStepSource(AudioEffect? _audioEffect) : Component
{
    // The pause after anybody's step, in which other steps are silent. It varies, so that a crowd does not rattle.
    const float MinPauseSeconds = 0.1f, MaxPauseSeconds = 0.3f;

    static double silentUntil;

    public event Action? onFootstep;

    public void PlayAt(SceneObject walker)
    {
        onFootstep.InvokeSafely(this);
        if (_audioEffect is null || Clock.Time < silentUntil) return;

        silentUntil = Clock.Time + Rng.PresentationSource.NextFloat(MinPauseSeconds, MaxPauseSeconds);
        _audioEffect.PlayAt(walker);
    }
}

/// <summary>
/// Plays a sound at each step of a walker: the walker's own, or else that of the floor. Floors without a sound are
/// silent.
/// </summary>
/// <param name="animator">The animator whose clips have an event for each step.</param>
public sealed class FootstepPlayer(Animator animator) : Component
{
    const string StepEvent = "step";
    const float RayHeight = 2, RayLength = 10;

    /// <summary>The layers of the floors, one bit for each.</summary>
    public uint _layerMask = FloorRaycaster.FloorLayerMask;

    public event Action? onFootstep;

    public void Footstep()
    {
        if ((Object.Get<FootStepSource>() ?? FindFloor()) is not { } source) return;

        source.PlayAt(Object);
        onFootstep.InvokeSafely(this);
    }

    protected override void OnEnabled() => animator.OnClipEvent += OnClipEvent;
    protected override void OnDisabled() => animator.OnClipEvent -= OnClipEvent;

    FootStepSource? FindFloor()
    {
        var ray = new Ray(Object.Position + Vector3.UnitY * RayHeight, -Vector3.UnitY);
        return CollisionWorld.Raycast(ray, out var hit, RayLength, _layerMask)
            ? hit.Collider.Object.Get<FootStepSource>()
            : null;
    }

    void OnClipEvent(string name)
    {
        if (name == StepEvent) Footstep();
    }
}
