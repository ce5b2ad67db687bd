namespace Engine;

/// <summary>
/// Tells whether a press is meant for its target. One that comes too early, or that is the second of a double click, was
/// meant for what was there before, and must not hit what has just taken its place.
/// </summary>
/// <param name="reactionSeconds">How long the player needs to notice a new target.</param>
public sealed class PressGuard(float reactionSeconds)
{
    const float SeriesReactionSeconds = 0.8f;       // for somebody who presses again and again, and sees less
    const float MaxSeriesPause = 0.5f;              // seconds from one press of a series to the next

    double arrivalTime = double.NegativeInfinity;
    double seriesStart = double.NegativeInfinity, lastPressTime = double.NegativeInfinity;

    /// <summary>What a press would hit or, if that has just gone, would have hit. Null if nothing was there.</summary>
    public SceneObject? Target { get; private set; }

    /// <summary>Whether the latest press followed shortly upon another.</summary>
    public bool IsRepeatedPress => seriesStart < lastPressTime;

    /// <summary>Sets what a press would hit. Call it in every frame, and before a press.</summary>
    /// <param name="isChosen">Whether the player has gone to the target. It has otherwise come by itself.</param>
    public void Follow(SceneObject? newTarget, bool isChosen)
    {
        if ((newTarget is null || newTarget == Target) && !isChosen) return;

        bool isExpected = IsInAnnouncement(Target) && IsInAnnouncement(newTarget);
        Target = newTarget;
        if (isChosen) arrivalTime = double.NegativeInfinity;
        else if (!isExpected) arrivalTime = Clock.UnscaledTime;
    }

    /// <summary>Notes a press, and returns whether it is meant for the present target.</summary>
    public bool AcceptPress()
    {
        double now = Clock.UnscaledTime;
        if (now - lastPressTime > MaxSeriesPause) seriesStart = now;
        lastPressTime = now;

        float reaction = seriesStart <= arrivalTime ? SeriesReactionSeconds : reactionSeconds;
        return now - arrivalTime >= reaction;
    }

    static bool IsInAnnouncement(SceneObject? target) => target?.GetInParents<Modal>() is { IsAnnouncement: true };
}
