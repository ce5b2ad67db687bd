namespace Game;

/// <summary>Helpers for subscribing the change callbacks of conditions and dynamic values to events.</summary>
public static class ChangeCallbackExtensions
{
    /// <summary>
    /// Wraps a change source so that a filter runs at each notification and decides whether to forward it. The filter
    /// may update the state of the condition or value that it belongs to.
    /// </summary>
    public static IUpdatable When(this IUpdatable source, Func<bool> filter) => new FilteredSource(source, filter);

    /// <summary>
    /// Lets a parameterless callback subscribe to an event with an argument: <c>OnSale += changed.IgnoreArgument</c>.
    /// </summary>
    public static void IgnoreArgument<T>(this Action changed, T _) => changed();
}
