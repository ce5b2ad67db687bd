namespace Game;

/// <summary>Where the program stands between its start and its end.</summary>
public static class GameInitializerManaged
{
    /// <summary>True once everything has been started.</summary>
    public static bool initialized { get; set; }
}
