using Engine;

namespace Game;

/// <summary>Covers everything for whoever has to do something that nobody should see half done, such as changing the language.</summary>
public sealed class GenericLoadingScreen : LocalUIManager
{
    const float _ALPHA_DELTA_EPSILON = 0.01f, _MINIMUM_RAYCAST_ALPHA = 0.1f;

    int _fadeVersion;

    public GenericLoadingScreen() : base("Cover") => Add(new LoadingScreenView());

    public static GenericLoadingScreen? Instance { get; private set; }

    /// <summary>Nothing below can be reached, with any device.</summary>
    public static bool IsBlocking => Instance is { BlocksPointer: true, IsActiveInWorld: true };

    /// <summary>Fast at first, then slower. Ends when the cover is there, or when somebody else wants it otherwise: the newest wish counts.</summary>
    /// <param name="speed">What is left of the way shrinks to a third in 1/speed seconds; 0 is there at once.</param>
    public async Task FadeTo(float speed, float destination, bool disableOnZeroAlpha)
    {
        int version = ++_fadeVersion;
        if (float.IsNaN(speed) || float.IsNaN(destination)) return;
        destination = Math.Clamp(destination, 0, 1);
        Active |= destination > 0;
        while (Active && speed > 0 && MathF.Abs(Alpha - destination) > _ALPHA_DELTA_EPSILON)
        {
            Show(float.Lerp(Alpha, destination, 1 - MathF.Exp(-speed * Clock.UnscaledDelta)));
            await new Frames(1);
            if (version != _fadeVersion || IsDestroyed) return;
        }
        Show(destination);
        if (disableOnZeroAlpha && destination == 0) Active = false;
    }

    protected override void Setup()
    {
        Instance = this;
        Show(0);
    }

    protected override void Dispose()
    {
        _fadeVersion++;
        if (Instance == this) Instance = null;
    }

    void Show(float alpha) => (Alpha, BlocksPointer) = (alpha, alpha > _MINIMUM_RAYCAST_ALPHA);
}
