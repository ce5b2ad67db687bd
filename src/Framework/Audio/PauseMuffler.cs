using Engine;

namespace Framework;

/// <summary>
/// Makes a scene's ambience sound as if behind a closed door while the game is paused, for example by the journal.
/// </summary>
public sealed class PauseMuffler : Component
{
    const float MuffledCutoff = 900, OpenCutoff = 22_000;           // in hertz

    readonly MixerParameterSetter cutoff = new()
    {
        parameterName = "AmbientSFXCutoff", fadeDuration = 0.4f, defaultValue = OpenCutoff,
    };

    protected override void OnCreated() => Object.Add(cutoff);
    protected override void OnEnabled() => GameTimeManager.OnTimeScaleChanged += Apply;
    protected override void OnDisabled() => GameTimeManager.OnTimeScaleChanged -= Apply;

    void Apply()
    {
        if (GameTimeManager.IsPaused) cutoff.FadeTo(MuffledCutoff);
        else cutoff.FadeToDefault();
    }
}
