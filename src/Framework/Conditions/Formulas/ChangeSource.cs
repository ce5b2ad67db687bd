namespace Framework;

/// <summary>
/// Adapts a C# event, given as its subscribe and unsubscribe operations, to <see cref="IUpdatable"/>.
/// </summary>
public sealed class ChangeSource(Action<Action> subscribe, Action<Action> unsubscribe) : IUpdatable
{
    /// <summary>
    /// A source of change notifications that fires in every frame's update, except while the game is starting.
    /// </summary>
    public static ChangeSource EveryUpdate => new(
        static changed => GameInitializerManaged.OnUpdate += changed,
        static changed => GameInitializerManaged.OnUpdate -= changed);

    /// <summary>
    /// A source of change notifications that fires in every frame's late update, once the game has started.
    /// </summary>
    public static ChangeSource EveryLateUpdate => new(
        static changed => GameInitializerManaged.OnLateUpdate += changed,
        static changed => GameInitializerManaged.OnLateUpdate -= changed);

    /// <summary>A source of change notifications that fires once, at the moment of subscription.</summary>
    public static ChangeSource AtSetup => new(static changed => changed(), static _ => { });

    void IUpdatable.Setup(Action changed) => subscribe(changed);
    void IUpdatable.Dispose(Action changed) => unsubscribe(changed);
}
