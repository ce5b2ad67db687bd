namespace Framework;

/// <summary>
/// The localized templates from which a gameplay effect's description is assembled. Each turns an empty text into an
/// empty text, so that missing parts leave no blank lines.
/// </summary>
static class EffectGrammar
{
    public static string Description(string text) => Fill("Grammar_Description", "$Description", text);
    public static string Pair(string text) => Fill("Grammar_Mechanisms_Effect_Pair", "$MechanismEffectPair", text);
    public static string Mechanism(string text) => Fill("Grammar_Mechanism", "$Mechanism", text);
    public static string SingleEffect(string text) => Fill("Grammar_Single_GP_Effect", "$Effect", text);
    public static string Footer(string text) => Fill("Grammar_Footer", "$Footers", text);

    static string Fill(string key, string token, string text) =>
        text == "" ? "" : key.Localize(new StaticReplacementPair(token, text));
}
