using System.ComponentModel.DataAnnotations;
using Engine;
using Framework;

namespace Game;

/// <summary>
/// An asset that is one achievement: the counter that it watches, and how the player sees it. The texts of
/// <c>achievement_AGoodHome</c> are <c>achievement_AGoodHome_Title</c> and <c>achievement_AGoodHome_Description</c>.
/// </summary>
public sealed class Achievement : Asset, IComposesTextKeys
{
    /// <summary>The key by which effects and <see cref="AchievementIdentifiers"/> name the achievement.</summary>
    [Unique, NameOf<AchievementIdentifiers>(nameof(AchievementIdentifiers.identifiers), IgnoresCase = true)]
    public required string id;

    public required AchievementProgressComparer comparer;

    public required Picture badge;

    /// <summary>Whether nothing may mention the achievement until it is earned.</summary>
    public bool isSecret;

    public Text Title => Text.Key($"{name}_Title");
    public Text Description => Text.Key($"{name}_Description");

    IEnumerable<string> IComposesTextKeys.ComposedTextKeys => [Title.Name, Description.Name];

    /// <summary>How far the player has come in all runs, if their achievements are kept on this machine.</summary>
    public AchievementRecord Record => AchievementRecords.Get(Identifier);

    /// <summary>What the game service calls the achievement, or "" if it does not know it.</summary>
    string Identifier => field ??= AchievementIdentifiers.GetAchievementId(id) ?? "";

    /// <summary>Remembers that the player has been told that the achievement is earned.</summary>
    public void SetAnnounced() => AchievementRecords.SetAnnounced(Identifier);

    public int GetProgressInt() => comparer.GetProgressInt();
    public bool IsComplete() => comparer.IsComplete();
    public int GetPercentage() => comparer.GetPercentage();
}

/// <summary>The goal of an achievement: a counter, and the value that it has to reach.</summary>
public sealed class AchievementProgressComparer
{
    public required AchievementProgress progress;
    public CompareType compareType = CompareType.GreaterEqual;

    /// <summary>The value of the counter that is 100 percent.</summary>
    [RequiredInContent, Range(1, int.MaxValue)] public int compareValue;

    public string ID => progress.id;

    public int GetProgressInt() => progress.GetValue();
    public bool IsComplete() => Comparisons.Compare(GetProgressInt(), compareValue, compareType);

    /// <summary>
    /// Returns the run's progress as a whole percentage, which exceeds 100 beyond the goal. A goal of 0 is never
    /// approached.
    /// </summary>
    public int GetPercentage() =>
        compareValue == 0 ? 0 : (int)MathF.Round((float)GetProgressInt() / compareValue * 100);
}
