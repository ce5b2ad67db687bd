using System.Collections;
using System.Globalization;
using Engine;
using Framework;

namespace Game;

/// <summary>Shows the frame rate on its label, and logs it every few seconds. It is a mean of several frames.</summary>
public sealed class FPSCounter : Component
{
    /// <summary>The name of the toggle that shows the frame rate on the screen.</summary>
    public const string ToggleName = "toggle_Show FPS";

    const float SecondsBetweenLogs = 3;
    const float FirstSample = 60;

    /// <summary>The number of frames that the shown rate is the mean of. At least 1.</summary>
    public byte samples = 15;

    float[] _deltaTimeSamples = [];
    byte _currentIndex;
    float _average;

    /// <summary>Returns a label in the corner of the screen that shows the frame rate while its toggle is on.</summary>
    public static UIObject CreateDisplay()
    {
        var label = new NumberText { WordWrap = false, Components = [new FPSCounter()] };
        var display = new Tag(label)
        {
            Name = "FPS", Anchor = Anchors.TopRight, LocalScale = new(0.7f), BlocksPointer = false,
        };
        display.Add(new ToggleListenerCanvasGroup(CMSManager.Get<ScriptableToggle>(ToggleName)));
        return display;
    }

    protected override void OnStarted()
    {
        _deltaTimeSamples = new float[samples];
        Array.Fill(_deltaTimeSamples, FirstSample);
    }

    protected override void OnEnabled() => StartCoroutine(LogAverage());

    protected override void OnUpdate()
    {
        if (Clock.UnscaledDelta <= 0) return;

        _deltaTimeSamples[_currentIndex] = 1 / Clock.UnscaledDelta;
        _currentIndex = (byte)((_currentIndex + 1) % samples);
        _average = _deltaTimeSamples.Average();
        ((Label)Object).Text = Text.Verbatim(_average.ToString("F1", CultureInfo.InvariantCulture));
    }

    IEnumerator LogAverage()
    {
        while (true)
        {
            yield return new RealSeconds(SecondsBetweenLogs);
            Log.Message($"[FPS] {_average.ToString(CultureInfo.InvariantCulture)}");
        }
    }
}
