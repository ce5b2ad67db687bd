using System.Numerics;
using Engine;

namespace Game;

/// <summary>
/// A piece of a scripted sequence that moves one object to the position, rotation or scale of another, which may
/// itself be moving. The object advances each time the sequence asks whether the move is complete.
/// </summary>
public sealed class LerpToTransformEmote : ICompletionYielder
{
    /// <summary>Whether the move goes on while the game is paused.</summary>
    public bool unscaledTime;

    /// <summary>The duration of the move, in seconds.</summary>
    public float duration = 1;

    /// <summary>The easing: the fraction of the way by the fraction of the time.</summary>
    public Curve lerpCurve = new([0, 0], [1, 1]);

    public ITransformProvider movingObjectTransform = new ProvideTransformByReference();
    public ITransformProvider destinationTransform = new ProvideTransformByReference();
    public bool lerpPosition = true, lerpRotation = true, lerpLocalScale;

    double startTime;
    Vector3 startPosition, startScale;
    Quaternion startRotation;

    public bool IsComplete => Advance();

    float Progress => duration > 0 ? (float)Math.Min((EmoteTimer.GetNow(unscaledTime) - startTime) / duration, 1) : 1;

    public void Setup(EmoteContext context)
    {
        startTime = EmoteTimer.GetNow(unscaledTime);
        if (!movingObjectTransform.TryGetTransform(out var moving)) return;

        startPosition = moving.Position;
        startRotation = moving.Rotation;
        startScale = moving.LocalScale;
    }

    /// <summary>Places the moving object for the present time. Returns whether the move is over.</summary>
    bool Advance()
    {
        if (!movingObjectTransform.TryGetTransform(out var moving)) return true;
        if (!destinationTransform.TryGetTransform(out var destination)) return true;

        float amount = Math.Clamp(lerpCurve.Evaluate(Progress), 0, 1);
        if (lerpPosition) moving.Position = Vector3.Lerp(startPosition, destination.Position, amount);
        if (lerpRotation) moving.Rotation = Quaternion.Slerp(startRotation, destination.Rotation, amount);
        if (lerpLocalScale) moving.LocalScale = Vector3.Lerp(startScale, destination.LocalScale, amount);
        return Progress >= 1;
    }
}
