using System.Runtime.InteropServices;
using Engine;

namespace Game;

/// <summary>
/// Dyes a copy of each mesh in the base colour and the outline of a <see cref="PainterlyObject"/>; nothing else gets through, and no
/// modifier. For scenery that differs in colour alone and is to be drawn as one.
/// </summary>
public sealed class ApplyToVertexData : IPainterlyApplier
{
    readonly record struct MeshPair(OpaqueRenderer parent, Mesh sourceMesh, Mesh meshVariant);

    readonly List<MeshPair> meshPairs = [];

    public void Setup(BasePainterlyObject owner)
    {
        foreach (var renderer in owner.GetRenderers().OfType<OpaqueRenderer>())
        {
            if (renderer.Mesh is not { } source) continue;
            var data = new MeshData();
            data.Vertices.AddRange(source.Data.Vertices);
            data.Indices.AddRange(source.Data.Indices);
            meshPairs.Add(new(renderer, source, renderer.Mesh = new(data)));
        }
    }

    public void Apply(BasePainterlyObject owner)
    {
        if (owner is not PainterlyObject painter) return;
        foreach (var (_, source, variant) in meshPairs)
        {
            CollectionsMarshal.SetCount(variant.Data.Tints, source.Data.Vertices.Count);
            for (int i = 0; i < variant.Data.Tints.Count; i++) variant.Data.Tints[i] = Over(source.Data.Tints.Count > 0 ? source.Data.Tints[i] : VertexTint.None, painter);
            variant.Update(variant.Data);
        }
    }

    public void Dispose(BasePainterlyObject owner)
    {
        foreach (var pair in meshPairs) pair.parent.Mesh = pair.sourceMesh;
        meshPairs.Clear();
    }

    static VertexTint Over(VertexTint dye, PainterlyObject painter)
    {
        var outline = painter.outlineColorIsBaseColor ? painter.baseColor : painter.outlineColor;
        if (painter.baseColor.active) dye = dye with { BaseColour = painter.baseColor.color };
        bool hasOutline = outline.active || painter.outlineColor.active || painter.outlineThickness.active;
        return hasOutline ? dye with { OutlineColour = outline.color, OutlineThickness = painter.outlineThickness.value } : dye;
    }
}
