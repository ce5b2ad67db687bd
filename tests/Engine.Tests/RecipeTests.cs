using System.Numerics;
using Xunit;

namespace Engine.Tests;

/// <summary>Tests parsing model recipes and the meshes that they build.</summary>
public class RecipeTests
{
    static readonly MoodTable moods =
        new("moods.txt", "paints\n white #FFFFFF\n teal #2F7F79\n brick #C8553D\nin winter\nin summer");

    [Theory]
    [InlineData("box tael 1 1 1", "there is no paint called 'tael': did you mean 'teal'?")]
    [InlineData("boxx teal 1 1 1", "there is no verb called 'boxx': did you mean 'box'?")]
    [InlineData("at 1 0 0", "'at' is a modifier and cannot begin a line")]
    [InlineData("box teal 1 1 1 scail 2", "'scail' is not expected here: did you mean 'scale'?")]
    [InlineData("box teal 1 1", "a number is missing; usage: box PAINT width height depth")]
    [InlineData("box teal 1 1 1 at 0,5 1 0", "'0,5' is not expected here; usage: at x y z")]
    [InlineData("box teal 1 -1 1", "-1 is not above 0; usage: box PAINT width height depth")]
    [InlineData("box teal 1 1 1 copy .5 0 0 3", "0.5 is not a whole number above 0; usage: copy count x y z")]
    [InlineData("box teal 1 1 1 copy 100000 1 0 0", "100000 is not 2000 or less; usage: copy count x y z")]
    [InlineData("box teal 1 1 1 copy 100 1 0 0 ring 20 mirror x", "this makes 4000 copies, and the limit is 2000")]
    [InlineData("box teal 1 1 1 at 1 0 0 at 0 1 0", "'at' is written twice")]
    [InlineData(
        "use hut glow",
        "'glow' is not a modifier of 'use', which takes: "
        + "at, turn, scale, copy, ring, mirror, on, afloat, pose, when, unless")]
    [InlineData("tube teal .1 0 0 0 0 0 0 when winter", "two consecutive points are the same")]
    [InlineData("ball skin .1 on haed", "there is no bone called 'haed': did you mean 'head'?")]
    [InlineData("ball skin .1 when wintre", "there is no mood called 'wintre': did you mean 'winter'?")]
    [InlineData("flags teal 3 .2 from 0 1 0", "'flags' needs: to x y z")]
    [InlineData("use hutt", "there is no model called 'hutt': did you mean 'hut'?")]
    [InlineData("use hut rof=teal", "there is no 'rof' to paint in 'hut': did you mean 'roof'?")]
    [InlineData("use hut roof=brik", "there is no paint called 'brik': did you mean 'brick'?")]
    [InlineData("use shed", "circular reference: shed > shed")]
    [InlineData("model hut", "there is another model called 'hut', in town.txt(1)")]
    [InlineData("cut teal \"M0 0Lx\"", "this is not valid SVG path data: M0 0Lx")]
    [InlineData("cut teal \"M0 0L9 9\"", "this path encloses no area: M0 0L9 9")]
    [InlineData("cut teal \"M0 0L1 1", "the closing quote is missing")]
    public void A_mistake_is_reported_with_its_line_when_recipes_are_loaded(string line, string message)
    {
        const string Valid =
            "model hut roof=brick\nbox roof 1 1 1\n\n# behind the hut\nmodel shed skin=white\nball skin 1";
        var error = Assert.Throws<ContentError>(() => Load($"{Valid}\n{line}"));
        Assert.Equal($"town.txt(7): {message}", error.Message);
    }

    [Fact]
    public void All_of_a_model_that_is_used_afloat_rides_the_swell_and_nothing_else_does()
    {
        var recipes = Load("""
            model boat
            box teal 1 1 1
            cut teal "M0 0L100 0L0 100Z" .1 sway
            model fleet
            use boat afloat
            model harbour
            use fleet
            box teal 1 1 1 at 9 0 0
            """);
        var vertices = recipes.Build("harbour", moods.CreateMood("summer")).Mesh.Vertices;
        Assert.All(vertices, static vertex =>
            Assert.Equal(vertex.Position.X < 5, ((Surface)vertex.Surface).HasFlag(Surface.Floats)));
    }

    [Theory]
    [InlineData("street", "summer", "teal")]
    [InlineData("street", "winter", "white")]
    [InlineData("roof", "winter", "brick")]
    [InlineData("roof tiles=teal,white", "winter", "teal white")]       // copies cycle through the paints
    public void Paint_slots_are_passed_down_to_every_used_model(string recipe, string season, string paints)
    {
        var recipes = Load("""
            model roof tiles=brick
            box tiles 1 1 1 copy 3 2 0 0
            model house tiles=white
            use roof
            model street
            use house tiles=teal when summer
            use house tiles=white when summer when winter
            use house unless summer
            """);
        var used = recipes.Build(recipe, moods.CreateMood(season)).Mesh.Vertices
            .Where(vertex => vertex.Surface == (float)Surface.Paint)
            .Select(vertex => moods.Paints[(int)vertex.PaintIndex]);
        Assert.Equal(paints, string.Join(' ', used.Distinct()));
    }

    [Theory]
    [InlineData("at 2 0 0", "2 0 0")]
    [InlineData("at 2 0 1", "2 0 -1")]          // z points towards the viewer in recipes, and away in the world
    [InlineData("at 2 0 0 mirror x", "2 0 0, -2 0 0")]
    [InlineData("at 2 0 1 mirror x z", "2 0 -1, -2 0 -1, 2 0 1, -2 0 1")]        // the legs of a table
    [InlineData("at 2 0 0 ring 4", "2 0 0, 0 0 2, -2 0 0, 0 0 -2")]
    [InlineData("at 2 0 0 ring 2 z copy 2 0 5 0", "2 0 0, 2 5 0, -2 0 0, -2 5 0")]
    [InlineData("scale 2 at 1 1 1 turn 90", "1 1 -1")]
    public void Placement_modifiers_position_and_repeat_a_solid(string modifiers, string positions)
    {
        var vertices = Build($"box teal .2 .2 .2 bevel 0 {modifiers}").Mesh.Vertices;
        var centres = vertices.Chunk(24).Select(CentreOf);
        Assert.Equal(positions, string.Join(", ", centres.Select(at => $"{Round(at.X)} {Round(at.Y)} {Round(at.Z)}")));

        static double Round(float value) => Math.Round(value) + 0.0;    // adding 0 turns -0 into 0
    }

    [Theory]
    [InlineData("box teal 1 1 1")]
    [InlineData("box teal 1 1 1 mirror x z turn 20 30 40")]
    [InlineData("cut teal \"M0 0H90V90H0ZM30 30V60H60V30Z\" .1")]
    [InlineData("ball teal .5 .3 .4")]
    [InlineData("lathe teal .5 0 .5 1 0 1.5")]
    [InlineData("lathe teal .5 0 .5 1 0 1.5 sides 6 mirror x")]
    [InlineData("tube teal .1 0 0 0 0 1 0 1 1 1")]
    [InlineData("fold teal 2 .05 -1 1 0 2 1 1 stripes 3")]
    [InlineData("shell teal 1 1 1 40 90 120")]
    public void Triangle_winding_agrees_with_the_vertex_normals(string part)
    {
        var mesh = Build(part).Mesh;
        Assert.NotEmpty(mesh.Indices);
        foreach (uint[] triangle in mesh.Indices.Chunk(3))
        {
            var a = mesh.Vertices[(int)triangle[0]];
            var b = mesh.Vertices[(int)triangle[1]];
            var c = mesh.Vertices[(int)triangle[2]];
            var outwards = Vector3.Cross(b.Position - a.Position, c.Position - a.Position);
            Assert.True(Vector3.Dot(outwards, a.Normal + b.Normal + c.Normal) > -1e-6f);
        }
    }

    [Theory]
    [InlineData("M20 20h20v20h-20Z", 0.96f)]                            // its vertices lie on the diagonal
    [InlineData("M30 55h5v5h-5Z M5 80h10v10h-10Z", 0.9875f)]
    [InlineData("M80 30h15v15h-15Z M80 55h5v5h-5Z", 0.975f)]
    [InlineData("M10 10h80v80h-80Z M40 40h20v20h-20Z", 0.4f)]           // an island
    [InlineData("M60 60h90v90h-90Z M20 20h20v20h-20Z", 1.77f)]          // a second polygon that overlaps the first
    public void Triangulation_covers_a_polygon_except_for_its_holes(string contours, float area)
    {
        var mesh = Build($"cut teal \"M0 0H100V100H0Z {contours}\"").Mesh;
        var frontTriangles = mesh.Indices.Select(i => mesh.Vertices[(int)i])
            .Where(vertex => vertex.Normal.Z < -0.9f)
            .Select(vertex => vertex.Position)
            .Chunk(3);
        Assert.Equal(area, frontTriangles.Sum(AreaOf), 0.0001f);

        static float AreaOf(Vector3[] triangle) =>
            Vector3.Cross(triangle[1] - triangle[0], triangle[2] - triangle[0]).Length() / 2;
    }

    [Fact]
    public void An_extruded_letter_is_not_mirrored()
    {
        // The foot of an L must point to the right for a viewer who looks along +z.
        var front = Build("cut teal \"M0 0H60V20H20V90H0Z\" .1").Mesh.Vertices
            .Where(vertex => vertex.Normal.Z < -0.9f)
            .Select(vertex => vertex.Position)
            .ToList();
        Assert.Equal(0.9f, front.Where(point => point.X < 0.3f).Max(point => point.Y), 0.001f);
        Assert.Equal(0.2f, front.Where(point => point.X > 0.3f).Max(point => point.Y), 0.001f);
    }

    [Theory]
    [InlineData("box teal 2 1 1 bevel 0 neat at 3 0 0")]
    [InlineData("cut teal \"M50 0H90V90H50Z\" scale 2")]
    [InlineData("ball teal .5 sides 16")]
    public void Texture_coordinates_cover_the_front_of_a_solid_upright(string part)
    {
        var mesh = Build(part).Mesh;
        var box = mesh.ComputeBounds();
        var front = mesh.Vertices.FindAll(vertex => vertex.Normal.Z < -0.1f);
        Assert.NotEmpty(front);
        foreach (var vertex in front)
        {
            var fraction = (vertex.Position - box.Min) / box.Size;
            Assert.Equal(0, Vector2.Distance(new(fraction.X, 1 - fraction.Y), vertex.Uv), 0.001f);
        }
    }

    [Fact]
    public void A_skinned_model_faces_its_own_positive_z()
    {
        var recipes = Load("model body\nball teal .1 at 0 .2 .3 on head\nball white .1 on handL");
        var vertices = recipes.BuildSkinned("body", moods.CreateMood("winter")).Mesh.Vertices;
        var nose = Centre("rig:Head");
        var leftHand = Centre("rig:LeftHand");
        Assert.Equal(0.3f, nose.Z, 0.01f);
        Assert.True(leftHand.X < -0.1f && leftHand.Y < nose.Y, $"the left hand is at {leftHand}");

        Vector3 Centre(string bone) => CentreOf(vertices.Where(vertex => vertex.Bone == Skeleton.IndexOf(bone)));
    }

    [Theory]
    [InlineData(2, -2, "teal")]         // to the right and near: x 200, y 200 in the recipe
    [InlineData(-2, -2, "white")]
    [InlineData(2, 2, "white")]
    public void The_ground_is_painted_where_the_camera_sees_it(float x, float z, string paint)
    {
        var recipes = Load("model place\npage white 10 10 at 0 0 0\nwash teal \"M100 100H300V300H100Z\"");
        var view = new Viewpoint(new(0, 4, -9), Rotations.LookAlong(new(0, -4, 9)), new(1.1f, 0.55f), new(400, 200));
        var painting = recipes.PaintGround("place", moods.CreateMood("summer"), view);
        using var page = painting.Rasterize(GroundProjection.FromView(view));

        var viewport = view.ToViewport(new(x, 0, z));
        var texel = page.GetPixel((int)(viewport.X * page.Width), (int)((1 - viewport.Y) * page.Height));
        Assert.Equal(paint, texel.Red > 200 ? "white" : "teal");
    }

    [Theory]
    [InlineData(3, 0.6f)]                       // without stretching, the text would have a third of its height
    [InlineData(16, 0.87f)]
    public void Ground_text_is_stretched_only_at_a_shallow_viewing_angle(float cameraHeight, float fraction)
    {
        var eye = new Vector3(0, cameraHeight, -9);
        var view = new Viewpoint(eye, Rotations.LookAlong(-eye), new(0.05f), new(400));
        var recipes = Load("model place\npage white 10 10\nwords teal \"H\" 0 0 42 middle verbatim");
        var painting = recipes.PaintGround("place", moods.CreateMood("summer"), view);
        using var page = painting.Rasterize(GroundProjection.FromView(view));

        int rows = page.Pixels.Chunk(page.Width).Count(row => row.Any(texel => texel.Red < 150));
        float upright = 0.3f / new Vector2(cameraHeight, 9).Length() / 0.1f * 400;     // pixels of a 30 cm capital
        Assert.Equal(fraction, rows / upright, 0.06f);
    }

    [Fact]
    public void A_recipe_gives_the_same_model_every_time_and_on_every_thread()
    {
        var recipes = Load("""
            model street
            box teal 1 1 1 copy 50 2 0 0
            flags teal,white 20 .2 from 0 3 0 to 50 3 0 sway
            """);
        var builds = Enumerable.Range(0, 8).AsParallel()
            .Select(_ => recipes.Build("street", moods.CreateMood("summer")).Mesh.Vertices)
            .ToList();
        Assert.All(builds, build => Assert.Equal(builds[0], build));
    }

    static Vector3 CentreOf(IEnumerable<Vertex> vertices) =>
        vertices.Aggregate(Bounds.Empty, (bounds, vertex) => bounds.Including(vertex.Position)).Centre;

    static Model Build(string part) => Load($"model thing\n{part}").Build("thing", moods.CreateMood("summer"));

    static ModelRecipes Load(string text)
    {
        var recipes = new ModelRecipes(moods, new ClipLibrary([]));
        recipes.Load([("town.txt", text)]);
        return recipes;
    }
}
