using System.Runtime.CompilerServices;
using Xunit;
using Xunit.v3;

[assembly: Parallelization(Mode = Xunit.Sdk.ParallelMode.None)]     // the engine has one world

namespace Engine.Tests;

/// <summary>Base class of engine tests: resets the engine after each test, and records the order of events.</summary>
public abstract class EngineTest : IDisposable
{
    static readonly List<string> recorded = [];

    public virtual void Dispose()
    {
        World.Clear();
        StaticState.Reset();
        StaticState.ResetCarriedOver();
        GC.SuppressFinalize(this);
    }

    protected static void Record(string what) => recorded.Add(what);

    /// <summary>Asserts that an action records exactly the given comma-separated events, in order.</summary>
    protected static void AssertRecords(string expected, Action action)
    {
        recorded.Clear();
        action();
        Assert.Equal(expected, string.Join(", ", recorded));
    }

    // Runs before any test, so that the recorded values really are the initial ones.
    [ModuleInitializer]
    internal static void RecordInitialState()
    {
        StaticState.RecordInitialValues(typeof(World).Assembly);
        StaticState.RecordInitialValues(typeof(EngineTest).Assembly);
    }
}
