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
    public void A_mistake_in_a_shader_names_its_file_and_line()
    {
        var error = Assert.Throws<ContentError>(() => new Shader("engine/shaders/world/screen.vert", "mistaken.frag"));
        Assert.Contains("mistaken.glsl:2", error.Message);
        error = Assert.Throws<ContentError>(() => new Shader("engine/shaders/world/screen.vert", "missing.frag"));
        Assert.EndsWith("missing.frag: there is no such shader", error.Message);
    }

    string Seen() => ColourAt(0, 0) switch
    {
        { R: > 0.5f, G: > 0.5f, B: > 0.5f } => "white",
        { R: > 0.5f } => "red",
        { G: > 0.5f } => "green",
        { B: > 0.5f } => "blue",
        _ => "black",
    };
}
