namespace Game;

/// <summary>
/// A change source that forwards only those notifications of another source which pass a filter. Serves one subscriber.
/// </summary>
sealed class FilteredSource(IUpdatable inner, Func<bool> filter) : IUpdatable
{
    Action? subscriber;

    public IUpdatable Inner => inner;

    public void Setup(Action changed)
    {
        subscriber = changed;
        inner.Setup(Forward);
    }

    public void Dispose(Action changed) => inner.Dispose(Forward);

    void Forward()
    {
        if (filter()) subscriber!();
    }
}
