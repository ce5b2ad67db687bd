/*
 * Draws a sprite with a single painted dot in front of a larger wall, and reads two points to see
 * which way up it stands and where the wall shows through.
 */
using SkiaSharp;
using Xunit;

namespace Engine.Tests;

public class FlatTests : DrawingTest
{
    [Fact]
    public void A_sprite_stands_upright_and_lets_through_what_is_behind()
    {
        using var picture = new SKBitmap(2, 2, SKColorType.Rgba8888, SKAlphaType.Premul);
        picture.SetPixel(0, 0, SKColors.Red);           // upper left
        var texture = new Texture(picture);
        World.Add(new SceneObject { LocalPosition = new(0, 0, 2), LocalScale = new(4), Components = [new MeshRenderer { Mesh = new(Wall()) }] });
        World.Add(new SceneObject { Components = [new SpriteRenderer { Texture = texture, AmbientStrength = 0 }] });
        // The sprite covers y from 0 to 1, so 0.8 falls on the red dot and 0.2 on the unset one
        // below it.
        var (upper, lower) = (ColourAt(-0.3f, 0.8f), ColourAt(-0.3f, 0.2f));
        Assert.True(upper is { R: > 0.5f, G: < 0.3f }, $"{upper}");
        Assert.True(lower is { R: > 0.5f, G: > 0.5f }, $"{lower}");
    }
}
