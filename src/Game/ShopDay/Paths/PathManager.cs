namespace Game;

/// <summary>Chooses the paths on which a place's visitors arrive, browse and leave.</summary>
public sealed class PathManager;
