using System.Collections;
using Xunit;

namespace Engine.Tests;

/// <summary>Tests resetting static fields for a restart.</summary>
public class StaticStateTests : EngineTest
{
    static class Shop
    {
        public static event Action? OnSold;
        public static int Money { get; set; } = 50;
        public static readonly List<string> Visitors = [];
        public static readonly string[] Genres = ["Crime"];
        public static readonly IterationCounter Shelf = new();

        [field: OutlivesRestart("the player's choice")]
        public static string Language { get; set; } = "en";

        [field: CarriedOver("the player keeps using the same device")]
        public static string Device { get; set; } = "mouse";

        public static string Describe() =>
            $"{Money} {Visitors.Count} {Genres.Length} {Language} {Device} {OnSold?.GetInvocationList().Length}";
    }

    [Fact]
    public void A_reset_restores_static_fields_except_those_marked_to_survive()
    {
        Frame.Step(1);
        Shop.OnSold += () => { };
        Shop.Money += 10;
        Shop.Visitors.Add("Anna");
        Shop.Language = "de";
        Shop.Device = "pad";

        StaticState.Reset();
        Assert.Equal("50 0 1 de pad ", Shop.Describe());
        Assert.Equal(0, Clock.Frame);

        StaticState.ResetCarriedOver();
        Assert.Equal("50 0 1 de mouse ", Shop.Describe());
    }

    [Fact]
    public void What_is_left_in_the_world_gets_no_more_updates_after_a_reset()
    {
        var counter = new UpdateCounter();
        World.Add(new SceneObject { Components = [counter] });
        Frame.Step(1);
        Assert.Equal(1, counter.Updates);

        StaticState.Reset();
        Frame.Step(1);
        Assert.Equal(1, counter.Updates);
    }

    [Fact]
    public void Recording_the_initial_values_ends_every_iteration_that_it_begins() =>
        Assert.Equal(0, Shop.Shelf.OpenIterations);

    sealed class UpdateCounter : Component
    {
        public int Updates { get; private set; }

        protected override void OnUpdate() => Updates++;
    }

    /// <summary>An empty list that counts the iterations which have begun and not ended.</summary>
    sealed class IterationCounter : IEnumerable
    {
        public int OpenIterations { get; private set; }

        public void Clear() { }

        public IEnumerator GetEnumerator()
        {
            OpenIterations++;
            return new Iteration(this);
        }

        sealed class Iteration(IterationCounter counter) : IEnumerator, IDisposable
        {
            public object Current => throw new InvalidOperationException();

            public bool MoveNext() => false;
            public void Reset() { }
            public void Dispose() => counter.OpenIterations--;
        }
    }
}
