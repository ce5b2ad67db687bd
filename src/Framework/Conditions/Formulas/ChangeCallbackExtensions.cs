namespace Framework;

/// <summary>
/// Helpers for subscribing to events with the callbacks that tell a condition or computed value that its
/// inputs have changed.
/// </summary>
public static class ChangeCallbackExtensions
{
    /// <summary>
    /// Wraps a source of change notifications so that a filter runs at each one and decides whether to forward it. The
    /// filter may update the state of the condition or computed value that it belongs to.
    /// </summary>
    public static IUpdatable When(this IUpdatable source, Func<bool> filter) => new FilteredSource(source, filter);

    /// <summary>
    /// Lets a parameterless callback subscribe to an event with an argument: <c>OnSale += changed.IgnoreArgument</c>.
    /// </summary>
    public static void IgnoreArgument<T>(this Action changed, T _) => changed();
}
