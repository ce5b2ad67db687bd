using Engine;

namespace Framework;

/// <summary>Says that a parameter takes the key of a text.</summary>
public sealed class TextKeyAttribute : NameAttribute
{
    public override string Subject => "text";
    public override IEnumerable<string> Defined => Language.LoadTexts(Language.OriginalID, static _ => { }).Keys;
    public override IEnumerable<string> Present => LocalizationManager.Keys;
}
