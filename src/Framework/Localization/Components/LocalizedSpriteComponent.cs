using Engine;

namespace Framework;

/// <summary>
/// A component that gives the sprite beside it the current language's version of a picture. The text of a key is the
/// picture's address; a missing key leaves the sprite empty.
/// </summary>
public sealed class LocalizedSpriteComponent : LocalizedComponent
{
    public required SpriteRenderer spriteRenderer;

    /// <summary>The height in pixels at which the picture is drawn.</summary>
    public int height = 512;

    protected override void ApplyLocalizedProperty(string? address)
    {
        spriteRenderer.Texture?.Dispose();
        spriteRenderer.Texture = address is null ? null : new(address, height);
    }
}
