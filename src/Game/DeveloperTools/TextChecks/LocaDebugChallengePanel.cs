using Engine;

namespace Game;

/// <summary>
/// The window that completes any challenge, so that its notice and the journal show its texts. It opens only during a
/// shop day.
/// </summary>
public sealed class LocaDebugChallengePanel : LocaDebugAssetPanel<Challenge>
{
    public LocaDebugChallengePanel() : base("Challenges", "Challenge") => Window.Anchor = Anchors.TopLeft;

    public override void Toggle()
    {
        if (Active || !Location.IsOnLocation) Close();
        else Open();
    }

    protected override void Setup() =>
        SetEntries(Challenge.All.Where(static challenge => challenge.displayable), static challenge => challenge.name);

    protected override void Apply(Challenge challenge)
    {
        // Switching the notices off and on drops those that still wait.
        if (World.Get<ChallengeCompletedBanner>() is { } banner)
        {
            banner.Active = false;
            banner.Active = true;
        }

        challenge.ResetProgress();
        challenge.SetActive();
        challenge.SetCompleted();
        challenge.SetStampCollected();
    }
}
