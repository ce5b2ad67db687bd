namespace Game;

/// <summary>
/// A change source that forwards only those notifications of another source which pass a filter. Serves one subscriber.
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
