using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>Tests when and where lamps throw shapes of light onto the view.</summary>
public class CookieLightTests : GameTest
{
    readonly Camera camera = new() { FieldOfView = 40 };
    readonly SceneObject lamp;
    readonly CookieSourceConfig config;

    public CookieLightTests()
    {
        World.Add(new SceneObject { Components = [camera, new MainCamera()] });
        config = new()
        {
            _elements = [new() { sprite = "light/glow", size = 0.2f }, new() { sprite = "light/glow", offset = 0.1f }],
        };
        lamp = World.Add(new SceneObject
        {
            LocalPosition = new(1, 0, 10),
            Components = [new CookieLightSource { config = config }],
        });
        ShaderManager.nightFactor = 1;
    }

    public override void Dispose()
    {
        World.Clear();
        base.Dispose();
        GC.SuppressFinalize(this);
    }

    [Fact]
    public void A_lamp_shines_at_night_from_its_place_in_the_view_and_towards_the_middle()
    {
        Play(0.1f);
        float[] places = [.. GetSprites().Select(sprite => camera.ToViewport(sprite.Object.Parent!.Position).X)];
        float lampPlace = camera.ToViewport(lamp.Position).X;

        Assert.Equal(lampPlace, places[0], 0.001f);
        Assert.InRange(places[1], lampPlace - 0.1f, lampPlace - 0.001f);
    }

    [Theory]
    [InlineData(0, 1, 10)]                      // by day
    [InlineData(1, 1, 51)]                      // too far away
    [InlineData(1, 1, -10)]                     // behind the camera
    [InlineData(1, 20, 10)]                     // further from the middle than the view is wide
    public void A_lamp_throws_nothing(float nightFactor, float x, float z)
    {
        ShaderManager.nightFactor = nightFactor;
        lamp.LocalPosition = new(x, 0, z);

        Play(0.1f);

        Assert.Empty(GetSprites());
    }

    [Fact]
    public void A_lamp_that_shines_at_any_distance_throws_nothing_from_behind_the_camera()
    {
        config.intensityOverDistance = null;
        lamp.LocalPosition = new(1, 0, 90);
        Play(0.1f);
        Assert.NotEmpty(GetSprites());

        lamp.LocalPosition = new(1, 0, -10);
        Play(0.1f);
        Assert.Empty(GetSprites());
    }

    [Fact]
    public void A_lamp_with_a_screen_shines_only_towards_the_camera()
    {
        config.intensityOverViewVector = new([0, 0], [1, 1]);
        Play(0.1f);
        Assert.Empty(GetSprites());

        lamp.LocalAngles = new(0, 180, 0);
        Play(0.1f);
        Assert.NotEmpty(GetSprites());
        Assert.Contains("10.0 m to the camera", CaptureLog(lamp.Get<CookieLightSource>()!.LogDistanceToCamera));
    }

    [Theory]
    [InlineData(1, 0)]
    [InlineData(-1, 1)]
    public void A_lamp_of_a_model_shines_where_it_faces(float facing, float viewVector)
    {
        CMSManager.BuildCMSTree([new CookieSourceConfig { name = "cookies_Lantern" }]);
        var model = new Model();
        model.Lamps.Add(new(
            default, Range: 0, Paint: 0, Facing: new(0, 0, facing), HaloSize: 0, DayIntensity: 0, Cookies: "Lantern"));
        var source = World.Add(CookieLightSource.Create(model).Single()).Get<CookieLightSource>()!;
        Assert.Equal(viewVector, source.GetViewVector(), 0.001f);
    }

    [Fact]
    public void A_lamp_fades_out_within_half_a_second_behind_a_wall_and_comes_back_faster()
    {
        Play(0.1f);
        var wall = World.Add(new SceneObject
        {
            Layer = CookieLightSource.CookieMaskLayer,
            LocalPosition = new(0, 0, 5),
            Components = [new BoxCollider { Size = new(4, 4, 0.1f) }],
        });
        Play(0.4f);
        Assert.NotEmpty(GetSprites());
        Play(0.15f);
        Assert.Empty(GetSprites());

        wall.Destroy();
        Play(0.1f);
        Assert.NotEmpty(GetSprites());
    }

    [Fact]
    public void A_lamp_that_is_gone_leaves_no_light_behind()
    {
        Play(0.1f);
        lamp.Destroy();
        Assert.Empty(World.GetAll<SpriteRenderer>());
    }

    static List<SpriteRenderer> GetSprites() => World.GetAll<SpriteRenderer>(activeOnly: true);
}
