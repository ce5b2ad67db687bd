using Engine;
using Framework;

namespace Game;

/// <summary>Dialogue functions about texts and named conditions.</summary>
public static class TextCommands
{
    /// <summary>Returns the text of a key in the player's language.</summary>
    [DialogueFunction]
    public static string Localize([TextKey] string topic) => topic.Localize();

    /// <summary>
    /// Returns the text of a key in the player's language. If there is none, drops the last part of the key after "_",
    /// and tries again.
    /// </summary>
    [DialogueFunction]
    public static string LocalizeFromTags(string tags) => BarkPoolRequestUtil.LocalizeFromTags(tags);

    /// <summary>Returns what the glossary says about a topic, in the player's language.</summary>
    [DialogueFunction]
    public static string Ref(string topic) => $"Ref_{topic}".Localize();

    /// <summary>Returns whether a named condition holds today. A name that content lacks is false.</summary>
    [DialogueFunction]
    public static bool IsConditionTrue([NameOf<ScriptableConditionContainer>(IgnoresCase = true)] string name) =>
        CMSManager.TryFindIgnoringCase<ScriptableConditionContainer>(name, out var condition)
        && condition.EvaluateNonNegated(Date.Today);
}
