namespace Framework;

/// <summary>
/// Adapts a source of change notifications that takes a single callback to <see cref="IUpdatable"/>, for any number of
/// subscribers. It is set up with the first of them and disposed with the last.
/// </summary>
sealed class SharedSource(Action<Action> setup, Action dispose) : IUpdatable
{
    Action? subscribers;

    void IUpdatable.Setup(Action changed)
    {
        bool isFirst = subscribers is null;
        subscribers += changed;
        if (isFirst) setup(() => subscribers?.Invoke());
    }

    void IUpdatable.Dispose(Action changed)
    {
        subscribers -= changed;
        if (subscribers is null) dispose();
    }
}
