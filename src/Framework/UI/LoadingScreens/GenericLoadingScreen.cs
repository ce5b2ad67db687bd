using Engine;

namespace Framework;

/// <summary>A loading screen that any system can fade in to hide work in progress, such as a language switch.</summary>
public sealed class GenericLoadingScreen : LocalUIManager
{
    const float _ALPHA_DELTA_EPSILON = 0.01f;       // a fade ends this close to its destination
    const float _MINIMUM_RAYCAST_ALPHA = 0.1f;      // input is blocked above this opacity

    int _fadeVersion;                               // a running fade stops when this changes

    public GenericLoadingScreen() : base("GenericLoadingScreen") => Add(new LoadingScreenView());

    public static GenericLoadingScreen? Instance { get; private set; }

    /// <summary>Whether this loading screen is opaque enough to block the input of every device.</summary>
    public static bool IsBlocking => Instance is { BlocksPointer: true, IsActiveInWorld: true };

    /// <summary>
    /// Fades the loading screen exponentially to an opacity. The task ends on arrival, or when a newer fade replaces
    /// this one.
    /// </summary>
    /// <param name="speed">The remaining difference shrinks to 1/e in 1/speed seconds; 0 arrives at once.</param>
    public async Task FadeTo(float speed, float destination, bool disableOnZeroAlpha)
    {
        _fadeVersion++;
        int version = _fadeVersion;
        if (float.IsNaN(speed) || float.IsNaN(destination)) return;

        destination = Math.Clamp(destination, 0, 1);
        if (destination > 0) Active = true;
        while (Active && speed > 0 && MathF.Abs(Alpha - destination) > _ALPHA_DELTA_EPSILON)
        {
            SetAlpha(float.Lerp(Alpha, destination, 1 - MathF.Exp(-speed * Clock.UnscaledDelta)));
            await new Frames(1);
            if (version != _fadeVersion || IsDestroyed) return;
        }

        SetAlpha(destination);
        if (disableOnZeroAlpha && destination == 0) Active = false;
    }

    protected override void Setup()
    {
        Instance = this;
        SetAlpha(0);
    }

    protected override void Dispose()
    {
        _fadeVersion++;
        if (Instance == this) Instance = null;
    }

    void SetAlpha(float alpha)
    {
        Alpha = alpha;
        BlocksPointer = alpha > _MINIMUM_RAYCAST_ALPHA;
    }
}
