using Engine;

namespace Game;

/// <summary>
/// The overview of the player's achievements in all runs. It lies over any other screen, and leads back to where it was
/// opened.
/// </summary>
public sealed class AchievementsScreen : LocalUIManager
{
    const float FadeSeconds = 0.25f;

    readonly AchievementsSheet sheet;

    public AchievementsScreen() : base("Achievements")
    {
        sheet = new(Close);
        IsHitTarget = true;
        Add(new Modal());
        Add(new NavigatableGroup { resetLastOnDisable = true, onCancel = new(Close) });
        Add(new Image("desk") { Anchor = Anchors.Fill, Fit = Fit.Cover, IsHitTarget = false });
        Add(sheet);
    }

    /// <summary>Opens the overview over the current screen. Does nothing if it is open.</summary>
    public void Open()
    {
        if (Active && !IsLeaving) return;

        UISounds.Play("sound_PageTurn");
        sheet.Refresh();
        _ = PicturePreloader.Preload(this);
        this.FadeIn(FadeSeconds);
    }

    public void Close()
    {
        if (!Active || IsLeaving) return;

        UISounds.Play("sound_Back");
        this.FadeOut(FadeSeconds);
    }

    protected override void Setup() => SceneLoader.OnLocationLoadingStateChanged += CloseOnSceneChange;
    protected override void Dispose() => SceneLoader.OnLocationLoadingStateChanged -= CloseOnSceneChange;

    void CloseOnSceneChange(SceneLoader.SceneLoadingState state) => Close();
}
