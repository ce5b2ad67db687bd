namespace Framework;

/// <summary>
/// The localized templates from which a gameplay effect's description is assembled. Each turns an empty text into an
/// empty text, so that missing parts leave no blank lines.
/// </summary>
static class EffectGrammar
{
    public static string Description(string text) => Fill("Grammar_Description", "$Description", text);
    public static string Pair(string text) => Fill("Grammar_Mechanisms_Effect_Pair", "$MechanismEffectPair", text);
    public static string Footer(string text) => Fill("Grammar_Footer", "$Footers", text);

    /// <summary>
    /// Returns what a mechanism says as a heading, and each of its effects on a line below. Without a line there is no
    /// heading either, unless it can stand alone.
    /// </summary>
    public static string MechanismWithEffects(string mechanism, IEnumerable<string> effects, bool canStandAlone = false)
    {
        string lines = string.Concat(
            from effect in effects
            where effect.Replace("<br>", "") != ""
            select Fill("Grammar_Single_GP_Effect", "$Effect", effect));
        bool hasHeading = canStandAlone || lines != "";
        return (hasHeading ? Fill("Grammar_Mechanism", "$Mechanism", mechanism) : "") + lines;
    }

    static string Fill(string key, string token, string text) =>
        text == "" ? "" : key.Localize(new StaticReplacementPair(token, text));
}
