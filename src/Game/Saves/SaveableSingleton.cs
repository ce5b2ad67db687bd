namespace Game;

/// <summary>A lasting object of a run: there is one in every save, made when first asked for.</summary>
public abstract class SaveableSingleton<T> : Saveable where T : SaveableSingleton<T>, new()
{
    public static T Instance => GameSave.Instance?.GetOrAddSavable<T>() ?? throw new NoRunLoadedException(typeof(T));

    /// <summary>For those who only look and must not create it.</summary>
    public static bool HasInstance => GameSave.Instance is { } save && save.Contains<T>();
}
