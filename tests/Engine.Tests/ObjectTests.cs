using System.Collections;
using Xunit;
using Xunit.v3;

[assembly: Parallelization(Mode = Xunit.Sdk.ParallelMode.None)]     // the engine has one world

namespace Engine.Tests;

public class ObjectTests
{
    static readonly List<string> log = [];

    class Talker(string name) : Component
    {
        protected override void OnCreated() => log.Add($"{name} created");
        protected override void OnEnabled() => log.Add($"{name} enabled");
        protected override void OnStarted() => log.Add($"{name} started");
        protected override void OnUpdate() => log.Add($"{name} updated");
        protected override void OnDisabled() => log.Add($"{name} disabled");
        protected override void OnDestroyed() => log.Add($"{name} destroyed");
    }

    class Walker : Component
    {
        public IEnumerator Walk()
        {
            try
            {
                log.Add("first step");
                yield return Rest();
                log.Add("rested");
                while (true) yield return null;
            }
            finally { log.Add("home"); }
        }

        IEnumerator Rest() { yield return new Seconds(0.05f); }
    }

    [Fact]
    public void A_tree_comes_to_life_whole_and_goes_whole()
    {
        SceneObject child;
        var root = new SceneObject("root")
        {
            Components = [new Talker("a")],
            Children = [child = new SceneObject("child") { Active = false, Components = [new Talker("b")] }],
        };
        Says("a created, b created, a enabled", () => World.Add(root));
        Says("a started, a updated", () => Frame.Step(0.02f));
        Says("b enabled", () => child.Active = true);
        Says("b started, a updated, b updated", () => Frame.Step(0.02f));
        Says("a disabled, b disabled, b destroyed, a destroyed", root.Destroy);
        Assert.Null(child.Alive);
    }

    [Fact]
    public void A_routine_ends_with_its_component_and_releases_who_waits()
    {
        var walker = new Walker();
        World.Add(new SceneObject { Components = [walker] });
        Routine? way = null;
        Says("first step", () => way = walker.Run(walker.Walk()));
        Says("rested", () => { for (int i = 0; i < 5; i++) Frame.Step(0.02f); });
        var waiting = Wait(way!);
        Says("home", () => walker.Enabled = false);
        Assert.True(waiting.IsCompleted);

        static async Task Wait(Routine routine) => await routine;
    }

    static void Says(string expected, Action action)
    {
        log.Clear();
        action();
        Assert.Equal(expected, string.Join(", ", log));
    }
}
