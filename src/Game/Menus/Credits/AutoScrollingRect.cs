using System.Collections;
using Engine;

namespace Game;

/// <summary>
/// A component that runs a long content upwards through a window at a steady speed, as credits do. It starts whenever
/// it is enabled, and follows game time.
/// </summary>
public sealed class AutoScrollingRect : Component
{
    /// <summary>The content that scrolls. It hangs from the top edge of the window, which is its parent.</summary>
    public required UIObject myScrollRect;

    /// <summary>The window through which the content is seen.</summary>
    public required UIObject viewPortRect;

    /// <summary>The speed, in units of the content that pass a second.</summary>
    public float scrollingPixelsPerSecond = 50;

    /// <summary>The positions between which the run goes.</summary>
    public float normalizedMin, normalizedMax = 1;

    public Action? onStart;

    /// <summary>Called when the run reaches its end, or is broken off because the component was disabled.</summary>
    public Action? onComplete;

    bool _isPlaying;

    /// <summary>Where the content is: just below the window at 0, and just above it at 1.</summary>
    public float normalizedPosition { get; private set; }

    float NormalizedSpacePerPixel => 1 / myScrollRect.Height;

    /// <summary>Moves the content by hand, in canvas units upwards. The run goes on from there.</summary>
    public void ScrollBy(float distance)
    {
        float range = viewPortRect.Height + myScrollRect.Height;
        normalizedPosition = MathF.Max(normalizedPosition + distance / range, normalizedMin);
        ApplyPosition();
    }

    protected override void OnEnabled() => StartCoroutine(ShowCredits());

    protected override void OnDisabled()
    {
        if (_isPlaying) Complete();
    }

    IEnumerator ShowCredits()
    {
        Log.Message("Started Scrolling Credits");
        _isPlaying = true;
        onStart?.Invoke();
        normalizedPosition = normalizedMin;
        yield return null;

        myScrollRect.LayOut();
        ApplyPosition();
        yield return null;

        while (normalizedPosition < normalizedMax)
        {
            normalizedPosition += NormalizedSpacePerPixel * Clock.Delta * scrollingPixelsPerSecond;
            ApplyPosition();
            yield return null;
        }

        Complete();
        Log.Message("Completed Scrolling Credits");
    }

    void Complete()
    {
        _isPlaying = false;
        onComplete?.Invoke();
    }

    void ApplyPosition()
    {
        float windowHeight = viewPortRect.Height;
        float y = (windowHeight + myScrollRect.Height) * Math.Clamp(normalizedPosition, 0, 1) - windowHeight;
        myScrollRect.Offset = myScrollRect.Offset with { Y = y };
    }
}
