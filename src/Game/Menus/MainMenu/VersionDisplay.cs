using Engine;
using Framework;

namespace Game;

/// <summary>A label that shows the game's version number, for players who report a problem.</summary>
public sealed class VersionDisplay()
    : SmallText(Text.Key("Menu_Version").With("$Version", Text.Plain(GameDefinition.Current.Version)));
