using Engine;

namespace Framework;

/// <summary>
/// A named step in the tree of start-up steps. A failing step fails every step that contains it, and each of them logs
/// the error.
/// </summary>
public sealed class InitializationStep(string name, Func<Task> work)
{
    public InitializationStep(string name, Action work) : this(name, () => RunSynchronously(work)) { }

    /// <summary>The name of the innermost start-up step that failed, or null if none did.</summary>
    public static string? FailedStep { get; private set; }

    /// <summary>
    /// Creates a start-up step that runs other start-up steps in order and stops at the first failure.
    /// </summary>
    public static InitializationStep Sequential(string name, params InitializationStep[] steps) => new(name, async () =>
    {
        foreach (var step in steps) await step.InitAsync();
    });

    /// <summary>
    /// Creates a start-up step that starts other start-up steps together and waits for all, even if one fails. If there
    /// are mistakes in the content of several, it fails with all of them.
    /// </summary>
    public static InitializationStep Parallel(string name, params InitializationStep[] steps) =>
        new(name, () => ContentError.WhenAll([.. steps.Select(static step => step.InitAsync())]));

    public async Task InitAsync()
    {
        try
        {
            await work();
        }
        catch (Exception error)
        {
            FailedStep ??= name;
            Log.Error($"[{name}] {error}");
            throw;
        }
    }

    static Task RunSynchronously(Action work)
    {
        work();
        return Task.CompletedTask;
    }
}
