using System.Numerics;
using Engine;
using Framework;

namespace Game;

/// <summary>Paints shelves by touch: one finger puts books in, and two take back the books between them.</summary>
public sealed class BookshelfControllerTouch() : BookshelfControllerPointerBased(RealControllerType.Touch)
{
    // Two fingers neither land nor lift together, and neither may paint while it is alone.
    const float SecondFingerSeconds = 0.12f;

    bool hadSecondFinger;
    (Vector3 Point, double Time)? pendingStart;

    protected override bool HasPressBegun => Touches.Count > 0 && Touches.Get(0).Phase is TouchPhase.Began;

    protected override void SubmitButtonLogic()
    {
        hadSecondFinger = Touches.Count > 1 || hadSecondFinger && !HasPressBegun;
        if (Touches.Count != 1 || hadSecondFinger) return;

        var finger = Touches.Get(0);
        var point = GetWorldPoint(finger.Position);
        if (finger.Phase is TouchPhase.Began) pendingStart = (point, Clock.UnscaledTime);

        if (pendingStart is { } start)
        {
            if (finger.Phase is not TouchPhase.Ended && Clock.UnscaledTime < start.Time + SecondFingerSeconds) return;

            pendingStart = null;
            Bookshelf.StartChangingBooks(start.Point, remove: false);
        }
        Bookshelf.ContinueChangingBooks(point, remove: false);
    }

    protected override void ClearButtonLogic()
    {
        if (Touches.Count != 2) return;

        var (first, second) = (Touches.Get(0), Touches.Get(1));
        var point = GetWorldPoint((first.Position + second.Position) / 2);
        if (first.Phase is TouchPhase.Began || second.Phase is TouchPhase.Began)
            Bookshelf.StartChangingBooks(point, remove: true);
        else if (first.Phase is not TouchPhase.Ended || second.Phase is not TouchPhase.Ended)
            Bookshelf.ContinueChangingBooks(point, remove: true);
    }
}
