using Engine;
using Framework;

namespace Game;

/// <summary>
/// Turns a leaf of the journal across the book, from one side to the other, and changes the page below it meanwhile.
/// </summary>
/// <param name="left">Whether the leaf starts on the left half, which turns the book back.</param>
public sealed class JournalPageVisualization(JournalUIManager _journalUIManager, bool left) : Component
{
    const float TurnSeconds = 0.32f, JumpSeconds = 0.16f;
    const float LeafFade = 0.15f;               // the part of a turn in which the leaf appears, and disappears
    const float Lift = 0.05f;                   // how much taller the leaf is while it stands upright

    Tween? turn;

    /// <summary>The leaf that is turned, the paper that it uncovers, and the paper on which it comes to lie.</summary>
    public required Image movingPage, newPage, oldPage;

    /// <summary>Turns the leaf, after the journal's current page has changed.</summary>
    /// <param name="fast">Whether several pages are skipped, which takes half the time.</param>
    public void Flip(bool fast)
    {
        float seconds = UIMotion.IsReduced || fast ? JumpSeconds : TurnSeconds;
        turn = new Tween(
            this,
            new Tween(this, seconds, PoseLeaf) { Ease = Easing.InOutCubic, OnStart = Begin, OnDone = End },
            CreateCue(seconds * 0.1f, ReplaceOrigin),
            CreateCue(seconds * 0.5f, PassSpine),
            CreateCue(seconds * 0.8f, ReplaceTarget)).Play();
    }

    /// <summary>Ends a turn at once, if the leaf is still moving.</summary>
    public void Finish()
    {
        if (turn is { IsDone: false }) turn.Finish();
    }

    /// <summary>Gives all paper the look of the current page.</summary>
    public void ApplyOnStart()
    {
        ApplyNewColorToNextPage();
        ApplyNewColorToReplacedPage();
        ApplyNewColorToMovingPageFinal();
    }

    public void ApplyNewColorToNextPage() => _journalUIManager.CurrentPage.ApplyColorTo(newPage, left);
    public void ApplyNewColorToReplacedPage() => _journalUIManager.CurrentPage.ApplyColorTo(oldPage, !left);
    public void ApplyNewColorToMovingPage() => _journalUIManager.CurrentPage.ApplyColorTo(movingPage, !left);
    public void ApplyNewColorToMovingPageFinal() => _journalUIManager.CurrentPage.ApplyColorTo(movingPage, left);

    /// <summary>Hides the half of the previous page from which the leaf rises.</summary>
    public void RemoveOrigin() => _journalUIManager.previousPage?.BeginFadeOut(left);

    /// <summary>Shows the half of the current page that the leaf uncovers.</summary>
    public void ReplaceOrigin() => _journalUIManager.CurrentPage.BeginFadeIn(left);

    /// <summary>Hides the half of the previous page that the leaf is about to cover, and with it the page.</summary>
    public void RemoveTarget() => _journalUIManager.previousPage?.CompleteFadeOut(left);

    /// <summary>Shows the half of the current page that lies on the leaf.</summary>
    public void ReplaceTarget() => _journalUIManager.CurrentPage.CompleteFadeIn(left);

    Tween CreateCue(float delay, Action act) => new(this, 0, static _ => { }) { Delay = delay, OnStart = act };

    void Begin()
    {
        ApplyNewColorToNextPage();
        ApplyNewColorToMovingPageFinal();
        movingPage.Active = true;
        RemoveOrigin();
    }

    void PassSpine()
    {
        ApplyNewColorToMovingPage();
        RemoveTarget();
    }

    void End()
    {
        ApplyNewColorToReplacedPage();
        movingPage.Active = false;
    }

    /// <summary>Poses the leaf between lying on its first side (0) and on the other (1).</summary>
    void PoseLeaf(float progress)
    {
        bool isOnLeft = left == progress < 0.5f;
        movingPage.Pivot = new(isOnLeft ? 1 : 0, 0.5f);
        float width = MathF.Abs(MathF.Cos(progress * MathF.PI));
        movingPage.LocalScale = new(width, 1 + Lift * (1 - width), 1);
        movingPage.Alpha = MathF.Min(1, MathF.Min(progress, 1 - progress) / LeafFade);
    }
}
