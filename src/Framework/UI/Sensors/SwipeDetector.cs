using System.Numerics;
using Engine;

namespace Framework;

/// <summary>
/// Raises a callback when a single finger has swiped over the screen in one of four directions, unless something lies
/// over the detector's object.
/// </summary>
public sealed class SwipeDetector : TouchController, IContentComponent
{
    /// <summary>The square of the shortest swipe, in pixels.</summary>
    public float swipeMinSqrDistance = 10_000;

    /// <summary>The condition under which swipes count.</summary>
    public Conditional conditional = new();

    public Action? onSwipeRight, onSwipeLeft, onSwipeUp, onSwipeDown;

    Vector2? _startPos;                         // of a finger that has been alone since it came down

    protected override void OnUpdate()
    {
        if (Touches.Count > 1) _startPos = null;
        if (Touches.Count != 1 || !ModalStack.AcceptsInput(Object) || !conditional.Evaluate()) return;

        var touch = Touches.Get(0);
        if (touch.Phase is TouchPhase.Began) _startPos = touch.Position;
        if (touch.Phase is not TouchPhase.Ended || _startPos is not { } start) return;

        _startPos = null;
        HandleSwipe(touch.Position - start);
    }

    void HandleSwipe(Vector2 way)
    {
        if (way.LengthSquared() < swipeMinSqrDistance) return;

        bool isHorizontal = MathF.Abs(way.X) > MathF.Abs(way.Y);
        if (isHorizontal) (way.X > 0 ? onSwipeRight : onSwipeLeft).InvokeSafely(this);
        else (way.Y > 0 ? onSwipeUp : onSwipeDown).InvokeSafely(this);
    }
}
