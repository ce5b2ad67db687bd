using System.Text.RegularExpressions;

namespace Framework;

/// <summary>
/// The localized templates from which a gameplay effect's description is assembled. Each turns an empty text into an
/// empty text, so that missing parts leave no blank lines.
/// </summary>
static partial class EffectGrammar
{
    /// <summary>Matches the full stop of the template after a line that has punctuation of its own.</summary>
    [GeneratedRegex(@"(?<=[.,:;!?…][”“]?(?:</\w+>)*)\.$")]
    static partial Regex SpareFullStop { get; }

    public static string Description(string text) => Fill("Grammar_Description", "$Description", text);
    public static string Pair(string text) => Fill("Grammar_Mechanisms_Effect_Pair", "$MechanismEffectPair", text);
    public static string Footer(string text) => Fill("Grammar_Footer", "$Footers", text);

    /// <summary>
    /// Returns what a mechanism says as a heading, and below it the lines of its effects, each of which ends with a full
    /// stop. Without any there is no heading either, unless it can stand alone.
    /// </summary>
    public static string MechanismWithEffects(string mechanism, IEnumerable<string> effects, bool canStandAlone = false)
    {
        string lines = string.Concat(
            from effect in effects
            from line in effect.Split("<br>", StringSplitOptions.TrimEntries)
            select SpareFullStop.Replace(Fill("Grammar_Single_GP_Effect", "$Effect", line), ""));
        bool hasHeading = canStandAlone || lines != "";
        return (hasHeading ? Fill("Grammar_Mechanism", "$Mechanism", mechanism) : "") + lines;
    }

    static string Fill(string key, string token, string text) =>
        text == "" ? "" : key.Localize(new StaticReplacementPair(token, text));
}
