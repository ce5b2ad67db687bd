namespace Game;

/// <summary>Which printing of the game this is, for players who write to us.</summary>
public sealed class VersionDisplay : SmallText
{
    public VersionDisplay() : base("Menu_Version") => Preprocessor = static key => key.Localize(new StaticReplacementPair("$Version", Program.Version));
}
