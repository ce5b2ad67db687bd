using System.Numerics;
using Game.Tests;
using Xunit;

namespace Engine.Tests;

/// <summary>Tests ray casts and trigger volumes.</summary>
public class CollisionTests : EngineTest
{
    readonly Random random = new(1);

    public static TheoryData<Collider> Shapes =>
    [
        new BoxCollider { Size = new(1, 2, 0.5f), Centre = new(0.2f, 0, 0) },
        new SphereCollider { Radius = 0.8f, Centre = new(0, 0.3f, 0) },
        new CapsuleCollider { Radius = 0.4f, Height = 2.5f, Direction = 0 },
        new CapsuleCollider { Radius = 0.5f, Height = 1.8f, Centre = new(0, 0.9f, 0) },
        new CapsuleCollider { Radius = 0.6f, Height = 0.5f, Direction = 2 },     // shorter than its ends: a sphere
    ];

    [Fact]
    public void An_upright_ray_misses_a_turned_box_through_the_corner_of_its_bounds()
    {
        World.Add(new SceneObject { LocalAngles = new(0, 45, 0), Components = [new BoxCollider()] });
        Assert.False(CollisionWorld.Raycast(new(new(0.6f, 2, 0.6f), -Vector3.UnitY), out _));
    }

    /// <summary>Compares each ray cast with ray marching: small steps until a point lies inside the shape.</summary>
    [Theory, MemberData(nameof(Shapes), DisableDiscoveryEnumeration = true)]
    public void A_ray_cast_hits_where_the_ray_enters_the_shape(Collider shape)
    {
        const float Step = 0.005f;
        var owner = World.Add(new SceneObject { Components = [shape] });
        int hits = 0;
        for (int i = 0; i < 100; i++)
        {
            owner.LocalPosition = RandomPoint();
            owner.LocalAngles = RandomPoint() * 180;
            owner.LocalScale = new(0.5f + random.NextSingle());
            var ray = RayTo(shape.Bounds.Centre + RandomPoint() * 0.5f);

            float walked = 0;
            while (walked < 10 && DistanceToShape(ray.PointAt(walked)) > 1e-5f) walked += Step;

            bool isHit = CollisionWorld.Raycast(ray, out var hit);
            if (!isHit && walked < 10) Assert.InRange(LengthInside(ray, walked), 0, 0.1f);
            if (!isHit) continue;

            hits++;
            if (walked < 10) Assert.InRange(walked - hit.Distance, -0.001f, Step + 0.001f);
            Assert.Equal(1, hit.Normal.Length(), 3);
            Assert.True(Vector3.Dot(hit.Normal, ray.Direction) <= 0.001f);
            var outside = hit.Point + hit.Normal * 0.1f;
            Assert.InRange(Vector3.Distance(shape.ClosestPoint(outside), hit.Point), 0, 0.01f);
        }
        Assert.InRange(hits, 30, 99);

        float DistanceToShape(Vector3 point) => Vector3.Distance(shape.ClosestPoint(point), point);

        float LengthInside(Ray ray, float at)
        {
            float inside = 0;
            while (DistanceToShape(ray.PointAt(at + inside)) < 1e-5f) inside += Step;
            return inside;
        }
    }

    [Fact]
    public void A_mesh_is_hit_where_a_box_of_its_shape_is()
    {
        var box = new BoxCollider { Size = new(1, 2, 3) };
        var mesh = new MeshCollider { Mesh = CreateBoxMesh(box.Size, divisions: 5) };
        World.Add(new SceneObject
        {
            LocalAngles = new(20, 30, 40), LocalScale = new(1, 0.5f, 2), Components = [box, mesh],
        });
        for (int i = 0; i < 300; i++)
        {
            var ray = RayTo(RandomPoint());
            Assert.Equal(box.Raycast(ray, 100, out var onBox), mesh.Raycast(ray, 100, out var onMesh));
            Assert.Equal(onBox.Distance, onMesh.Distance, 3);
            Assert.True(Vector3.Distance(onBox.Normal, onMesh.Normal) < 0.001f);
            Assert.Equal(
                Vector3.Distance(box.ClosestPoint(ray.Origin), ray.Origin),
                Vector3.Distance(mesh.ClosestPoint(ray.Origin), ray.Origin),
                0.001f);
        }
    }

    [Fact]
    public void Ray_casts_filter_by_layer_and_length_and_ignore_triggers()
    {
        AddBox("near", z: 2, layer: 6);
        AddBox("veil", z: 3, layer: 0).IsTrigger = true;
        AddBox("far", z: 5, layer: 0);
        var ahead = new Ray(default, Vector3.UnitZ);
        Assert.Equal("near", Cast(layers: 65));
        Assert.Equal("far", Cast(layers: 1));
        Assert.Equal("", Cast(layers: 1, length: 4.4f));
        Assert.Equal("far", Cast(from: 2));                             // begins within "near"
        var hits = new List<RayHit>();
        CollisionWorld.RaycastAll(ahead, hits);
        Assert.Equal(["near", "far"], hits.Select(hit => hit.Collider.Object.Name));
        Assert.Equal("veil", CollisionWorld.OverlapSphere(new(0, 0.55f, 3), radius: 0.1f)?.Object.Name);
        Assert.Null(CollisionWorld.OverlapSphere(new(0, 0.65f, 3), radius: 0.1f));

        string Cast(uint layers = CollisionWorld.AllLayers, float length = 100, float from = 0)
        {
            var ray = ahead with { Origin = new(0, 0, from) };
            return CollisionWorld.Raycast(ray, out var hit, length, layers) ? hit.Collider.Object.Name : "";
        }
    }

    [Fact]
    public void A_trigger_and_the_collider_in_it_both_get_enter_and_exit_events()
    {
        var pond = AddBox("pond", z: 0, layer: 0);
        pond.IsTrigger = true;
        pond.Object.Tag = "water";
        var duck = new CapsuleCollider { Height = 1, Radius = 0.2f };
        World.Add(new SceneObject("duck") { LocalPosition = new(3, 0, 0), Components = [duck] });
        pond.OnTriggerEntered += other => Record($"{other.Object.Name} in");
        pond.OnTriggerExited += other => Record($"{other.Object.Name} out");
        duck.OnTriggerEntered += other => Record($"in {other.Object.Tag}");

        AssertRecords("", () => Frame.Step(0.02f));
        AssertRecords("duck in, in water", () => MoveTo(0.65f));
        AssertRecords("", () => MoveTo(0));
        AssertRecords("duck out", () => MoveTo(0.75f));
        AssertRecords("duck in, in water", () => MoveTo(0));
        AssertRecords("duck out", () => duck.Enabled = false);
        AssertRecords("duck in, in water", () =>
        {
            duck.Enabled = true;
            Frame.Step(0.02f);
        });
        AssertRecords("duck out", duck.Object.Destroy);

        void MoveTo(float x)
        {
            duck.Object.LocalPosition = new(x, 0, 0);
            Frame.Step(0.02f);
        }
    }

    static BoxCollider AddBox(string name, float z, int layer)
    {
        var box = new BoxCollider();
        World.Add(new SceneObject(name) { Layer = layer, LocalPosition = new(0, 0, z), Components = [box] });
        return box;
    }

    Vector3 RandomPoint() =>
        new(random.NextSingle() * 2 - 1, random.NextSingle() * 2 - 1, random.NextSingle() * 2 - 1);

    Ray RayTo(Vector3 target)
    {
        var origin = Vector3.Normalize(RandomPoint()) * 6;
        return new(origin, Vector3.Normalize(target - origin));
    }

    /// <summary>Creates a box mesh with each face subdivided into a grid of quads.</summary>
    static MeshData CreateBoxMesh(Vector3 size, int divisions)
    {
        var mesh = new MeshData();
        Vector3[] normals =
            [Vector3.UnitX, -Vector3.UnitX, Vector3.UnitY, -Vector3.UnitY, Vector3.UnitZ, -Vector3.UnitZ];
        foreach (var outward in normals)
        {
            var across = new Vector3(outward.Y, outward.Z, outward.X) / divisions;
            var up = Vector3.Cross(outward, across);
            for (int i = 0; i < divisions * divisions; i++)
            {
                var offset = across * (i % divisions) + up * (i / divisions);
                var corner = (outward - (across + up) * divisions + offset * 2) / 2;
                uint first = (uint)mesh.Vertices.Count;
                foreach (var point in new[] { corner, corner + across, corner + across + up, corner + up })
                    mesh.Vertices.Add(new(point * size, outward));
                mesh.Indices.AddRange([first, first + 1, first + 2, first, first + 2, first + 3]);
            }
        }
        return mesh;
    }

    [Fact]
    public void A_capsule_is_fitted_around_the_meshes_below_its_object()
    {
        var mesh = new MeshData();
        mesh.Vertices.AddRange([new(new(-3, 0, -4), default), new(new(3, 2, 4), default)]);
        var capsule = new CapsuleCollider();
        var stall = World.Add(new SceneObject
        {
            LocalPosition = new(10, 20, 30),
            LocalScale = new(2),
            Components = [capsule],
        });
        capsule.FitToObject(stall);
        Assert.Equal(2, capsule.Height);

        var roof = new SceneObject
        {
            LocalPosition = Vector3.UnitY, Components = [new MeshRenderer { Mesh = new(mesh) }],
        };
        stall.Add(new SceneObject { Children = [roof] });
        capsule.FitToObject(stall);
        Assert.Equal((new Vector3(0, 2, 0), 2, 5), (capsule.Centre, capsule.Height, capsule.Radius));
    }
}
