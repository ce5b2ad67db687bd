using Engine;

namespace Game;

/// <summary>A <see cref="Stage"/> is printed for one window and in one language. When either changes, a new one takes its place.</summary>
public sealed class StageRebuilder(string place, Mood mood) : Component
{
    const float Patience = 0.3f;                // seconds: whoever pulls at the window changes it all the time

    int edition;

    protected override void OnEnabled()
    {
        GameInitializerManaged.OnResolutionChanged += ReplaceSoon;
        LocalizationManager.onLanguageChanged += Replace;
    }

    protected override void OnDisabled()
    {
        GameInitializerManaged.OnResolutionChanged -= ReplaceSoon;
        LocalizationManager.onLanguageChanged -= Replace;
    }

    /// <summary>At once, as everything is covered meanwhile.</summary>
    void Replace()
    {
        Show(Order()());
        MainCamera.camera!.InvalidateStaticCache();
    }

    async void ReplaceSoon()
    {
        int own = ++edition;
        await new RealSeconds(Patience);
        if (own != edition || IsDestroyed) return;
        var next = await Task.Run(Order());
        if (own == edition && !IsDestroyed) Show(next);
    }

    /// <summary>What is wanted now. Printing it can be left to any thread.</summary>
    Func<Stage> Order()
    {
        var (toPicture, size) = (MainCamera.camera!.ViewProjection, Screen.Size);
        return () => new(place, mood, toPicture, size);
    }

    void Show(Stage next)
    {
        Object.GetInChildren<Stage>()!.Destroy();
        Object.Add(next);
    }
}
