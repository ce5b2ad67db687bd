using Engine;

namespace Benchmarks;

/// <summary>Measures updating, toggling, creating and destroying many scene objects.</summary>
static class WorldBenchmarks
{
    class Busy : Component
    {
        int count;
        protected override void OnUpdate() => count++;
    }

    class Idle : Component;

    public static void Run()
    {
        Figure.MeasurePerCall("static state reset, as before each test", 1_000, StaticState.Reset, calls: 10);

        var world = World.Add(BuildWorld());
        Figure.MeasurePerCall("a frame with 20,000 objects, 1,000 of them updating", 100, Step, calls: 100, bytes: 0);
        Figure.MeasurePerCall("20,000 objects switched off and on", 20_000, () =>
        {
            world.Active = false;
            world.Active = true;
            Step();
        }, calls: 2);

        float sum = 0;
        for (int i = 0; i < 200; i++) Tween.Run(world, 1e6f, progress => sum += progress, Easing.InOutQuad);
        Figure.MeasurePerCall("the same frame with 200 tweens", 120, Step, calls: 100, bytes: 0);
        world.Destroy();

        Figure.MeasurePerCall("20,000 objects that come and go", 40_000, () =>
        {
            var temporary = World.Add(BuildWorld());
            Step();
            temporary.Destroy();
        }, calls: 2);
    }

    static void Step() => Frame.Step(0.001f);

    static SceneObject BuildWorld() => new()
    {
        Children = [.. Enumerable.Range(0, 200).Select(_ => new SceneObject
        {
            Children = [.. Enumerable.Range(0, 99).Select(i => new SceneObject
            {
                Components = [i < 5 ? new Busy() : new Idle(), new Idle()],
            })],
        })],
    };
}
