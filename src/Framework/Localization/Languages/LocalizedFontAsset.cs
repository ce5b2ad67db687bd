using Engine;

namespace Framework;

/// <summary>
/// An asset with the fonts of one or more languages: where each font takes the characters from that it lacks, and which
/// fonts are prepared when the language is loaded. A font is named like its file in <c>engine/fonts</c>, or like its
/// family if it is installed on the system.
/// </summary>
public sealed class LocalizedFontAsset : Asset
{
    /// <summary>The fonts that apply first, and give way where this asset names the same font.</summary>
    [NoCycles] public LocalizedFontAsset? inheritsFrom;

    public FontOverrideConfiguration[] configurations = [];

    /// <summary>The fonts that measure every character of the language in advance.</summary>
    public string[] prewarms = [];

    /// <summary>
    /// Gives the fonts their fallbacks, and measures the characters of a language in advance for those that ask for it.
    /// The other fonts forget what they have measured. Safe to call on a worker thread.
    /// </summary>
    public static void Prepare(LocalizedFontAsset[] assets, string characters)
    {
        foreach (var asset in assets) asset.Initialize();
        foreach (string font in assets.SelectMany(static asset => asset.AllPrewarms)) TypefaceFont.Find(font);
        foreach (var font in TypefaceFont.Loaded)
        {
            bool isRelevant = Array.Exists(assets, asset => asset.Prewarms(font.Name));
            font.Prewarm(isRelevant ? characters : "");
        }
    }

    IEnumerable<string> AllPrewarms => prewarms.Concat(inheritsFrom?.AllPrewarms ?? []);

    /// <summary>Gives the fonts their fallbacks for this language.</summary>
    public void Initialize()
    {
        inheritsFrom?.Initialize();
        foreach (var configuration in configurations) configuration.Apply();
    }

    /// <summary>Returns whether a font measures the characters of this language in advance.</summary>
    public bool Prewarms(string font) => AllPrewarms.Contains(font);
}

/// <summary>The fonts from which a font takes the characters that it lacks, in the order of preference.</summary>
public sealed class FontOverrideConfiguration
{
    public required string targetAsset;
    public required string[] targetFallbackChain;

    /// <summary>Sets the font's fallbacks. A font that is not installed is passed over.</summary>
    public void Apply() => TypefaceFont.Find(targetAsset)?.Fallbacks = targetFallbackChain;
}
