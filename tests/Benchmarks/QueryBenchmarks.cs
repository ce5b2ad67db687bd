/*
 * Fills the world step by step and measures queries against it: first rays among simple shapes,
 * then rays onto a triangle mesh, and last whole frames with triggers, cameras and input. The
 * figures build on each other, since the objects stay until the world is cleared at the end, and
 * the frame polls the actions that the first figure has read. Separate layer masks keep the two
 * kinds of rays apart.
 */
using System.Numerics;
using Engine;
using Game.Tests;

namespace Benchmarks;

/// <summary>Measures ray casts, trigger volumes and input polling.</summary>
static class QueryBenchmarks
{
    public static void Run()
    {
        Figure.MeasureOnce("the actions read, cold", 60, () => InputPlayer.Load("content/input/actions.json"));

        // The fixed seed gives the same positions and rays in every run, which keeps the figures
        // comparable.
        var random = new Random(1);
        for (int i = 0; i < 500; i++)
        {
            // The remainder spreads the shapes evenly: 167 boxes, 167 spheres and 166 capsules.
            Collider shape = (i % 3) switch
            {
                0 => new BoxCollider(),
                1 => new SphereCollider(),
                _ => new CapsuleCollider(),
            };
            World.Add(new SceneObject
            {
                LocalPosition = Anywhere(20), LocalAngles = Anywhere(180), Components = [shape],
            });
        }
        // Layer 9 matches the mask 1 << 9 below, while the mask 1 of the first rays leaves the
        // ground out. Its 100 * 100 squares of two triangles make the 20,000.
        World.Add(new SceneObject { Layer = 9, Components = [new MeshCollider { Mesh = Ground(100) }] });
        Figure.MeasurePerCall("a ray through 500 colliders", 8,
            () => CollisionWorld.Raycast(new(Anywhere(25), Vector3.UnitX), out _, layers: 1), bytes: 0);
        // The rays start within 15 of the origin on each axis, so above the ground and inside its
        // edges at 20.
        Figure.MeasurePerCall("a ray down to a ground of 20,000 triangles", 4,
            () => CollisionWorld.Raycast(new(Anywhere(15), -Vector3.UnitY), out _, layers: 1 << 9), bytes: 0);

        // Done only after the ray casts, which thus meet no triggers.
        foreach (var collider in World.GetAll<Collider>().Take(10)) collider.IsTrigger = true;
        World.Add(new SceneObject { Components = [new Camera(), new CameraDirector()] });
        World.Add(new SceneObject { Components = [new CameraRig()] });
        Figure.MeasurePerCall("a frame with them, 10 triggers, a camera and 71 actions", 100,
            () => Frame.Step(0.02f), calls: 200, bytes: 0);
        World.Clear();

        Vector3 Anywhere(float reach) => new Vector3(NextSigned(), NextSigned(), NextSigned()) * reach;
        float NextSigned() => random.NextSingle() * 2 - 1;
    }

    /// <summary>Builds a wavy grid mesh, 40 metres wide and 30 metres below the origin.</summary>
    static MeshData Ground(uint squares)
    {
        var mesh = new MeshData();
        for (int z = 0; z <= squares; z++)
            for (int x = 0; x <= squares; x++)
            {
                var position = new Vector3(x * 40f / squares - 20, MathF.Sin(x) - 30, z * 40f / squares - 20);
                mesh.Vertices.Add(new(position, Vector3.UnitY));
            }

        for (uint z = 0; z < squares; z++)
            for (uint x = 0; x < squares; x++)
            {
                // A row has one vertex more than it has squares. With 100 squares, x = 0 and z = 1
                // give near = 101 and far = 202.
                uint near = z * (squares + 1) + x;
                uint far = near + squares + 1;
                // Both triangles run from near to far to the next x, so that their winding faces
                // up, like the normals.
                mesh.Indices.AddRange([near, far, near + 1, near + 1, far, far + 1]);
            }
        return mesh;
    }
}
