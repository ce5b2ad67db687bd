namespace Engine;

/// <summary>Shows flat pieces that one may see through. They cast no shadow, and have no ink but what is painted on them.</summary>
public abstract class TransparentRenderer : Renderer
{
    protected TransparentRenderer()
    {
        IsDynamic = true;
        Materials = [Material.Transparent];
    }

    /// <summary>What is on the pieces; nothing is plain white.</summary>
    public Texture? Texture;

    /// <summary>How much the light of the day tints it, from 0 to 1.</summary>
    public float AmbientStrength = 1;

    /// <summary>Adds the pieces, those in front last.</summary>
    private protected abstract void AddQuads(List<WorldQuad> pieces, Camera camera);

    internal void CollectQuads(List<WorldQuad> pieces, Camera camera) => AddQuads(pieces, camera);
}
