using System.Numerics;
using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>Tests the batching of scenery that is placed while the game runs.</summary>
public sealed class StaticBatcherTests : IDisposable
{
    readonly GameHost host = new();

    public void Dispose() => host.Dispose();

    [Fact]
    public void What_is_placed_in_one_frame_is_drawn_as_one_mesh_for_each_scene()
    {
        host.UntilIn(SceneLoader.MAIN_MENU_SCENE);
        SceneObject[] scenes = [World.Add(new SceneObject("street")), World.Add(new SceneObject("park"))];
        foreach (var scene in scenes)
        {
            foreach (int x in (int[])[1, 2, 3]) RuntimeStaticBatcher.AddBatchedObject(scene.Add(CreateBench(x)));
        }
        RuntimeStaticBatcher.AddBatchedObject(scenes[0].Children[0]);
        scenes[1].Children[0].Destroy();
        host.Play(0.1f);

        Assert.Equal([3, 2], scenes.Select(static scene => CountBenches(scene.Children.Single())));
        var moved = scenes[0].Find("Static Root")!.Children[0];
        Assert.Equal(new Vector3(1, 0, 0), moved.Position);
        Assert.False(moved.Get<MeshRenderer>()!.Enabled);
        foreach (var scene in scenes) scene.Destroy();

        static int CountBenches(SceneObject root) => root.Children.Count(static child => child.Name == "bench");
    }

    static SceneObject CreateBench(float x) => new("bench")
    {
        LocalPosition = new(x, 0, 0),
        Components =
        [
            new MeshRenderer
            {
                Mesh = new(new() { Vertices = { new Vertex() }, Indices = { 0, 0, 0 } }),
                Materials = [Material.Default],
            },
        ],
    };
}
