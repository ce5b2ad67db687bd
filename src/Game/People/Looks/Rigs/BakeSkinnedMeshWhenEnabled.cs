using Engine;

namespace Game;

/// <summary>
/// A component that turns an animated figure into scenery: it replaces the skinned mesh with a rigid copy in its
/// present pose, which needs no animation and can be batched. It does so once, when it is first enabled.
/// </summary>
public sealed class BakeSkinnedMeshWhenEnabled : Component, IContentComponent
{
    Mesh? bakedMesh;

    /// <summary>Whether the copy is merged with other scenery. The object must not move any more.</summary>
    public bool batchStaticAfterBake;

    /// <summary>
    /// Whether the base colour of the object's shader overrides is stored in the copy. Otherwise the copy has its
    /// materials' own colours, because the overrides end.
    /// </summary>
    public bool applyColorToBakedVertices;

    protected override void OnEnabled()
    {
        if (Object.Get<SkinnedRenderer>() is not { Mesh: not null } skinned) return;

        Object.Get<DynamicFloatToBlendShape>()?.ApplyCurrent();
        Object.Get<BaseColorListener>()?.ApplyCurrent();
        var animator = Object.Get<Animator>();
        animator?.Advance(0);

        var baked = skinned.Bake();
        var painter = Object.Get<BasePainterlyObject>();
        if (applyColorToBakedVertices && painter is PainterlyObject { baseColor: var baseColor })
            baked.SetVertexColor(baseColor.color);

        painter?.Enabled = false;
        animator?.Enabled = false;
        skinned.Enabled = false;
        bakedMesh = new(baked);
        Object.Add(new MeshRenderer
        {
            Mesh = bakedMesh, Materials = [.. skinned.Materials], CastsShadow = skinned.CastsShadow,
        });

        if (batchStaticAfterBake) RuntimeStaticBatcher.AddBatchedObject(Object);
        Enabled = false;
    }

    protected override void OnDestroyed() => bakedMesh?.Release();
}
