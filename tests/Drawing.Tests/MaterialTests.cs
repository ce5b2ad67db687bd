/*
 * Draws small walls and reads their colours back to check where shader values come from, how
 * tints, outlines and dissolving look, and what shader errors say. Most tests spawn a renderer,
 * change a value and call ColourName, which renders a new frame and turns the pixel into a word.
 * Values set globally last until the base class resets the static state.
 */
using System.Numerics;
using SkiaSharp;
using Xunit;

namespace Engine.Tests;

/// <summary>Tests materials, shader values and shader errors.</summary>
public class MaterialTests : DrawingTest
{
    [Fact]
    public void Renderer_values_override_material_values_which_override_global_values()
    {
        var material = new Material();
        var wall = new MeshRenderer { Mesh = new(Wall()), Materials = [material] };
        Spawn(wall);

        ShaderValues.Global.Set("_BaseColor", new Colour(1, 0, 0));
        Assert.Equal("red", ColourName());

        material.Values.Set("_BaseColor", new Colour(0, 1, 0));
        Assert.Equal("green", ColourName());

        // The extra value rides along to show that a name like this does not disturb the others.
        wall.Values = new() { { "_BaseColor", new Colour(0, 0, 1) }, { "_NobodyKnowsThis", 1 } };
        Assert.Equal("blue", ColourName());

        wall.Values.Remove("_BaseColor");
        Assert.Equal("green", ColourName());

        // With the renderer's value already gone, these two removals leave no level that sets the
        // colour.
        material.Values.Remove("_BaseColor");
        ShaderValues.Global.Remove("_BaseColor");
        Assert.Equal("white", ColourName());            // the default in the shader's source
    }

    [Fact]
    public void A_base_texture_shows_only_while_the_renderer_has_it()
    {
        var wall = WallRenderer();
        wall.Values = new() { { "_BaseTexture", SolidTexture(SKColors.Lime) } };
        Spawn(wall);
        Assert.Equal("green", ColourName());

        wall.Values = null;
        Assert.Equal("white", ColourName());
    }

    [Theory]
    [InlineData(1, 12, 12)]
    [InlineData(0.5f, 1, 11)]
    [InlineData(0, 0, 0)]
    public void An_opaque_surface_dissolves_as_its_alpha_falls(float alpha, int minVisible, int maxVisible)
    {
        Spawn(new MeshRenderer { Mesh = new(Wall()), Values = new() { { "_Alpha", alpha } } });

        // Neighbouring samples are 1/16 metre apart, which is one pixel, and all lie within the
        // wall, which spans -0.5 to 0.5. At half alpha some of the 12 must show and some must not.
        int visiblePixels = Enumerable.Range(0, 12).Count(i => ColourName(i / 16f - 0.35f) != "black");

        Assert.InRange(visiblePixels, minVisible, maxVisible);
    }

    [Fact]
    public void Vertex_tints_survive_merging_with_untinted_meshes()
    {
        var tinted = Wall();
        var red = VertexTint.None with { BaseColour = Colour.Red };
        // There is one tint for each vertex. The tinted wall is merged second, so unless the first
        // wall's four vertices are given neutral tints, the red would land on the wrong wall.
        tinted.Tints.AddRange(Enumerable.Repeat(red, tinted.Vertices.Count));

        var merged = new MeshData();
        merged.Add(Wall(), Matrix4x4.CreateTranslation(-1.2f, 0, 0));
        merged.Add(tinted, Matrix4x4.Identity);
        merged.Add(Wall(), Matrix4x4.CreateTranslation(1.2f, 0, 0));
        Spawn(new MeshRenderer { Mesh = new(merged) });

        Assert.Equal(["white", "red", "white"], [ColourName(-1.2f), ColourName(), ColourName(1.2f)]);
    }

    [Theory]
    [InlineData(0.1f, false)]
    [InlineData(0.3f, true)]
    public void An_outline_thicker_than_the_default_adds_a_rim_in_its_own_colour(float thickness, bool hasRim)
    {
        var card = Wall();
        // The second wall is turned round and stands 0.1 metres behind the first, so the card also
        // has a side that faces away from the camera.
        card.Add(Wall(), Matrix4x4.CreateRotationY(MathF.PI) * Matrix4x4.CreateTranslation(0, 0, 0.1f));
        Spawn(new MeshRenderer
        {
            Mesh = new(card),
            Values = new() { { "_OutlineThickness", thickness }, { "_OutlineBaseColor", Colour.Red } },
        });
        // 900 pixels for 4 metres make 225 a metre, which puts the card's right edge at 450 +
        // 112.5 = 562.5. Pixel 564 is just outside it, and 555 just inside.
        Camera.Target = new(900, 900);

        Frame.Step(0.02f);

        var outside = Camera.Target.ReadPixel(564, 450);
        var inside = Camera.Target.ReadPixel(555, 450);
        Assert.Equal((hasRim, true), (outside is { R: > 0.8f, G: < 0.2f }, inside.G > 0.5f));
    }

    [Fact]
    public void A_shader_error_names_its_file_and_line()
    {
        const string VertexFile = "engine/shaders/world/full-screen.vert";

        var error = Assert.Throws<ContentError>(() => new Shader(VertexFile, "broken.frag"));
        // The shader asked for is broken.frag, but the message must name broken.glsl, where the
        // faulty line is.
        Assert.Contains("broken.glsl:2", error.Message);

        error = Assert.Throws<ContentError>(() => new Shader(VertexFile, "missing.frag"));
        Assert.EndsWith("missing.frag: there is no such shader", error.Message);
    }

    /// <summary>
    /// The order matters: white also passes the test for red, so it has to come first. A mixture
    /// such as yellow counts as red.
    /// </summary>
    string ColourName(float x = 0) => ColourAt(x, 0) switch
    {
        { R: > 0.5f, G: > 0.5f, B: > 0.5f } => "white",
        { R: > 0.5f } => "red",
        { G: > 0.5f } => "green",
        { B: > 0.5f } => "blue",
        _ => "black",
    };
}
