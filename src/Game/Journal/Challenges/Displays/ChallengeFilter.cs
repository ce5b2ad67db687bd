using Engine;
using Framework;

namespace Game;

/// <summary>
/// An asset that decides which challenges a kind of pop-up or notice announces, and when it may show.
/// </summary>
public sealed class ChallengeFilter : Asset
{
    /// <summary>
    /// The condition under which a notice shows. A pop-up hides when it fails, and counts as read when it comes to hold.
    /// </summary>
    public Conditional condition = new();

    /// <summary>The tags that a challenge must all have.</summary>
    public BoostableProperty[] mandatoryTags = [];

    /// <summary>The tags of which a challenge must have none.</summary>
    public BoostableProperty[] forbiddenTags = [];

    /// <summary>Returns whether the player is told of a challenge at all, and has its tags told by this kind.</summary>
    public bool IsElementAllowed(Challenge challenge) =>
        challenge.displayable
        && mandatoryTags.All(challenge.tags.Contains)
        && !forbiddenTags.Any(challenge.tags.Contains);
}
