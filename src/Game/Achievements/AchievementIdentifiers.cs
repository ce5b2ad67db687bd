using Engine;
using Framework;

namespace Game;

/// <summary>An asset that lists what the player's game service calls each achievement.</summary>
public sealed class AchievementIdentifiers : Asset
{
    const string AssetName = "achievementIdentifiers", NotImplemented = "NotImplemented";

    /// <summary>
    /// The identifiers, by the achievement's key in capitals. A key whose identifier is "NotImplemented" is reserved.
    /// </summary>
    public Dictionary<string, string> identifiers = [];

    /// <summary>
    /// Returns what the game service calls an achievement, or null if it does not know it. The case of the key does not
    /// matter, nor do blanks around it.
    /// </summary>
    public static string? GetAchievementId(string key)
    {
        var identifiers = CMSManager.Get<AchievementIdentifiers>(AssetName).identifiers;
        string? identifier = identifiers.GetValueOrDefault(key.Trim().ToUpperInvariant());
        return identifier is NotImplemented ? null : identifier;
    }
}
