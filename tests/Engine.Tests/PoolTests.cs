using Xunit;

namespace Engine.Tests;

/// <summary>Tests the reuse of released objects.</summary>
public class PoolTests : EngineTest
{
    sealed class Note : IPoolable
    {
        public string Text { get; set; } = "";
        public int Uses { get; private set; }

        void IPoolable.OnGet() => Uses++;
        void IPoolable.OnPreRelease() => Text = "";
    }

    sealed class Stamp : IPoolable;

    [Fact]
    public void Released_objects_are_handed_out_again_oldest_first_and_only_as_their_class()
    {
        var (first, second) = (IPoolable.Get<Note>(), IPoolable.Get<Note>());
        first.Text = "buy ink";
        IPoolable.Release(first);
        IPoolable.Release(second);
        IPoolable.Get<Stamp>();

        Assert.Same(first, IPoolable.Get<Note>());
        Assert.Equal(("", 2), (first.Text, first.Uses));
        Assert.Same(second, IPoolable.Get<Note>());
        Assert.Equal(1, IPoolable.Get<Note>().Uses);
    }
}
