using Engine;
using Framework;

namespace Game;

/// <summary>Folds and unfolds the newspaper's sheet when a global toggle is switched.</summary>
public sealed class NewspaperFolder : Component
{
    const float FadeSeconds = 0.25f;

    readonly ScriptableToggle isFolded = CMSManager.Get<ScriptableToggle>("toggle_Newspaper Open Unfolded");

    public required UIObject rightPage;

    /// <summary>What is drawn below and above the pages, for each state of the sheet.</summary>
    public required UIObject backgroundFolded, foregroundFolded, backgroundUnFolded, foregroundUnFolded;

    protected override void OnCreated()
    {
        isFolded.onStateChangedNoParameter += AdjustState;
        AdjustState();
    }

    protected override void OnDestroyed() => isFolded.onStateChangedNoParameter -= AdjustState;

    void AdjustState() => AdjustFold(isFolded.on);

    void AdjustFold(bool fold)
    {
        // A sheet that is out of sight changes at once and without a sound.
        float seconds = Object.IsActiveInWorld ? FadeSeconds : 0;
        if (seconds > 0) UISounds.Play(fold ? "sound_Fold" : "sound_Newspaper");
        if (fold) rightPage.FadeOut(seconds);
        else rightPage.FadeIn(seconds);

        foreach (var part in (UIObject[])[backgroundFolded, foregroundFolded]) part.Active = fold;
        foreach (var part in (UIObject[])[backgroundUnFolded, foregroundUnFolded]) part.Active = !fold;
    }
}
