using System.Runtime.InteropServices;
using Engine;

namespace Game;

/// <summary>
/// A way to apply per-object shader overrides that bakes the base colour and outline into vertex colours, on a copy of
/// each mesh, so that differently coloured scenery can be batched. All other overrides are ignored.
/// </summary>
public sealed class ApplyToVertexData : IPainterlyApplier
{
    readonly List<MeshPair> meshPairs = [];

    public void Setup(BasePainterlyObject owner)
    {
        foreach (var renderer in owner.GetRenderers().OfType<OpaqueRenderer>())
        {
            if (renderer.Mesh is not { } source) continue;

            var data = new MeshData();
            data.Vertices.AddRange(source.Data.Vertices);
            data.Indices.AddRange(source.Data.Indices);

            var variant = new Mesh(data);
            renderer.Mesh = variant;
            meshPairs.Add(new(renderer, source, variant));
        }
    }

    public void Apply(BasePainterlyObject owner)
    {
        if (owner is not PainterlyObject painter) return;

        foreach (var (_, source, variant) in meshPairs)
        {
            var sourceTints = source.Data.Tints;
            var tints = variant.Data.Tints;
            CollectionsMarshal.SetCount(tints, source.Data.Vertices.Count);
            for (int i = 0; i < tints.Count; i++)
                tints[i] = ApplyAttributes(sourceTints.Count > 0 ? sourceTints[i] : VertexTint.None, painter);
            variant.Update(variant.Data);
        }
        ModelBatcher.ReportChange(owner.Object);
    }

    public void Dispose(BasePainterlyObject owner)
    {
        foreach (var pair in meshPairs) pair.parent.Mesh = pair.sourceMesh;
        meshPairs.Clear();
    }

    static VertexTint ApplyAttributes(VertexTint tint, PainterlyObject painter)
    {
        if (painter.baseColor.active) tint = tint with { BaseColour = painter.baseColor.color };

        var outline = painter.outlineColorIsBaseColor ? painter.baseColor : painter.outlineColor;
        bool hasOutline = outline.active || painter.outlineColor.active || painter.outlineThickness.active;
        if (!hasOutline) return tint;

        return tint with { OutlineColour = outline.color, OutlineThickness = painter.outlineThickness.value };
    }

    /// <summary>A renderer together with its original mesh and the tinted copy that replaces the original.</summary>
    readonly record struct MeshPair(OpaqueRenderer parent, Mesh sourceMesh, Mesh meshVariant);
}
