namespace Framework;

/// <summary>Base class of a persistent object of which each run has one, created when it is first asked for.</summary>
public abstract class SaveableSingleton<T> : Saveable where T : SaveableSingleton<T>, new()
{
    /// <summary>The current run's object of this class, created if it is missing. Throws if no run is loaded.</summary>
    public static T Instance => GameSave.Instance?.GetOrAddSavable<T>() ?? throw new NoRunLoadedException(typeof(T));

    /// <summary>Whether a run is loaded and has an object of this class. Asking never creates one.</summary>
    public static bool HasInstance => GameSave.Instance is { } save && save.Contains<T>();
}
