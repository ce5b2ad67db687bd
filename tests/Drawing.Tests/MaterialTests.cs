using System.Numerics;
using SkiaSharp;
using Xunit;

namespace Engine.Tests;

public class MaterialTests : DrawingTest
{
    [Fact]
    public void The_narrowest_level_that_has_a_value_wins()
    {
        var material = new Material();
        var wall = new MeshRenderer { Mesh = new(Wall()), Materials = [material] };
        World.Add(new SceneObject { Components = [wall] });

        ShaderValues.Global.Set("_BaseColor", new Colour(1, 0, 0));
        Assert.Equal("red", Seen());
        material.Values.Set("_BaseColor", new Colour(0, 1, 0));
        Assert.Equal("green", Seen());
        wall.Values = new() { { "_BaseColor", new Colour(0, 0, 1) }, { "_NobodyKnowsThis", 1 } };
        Assert.Equal("blue", Seen());
        wall.Values.Remove("_BaseColor");
        Assert.Equal("green", Seen());
        material.Values.Remove("_BaseColor");
        ShaderValues.Global.Remove("_BaseColor");
        Assert.Equal("white", Seen());          // what the shader itself says
    }

    [Fact]
    public void A_texture_shows_on_the_one_thing_that_has_it()
    {
        var wall = new MeshRenderer { Mesh = new(Wall()), Values = new() { { "_BaseTexture", Plain(SKColors.Lime) } } };
        World.Add(new SceneObject { Components = [wall] });
        Assert.Equal("green", Seen());
        wall.Values = null;
        Assert.Equal("white", Seen());
    }

    [Theory]
    [InlineData(1, 12, 12)]
    [InlineData(0.5f, 1, 11)]
    [InlineData(0, 0, 0)]
    public void Card_fades_scrap_by_scrap(float alpha, int fewestLeft, int mostLeft)
    {
        World.Add(new SceneObject { Components = [new MeshRenderer { Mesh = new(Wall()), Values = new() { { "_Alpha", alpha } } }] });
        Assert.InRange(Enumerable.Range(0, 12).Count(i => Seen(i / 16f - 0.35f) != "black"), fewestLeft, mostLeft);
    }

    [Fact]
    public void Dyed_shapes_keep_their_colours_when_they_are_joined()
    {
        var (dyed, joined) = (Wall(), new MeshData());
        dyed.Tints.AddRange(Enumerable.Repeat(VertexTint.None with { BaseColour = Colour.Red }, dyed.Vertices.Count));
        foreach (int x in (int[])[-1, 0, 1]) joined.Add(x == 0 ? dyed : Wall(), Matrix4x4.CreateTranslation(x * 1.2f, 0, 0));
        World.Add(new SceneObject { Components = [new MeshRenderer { Mesh = new(joined) }] });
        Assert.Equal(["white", "red", "white"], [Seen(-1.2f), Seen(), Seen(1.2f)]);
    }

    [Theory]
    [InlineData(0.1f, false)]
    [InlineData(0.3f, true)]
    public void More_than_a_whole_line_is_a_rim_in_a_colour_of_its_own(float thickness, bool hasRim)
    {
        var card = Wall();
        card.Add(Wall(), Matrix4x4.CreateRotationY(MathF.PI) * Matrix4x4.CreateTranslation(0, 0, 0.1f));
        World.Add(new SceneObject { Components = [new MeshRenderer { Mesh = new(card), Values = new() { { "_OutlineThickness", thickness }, { "_OutlineBaseColor", Colour.Red } } }] });
        Camera.Target = new(900, 900);
        Frame.Step(0.02f);
        Assert.Equal((hasRim, true), (Camera.Target.ReadPixel(564, 450) is { R: > 0.8f, G: < 0.2f }, Camera.Target.ReadPixel(555, 450).G > 0.5f));
    }

    [Fact]
    public void A_mistake_in_a_shader_names_its_file_and_line()
    {
        var error = Assert.Throws<ContentError>(() => new Shader("engine/shaders/world/screen.vert", "mistaken.frag"));
        Assert.Contains("mistaken.glsl:2", error.Message);
        error = Assert.Throws<ContentError>(() => new Shader("engine/shaders/world/screen.vert", "missing.frag"));
        Assert.EndsWith("missing.frag: there is no such shader", error.Message);
    }

    string Seen(float x = 0) => ColourAt(x, 0) switch
    {
        { R: > 0.5f, G: > 0.5f, B: > 0.5f } => "white",
        { R: > 0.5f } => "red",
        { G: > 0.5f } => "green",
        { B: > 0.5f } => "blue",
        _ => "black",
    };
}
