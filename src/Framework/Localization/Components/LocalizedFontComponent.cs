using Engine;

namespace Framework;

/// <summary>
/// A component that sets its label in the current language's choice of font. The text of a key is the font's name; with
/// a missing key or font the label keeps its own.
/// </summary>
[AttachesTo(typeof(Label))]
public sealed class LocalizedFontComponent : LocalizedComponent
{
    Font? ownFont;

    protected override void ApplyLocalizedProperty(string? address)
    {
        var label = (Label)Object;
        ownFont ??= label.Font;
        label.Font = (address is null ? null : TypefaceFont.Find(address)) ?? ownFont;
    }
}
