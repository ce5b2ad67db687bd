using System.Collections;
using Engine;
using static Framework.SceneLoader;

namespace Framework;

/// <summary>
/// Applies the quality presets from the plainest to the richest, measures the frame rate of each in the current scene,
/// and keeps the last one that this computer draws fast enough. It ends by turning its setting off.
/// </summary>
public sealed class QualityBenchmark(AutoAdjustQuality setting) : Component
{
    const int FramesAfterSceneLoad = 12, FramesAfterChange = 5;     // these are slower than later ones
    const float MinTarget = 21, MaxTarget = 100;                    // frames per second
    const float Tolerance = 2, Headroom = 5;                        // frames per second

    readonly List<float> samples = [];
    SettingsTemplate[] presets = [];
    SettingsTemplate? best;                     // the richest preset so far that was fast enough
    float medianFps, averageFps;

    /// <summary>
    /// Returns the frame rate that a preset has to reach: the monitor's refresh rate, halved until it is below 100.
    /// </summary>
    public static float GetTarget(float refreshRate)
    {
        float target = MathF.Max(refreshRate, MinTarget);
        while (target >= MaxTarget) target /= 2;
        return target;
    }

    protected override void OnEnabled() => OnLocationLoadingStateChanged += HoldLoadingScreen;

    protected override void OnStarted() => StartCoroutine(Run());

    protected override void OnDisabled()
    {
        OnLocationLoadingStateChanged -= HoldLoadingScreen;
        Display.IsUncapped = false;
    }

    IEnumerator Run()
    {
        presets =
        [
            .. CMSManager.GetAtomsOfType<SettingsTemplate>()
                .Where(static template => template.isQualitySetting)
                .OrderByDescending(static template => template.priority),
        ];
        presets.FirstOrDefault()?.LoadThisIntoCurrent();

        LogWaiting("began");
        yield return new Until(static () => MainCamera.camera is { Enabled: true });
        LogWaiting("finished");
        Display.IsUncapped = true;
        yield return new Frames(FramesAfterSceneLoad);

        float target = GetTarget(Display.Current.RefreshRate);
        Log.Message($"[AUTO QUALITY SETTER] Set performance target to {target} fps");
        foreach (var preset in presets.Where(static preset => preset.IsAvailable))
        {
            yield return Measure(preset);
            if (MathF.Min(medianFps, averageFps) - Tolerance >= target)
            {
                best = preset;
                continue;
            }

            Log.Message($"[AUTO QUALITY SETTER] {preset.name} is too demanding for this hardware.");
            if (best is not null) yield return Measure(best);
            break;
        }

        if (SettingID.Vsync.GetValue(false)) SettingID.TargetFrameRate.TrySetValue(averageFps + Headroom);
        setting.Value = false;
    }

    static void LogWaiting(string step) => Log.Message(
        $"[AUTO QUALITY SETTER] {step} waiting for the Main Camera to be present and ready. {Clock.UnscaledTime:0.0}");

    /// <summary>Applies a preset and measures the frame rate that the computer reaches with it.</summary>
    IEnumerator Measure(SettingsTemplate preset)
    {
        preset.LoadThisIntoCurrent();
        yield return new Frames(FramesAfterChange);

        samples.Clear();
        while (samples.Count < setting.minSamples)
        {
            yield return null;
            samples.Add(1 / Clock.UnscaledDelta);
        }

        samples.Sort();
        medianFps = (samples[(samples.Count - 1) / 2] + samples[samples.Count / 2]) / 2;
        averageFps = samples.Average();
        Log.Message($"[AUTO QUALITY SETTER] {preset.name}: {medianFps:0} fps, {averageFps:0} on average");
    }

    void HoldLoadingScreen(SceneLoadingState state)
    {
        if (state is SceneLoadingState.FadeIn) AddAwaitedOperation(1, WaitUntilPerfTestCompleted);
    }

    /// <summary>Waits for the benchmark. If that takes too long, ends it with the best preset so far.</summary>
    async Task WaitUntilPerfTestCompleted()
    {
        long end = Environment.TickCount64 + (long)(setting.maxSeconds * 1000);
        await new Until(() => !Object.Exists() || Environment.TickCount64 >= end);
        if (!Object.Exists()) return;

        Log.Message("[AUTO QUALITY SETTER] ran out of time.");
        (best ?? presets.FirstOrDefault())?.LoadThisIntoCurrent();
        setting.Value = false;
    }
}
