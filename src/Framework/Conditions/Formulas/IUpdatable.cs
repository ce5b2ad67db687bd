namespace Framework;

/// <summary>A piece of game state that notifies its subscribers whenever it may have changed.</summary>
public interface IUpdatable
{
    /// <summary>Subscribes a callback that is called whenever this piece of game state may have changed.</summary>
    void Setup(Action changed);

    /// <summary>
    /// Unsubscribes a callback from change notifications. Pass the same delegate object that was subscribed, not an
    /// equal one: <see cref="ChangeCallbackExtensions.IgnoreArgument"/> compares callbacks by reference.
    /// </summary>
    void Dispose(Action changed);
}
