using Engine;

namespace Framework;

/// <summary>A label that shows "v" and the game's version number.</summary>
public sealed class BuildVersion() : SmallText(Text.Plain($"v{GameDefinition.Current.Version}"));
