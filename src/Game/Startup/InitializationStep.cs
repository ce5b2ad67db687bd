using Engine;

namespace Game;

/// <summary>
/// One named piece of the start. A step made of others fails with them, and the log names every one of them, from the
/// inside out.
/// </summary>
public sealed class InitializationStep(string name, Func<Task> work)
{
    public InitializationStep(string name, Action work) : this(name, () => { work(); return Task.CompletedTask; }) { }

    /// <summary>The innermost step that failed.</summary>
    public static string? FailedStep { get; private set; }

    /// <summary>One after the other, up to the first that fails.</summary>
    public static InitializationStep Sequential(string name, params InitializationStep[] steps) => new(name, async () =>
    {
        foreach (var step in steps) await step.InitAsync();
    });

    /// <summary>All at once. All of them end, also when one fails.</summary>
    public static InitializationStep Parallel(string name, params InitializationStep[] steps) =>
        new(name, () => Task.WhenAll([.. steps.Select(static step => step.InitAsync())]));

    public async Task InitAsync()
    {
        try { await work(); }
        catch (Exception error)
        {
            FailedStep ??= name;
            Log.Error($"[{name}] {error}");
            throw;
        }
    }
}
