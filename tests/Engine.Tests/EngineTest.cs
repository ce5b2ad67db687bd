using System.Runtime.CompilerServices;
using Xunit;

namespace Engine.Tests;

/// <summary>Leaves every test an engine that has just been started, and an ear for the order in which things happen.</summary>
public abstract class EngineTest : IDisposable
{
    static readonly List<string> said = [];

    public virtual void Dispose()
    {
        World.Clear();
        StaticState.Reset();
        StaticState.ResetCarriedOver();
        GC.SuppressFinalize(this);
    }

    protected static void Record(string what) => said.Add(what);

    protected static void AssertRecords(string expected, Action action)
    {
        said.Clear();
        action();
        Assert.Equal(expected, string.Join(", ", said));
    }

    // Before any test touches the world: what counts as the first state must be the first state.
    [ModuleInitializer]
    internal static void Begin()
    {
        StaticState.RecordInitialValues(typeof(World).Assembly);
        StaticState.RecordInitialValues(typeof(EngineTest).Assembly);
    }
}
