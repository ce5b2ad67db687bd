using System.Numerics;
using Engine;

namespace Benchmarks;

static class Spaces
{
    public static void Run()
    {
        Figure.MeasureOnce("the actions read, cold", 60, () => InputPlayer.Load("content/input/actions.json"));
        var dice = new Random(1);
        for (int i = 0; i < 500; i++)
        {
            Collider shape = (i % 3) switch { 0 => new BoxCollider(), 1 => new SphereCollider(), _ => new CapsuleCollider() };
            World.Add(new SceneObject { LocalPosition = Anywhere(20), LocalAngles = Anywhere(180), Components = [shape] });
        }
        World.Add(new SceneObject { Layer = 9, Components = [new MeshCollider { Mesh = Ground(100) }] });
        Figure.MeasurePerCall("a ray through 500 things", 8, () => CollisionWorld.Raycast(new(Anywhere(25), Vector3.UnitX), out _, layers: 1), bytes: 0);
        Figure.MeasurePerCall("a ray down to a ground of 20,000 triangles", 4, () => CollisionWorld.Raycast(new(Anywhere(15), -Vector3.UnitY), out _, layers: 1 << 9), bytes: 0);

        foreach (var collider in World.GetAll<Collider>().Take(10)) collider.IsTrigger = true;
        World.Add(new SceneObject { Components = [new Camera(), new CameraDirector()] });
        World.Add(new SceneObject { Components = [new CameraRig()] });
        Figure.MeasurePerCall("a frame with them, 10 triggers, a camera and 71 actions", 100, () => Frame.Step(0.02f), calls: 200, bytes: 0);
        World.Clear();

        Vector3 Anywhere(float reach) => new Vector3(dice.NextSingle() * 2 - 1, dice.NextSingle() * 2 - 1, dice.NextSingle() * 2 - 1) * reach;
    }

    /// <summary>Waves, 40 metres wide and 30 metres down.</summary>
    static MeshData Ground(uint squares)
    {
        var mesh = new MeshData();
        for (int z = 0; z <= squares; z++)
            for (int x = 0; x <= squares; x++)
                mesh.Vertices.Add(new(new(x * 40f / squares - 20, MathF.Sin(x) - 30, z * 40f / squares - 20), Vector3.UnitY));
        for (uint z = 0; z < squares; z++)
            for (uint x = 0, corner = z * (squares + 1); x < squares; x++, corner++)
                mesh.Indices.AddRange([corner, corner + squares + 1, corner + 1, corner + 1, corner + squares + 1, corner + squares + 2]);
        return mesh;
    }
}
