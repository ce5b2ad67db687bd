using System.Text.RegularExpressions;

namespace Framework;

/// <summary>
/// The localized templates from which a gameplay effect's description is assembled. Each turns an empty text into an
/// empty text, so that missing parts leave no blank lines.
/// </summary>
static partial class EffectGrammar
{
    /// <summary>Matches the full stop and the line break that an effect's own text may end with.</summary>
    [GeneratedRegex(@"(?:\.|<br>)+$")]
    static partial Regex End { get; }

    public static string Description(string text) => Fill("Grammar_Description", "$Description", text);
    public static string Pair(string text) => Fill("Grammar_Mechanisms_Effect_Pair", "$MechanismEffectPair", text);
    public static string Footer(string text) => Fill("Grammar_Footer", "$Footers", text);

    /// <summary>
    /// Returns what a mechanism says as a heading, and each of its effects as a sentence on a line below. Without any
    /// there is no heading either, unless it can stand alone.
    /// </summary>
    public static string MechanismWithEffects(string mechanism, IEnumerable<string> effects, bool canStandAlone = false)
    {
        string lines = string.Concat(
            from effect in effects
            select Fill("Grammar_Single_GP_Effect", "$Effect", End.Replace(effect, "")));
        bool hasHeading = canStandAlone || lines != "";
        return (hasHeading ? Fill("Grammar_Mechanism", "$Mechanism", mechanism) : "") + lines;
    }

    static string Fill(string key, string token, string text) =>
        text == "" ? "" : key.Localize(new StaticReplacementPair(token, text));
}
