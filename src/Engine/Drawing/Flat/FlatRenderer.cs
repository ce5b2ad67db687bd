namespace Engine;

/// <summary>Shows flat pieces that one may see through. They cast no shadow, and have no ink but what is painted on them.</summary>
public abstract class FlatRenderer : Renderer
{
    protected FlatRenderer()
    {
        Moves = true;
        Materials = [Material.Flat];
    }

    /// <summary>What is on the pieces; nothing is plain white.</summary>
    public Texture? Texture;

    /// <summary>How much the light of the day tints it, from 0 to 1.</summary>
    public float Shading = 1;

    /// <summary>Adds the pieces, those in front last.</summary>
    private protected abstract void AddTo(List<FlatPiece> pieces, Camera camera);

    internal void Show(List<FlatPiece> pieces, Camera camera) => AddTo(pieces, camera);
}
