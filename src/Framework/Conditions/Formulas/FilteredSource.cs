namespace Framework;

/// <summary>
/// Wraps a source of change notifications and forwards only those that pass a filter. Serves one subscriber.
/// </summary>
sealed class FilteredSource(IUpdatable inner, Func<bool> filter) : IUpdatable
{
    Action? forward;

    public IUpdatable Inner => inner;

    public void Setup(Action changed)
    {
        forward = () =>
        {
            if (filter()) changed();
        };
        inner.Setup(forward);
    }

    public void Dispose(Action changed) => inner.Dispose(forward!);
}
