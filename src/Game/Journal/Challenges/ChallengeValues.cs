using Framework;

namespace Game;

/// <summary>A dynamic integer that counts the stamps in the journal.</summary>
public sealed class ChallengesCollectedCount : DynamicInt
{
    /// <summary>Whether only stamps count that the player can see.</summary>
    public bool mustBeVisible;

    /// <summary>The tags of which a challenge must have any, none or all.</summary>
    public ComparableCollection<BoostableProperty> comparableCollection = new();

    protected override IEnumerable<IUpdatable> Sources =>
    [
        new ChangeSource(
            static changed => Challenge.onChallengeStampCollected += changed.IgnoreArgument,
            static changed => Challenge.onChallengeStampCollected -= changed.IgnoreArgument),
    ];

    protected override int CalculateInt(Date date) =>
        ChallengeData.Instance.stampCollectedChallenges.Items.Count(ShouldCount);

    bool ShouldCount(Challenge challenge)
    {
        bool isVisible = challenge is { displayable: true, completedStamp: not null };
        return (isVisible || !mustBeVisible) && comparableCollection.Compare(challenge.tags);
    }
}
