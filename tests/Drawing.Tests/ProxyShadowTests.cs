using System.Numerics;
using System.Runtime.CompilerServices;
using Xunit;

namespace Engine.Tests;

/// <summary>Tests the soft shadows of proxy shapes, and the blob shadows that replace them on older drivers.</summary>
public class ProxyShadowTests : DrawingTest
{
    const string NeedsCompute = "soft shadows need OpenGL 4.3";

    public ProxyShadowTests()
    {
        Spawn(WallRenderer(), scale: 4);
        Spawn(new ShadowLight());
        ShaderValues.Global.Set("_SunDirection", new Vector3(-1, 0, -1));
    }

    [Theory]
    [InlineData("sphere")]
    [InlineData("capsule")]
    [InlineData("box")]
    [InlineData("cheap box")]
    public void A_shape_darkens_the_wall_on_the_side_away_from_the_sun(string kind)
    {
        Assert.SkipUnless(Gpu.HasCompute, NeedsCompute);
        float left = ColourAt(-0.9f, 0).R, right = ColourAt(0.5f, 0).R;

        Spawn(CreateShape(kind), new(0, 0, -0.5f));

        Assert.True(ColourAt(0.5f, 0).R < right - 0.15f);
        Assert.Equal(left, ColourAt(-0.9f, 0).R, 0.03f);
    }

    [Theory]
    [InlineData("sphere")]
    [InlineData("box")]
    public void A_surface_that_faces_away_from_a_shape_gets_no_shadow(string kind)
    {
        ShaderValues.Global.Set("_SunDirection", new Vector3(1, 0, 1));
        ShaderValues.Global.Set("_ShadowColorTop", Colour.White);
        ShaderValues.Global.Set("_ShadowColorBottom", Colour.White);
        float unshadowed = ColourAt(-0.3f, 0).R;

        Spawn(CreateShape(kind), new(0.3f, 0, 0.6f));

        Assert.Equal(unshadowed, ColourAt(-0.3f, 0).R, 0.01f);
    }

    [Fact]
    public void A_lamp_casts_shadows_away_from_itself_while_it_shines()
    {
        Assert.SkipUnless(Gpu.HasCompute, NeedsCompute);
        ShaderValues.Global.Set("_SunDirection", new Vector3(0, 0, -1));
        Spawn(CreateShape("sphere"), new(0, 0, -0.6f));
        float withoutLamp = ColourAt(0, 0.8f).R;

        Spawn(new ShadowLight(new Lamp { Range = 9 }), new(0, -1, -1.4f));
        Assert.Equal(withoutLamp, ColourAt(0, 0.8f).R, 0.01f);

        ShaderValues.Global.Set("_NightFactor", 1);
        Assert.True(ColourAt(0, 0.8f).R < withoutLamp - 0.1f);
    }

    [Theory]
    [InlineData(2)]
    [InlineData(4)]
    [InlineData(0)]
    public void A_thing_has_a_shadow_on_the_ground_at_any_quality_and_with_any_driver(int downscale)
    {
        Screen.Quality = RenderQuality.High with { ProxyShadowDownscale = downscale };
        Camera.Object.LocalPosition = new(0, 5, 0);
        Camera.Object.LocalAngles = new(90, 0, 0);
        ShaderValues.Global.Set("_SunDirection", Vector3.UnitY);
        Spawn(WallRenderer(), scale: 4).LocalAngles = new(90, 0, 0);
        float lit = ColourAt(0, 0).R;

        var model = new Model();
        model.BlobShadows.Add(new(default, Vector2.One, Yaw: 0, Height: 0.5f));
        World.Add(new SceneObject { Components = [.. model.CreateShadows()] });

        Assert.True(ColourAt(0.75f, 0).R < lit - 0.05f);
        Assert.Equal(lit, ColourAt(1.8f, 0).R, 0.03f);
    }

    [Fact]
    public void The_1025th_shape_is_ignored()
    {
        Assert.SkipUnless(Gpu.HasCompute, NeedsCompute);
        float lit = ColourAt(1, 0).R;
        SceneObject[] specks =
        [
            .. Enumerable.Range(0, 1024).Select(static _ =>
                Spawn(new ProxyShadowSphere { Radius = 0.1f, MaxDistance = 0.2f }, new(-1.5f, 0, -0.2f))),
        ];
        Spawn(CreateShape("sphere"), new(0.6f, 0, -0.5f));
        Assert.Equal(lit, ColourAt(1, 0).R, 0.03f);

        specks[0].Destroy();

        Assert.True(ColourAt(1, 0).R < lit - 0.15f);
    }

    [Fact]
    public void Shapes_without_a_size_or_for_another_quality_cast_nothing()
    {
        var lit = ColourAt(0.5f, 0);
        var above = new Vector3(0, 0, -0.5f);
        Spawn(new ProxyShadowSphere { Radius = 0, ActiveInQuality = ProxyShadowQualityFlag.Always }, above);
        Spawn(new ProxyShadowCapsule { ActiveInQuality = ProxyShadowQualityFlag.Always }, above, scale: 0);
        Spawn(new ProxyShadowBox { ActiveInQuality = ProxyShadowQualityFlag.LowQualityOnly }, above);

        Assert.Equal(lit.R, ColourAt(0.5f, 0).R, 0.01f);
    }

    [Theory]
    [InlineData("sphere", false)]
    [InlineData("capsule", true)]
    [InlineData("box", true)]
    public void A_static_shape_other_than_a_sphere_casts_from_its_old_place_until_it_is_enabled_again(
        string kind, bool staysBehind)
    {
        Assert.SkipUnless(Gpu.HasCompute, NeedsCompute);
        float lit = ColourAt(0.5f, 0).R;
        var shape = CreateShape(kind);
        shape.IsStatic = true;
        var caster = Spawn(shape, new(0, 0, -0.5f));
        Frame.Step(0.02f);

        caster.LocalPosition = new(-9, 0, -0.5f);
        Assert.Equal(staysBehind, ColourAt(0.5f, 0).R < lit - 0.1f);

        caster.Active = false;
        caster.Active = true;
        Assert.Equal(lit, ColourAt(0.5f, 0).R, 0.01f);
    }

    [Theory]
    [InlineData(false, 2)]
    [InlineData(true, 1)]
    public void Buffers_can_keep_their_size_when_the_view_gets_smaller(bool keepsSize, int expected)
    {
        Assert.SkipUnless(Gpu.HasCompute, NeedsCompute);
        ProxyShadowRendererFeature.OnlyIncreaseResizableBuffers = keepsSize;
        ProxyShadowRendererFeature.DebugMessages = true;
        int created = 0;
        Log.OnLine += (_, line) => created += line.Contains("Created light index buffer") ? 1 : 0;

        Spawn(CreateShape("sphere"), new(0, 0, -0.5f));
        Camera.Target = new(256, 256);
        Frame.Step(0.02f);
        Camera.Target = new(64, 64);

        Assert.True(ColourAt(0.5f, 0).R < ColourAt(-0.9f, 0).R - 0.15f);
        Assert.Equal(expected, created);
    }

    [Theory]
    [InlineData(60)]
    [InlineData(5)]
    public void A_camera_that_is_gone_is_forgotten_after_some_frames(int maxIdleFrames)
    {
        ProxyShadowRendererFeature.MaxIdleFrames = maxIdleFrames;
        var camera = RenderWithAnotherCamera();
        for (int i = 0; i < maxIdleFrames + 2; i++) Frame.Step(0.02f);
        GC.Collect();

        Assert.False(camera.IsAlive);
    }

    // A method of its own, because the variables of a running one keep their objects alive.
    [MethodImpl(MethodImplOptions.NoInlining)]
    static WeakReference RenderWithAnotherCamera()
    {
        var camera = Spawn(new Camera { Target = new(16, 16) });
        Frame.Step(0.02f);
        camera.Destroy();
        return new(camera);
    }

    static ProxyShadowBase CreateShape(string kind) => kind switch
    {
        "sphere" => new ProxyShadowSphere { Radius = 0.4f },
        "capsule" => new ProxyShadowCapsule { Radius = 0.4f, Height = 1.5f },
        _ => new ProxyShadowBox { Size = new(0.8f), IsCheap = kind == "cheap box" },
    };
}
