using Engine;

namespace Game;

/// <summary>
/// One body part on one character: the recipe and the colours with which it joins the character's mesh.
/// </summary>
public sealed class BodyPartInstance(BodyPart prefab)
{
    public BodyPart Prefab => prefab;

    /// <summary>The colours of the model's slots, by slot name.</summary>
    public Dictionary<string, Colour> Colours { get; } = [];

    /// <summary>
    /// The name of the bone on which a rigid model is hung, or null for a model that names its bones.
    /// </summary>
    public string? Bone { get; set; }

    /// <summary>Gives the part a scene object below the character's body, with copies of its components.</summary>
    public void Instantiate(CharacterVisualization visualization)
    {
        var components = Array.ConvertAll(prefab.components, static prototype => prototype.DuplicateOrReference());
        visualization.Body.Add(new SceneObject(prefab.name) { Components = components });
        foreach (var component in components) component.Init(visualization, this);
    }

    /// <summary>Colours a part that needs no scene object, once and for all.</summary>
    public void ApplyBatchedColours(CharacterVisualization visualization)
    {
        foreach (var painter in prefab.components.OfType<PainterlyCharacterPart>())
            painter.ApplyTo(visualization, this);
    }

    /// <summary>Returns a snapshot of the part from which a worker thread can build it.</summary>
    public SkinnedPart ToSkinnedPart() =>
        new(Bone is null ? prefab.model : $"{prefab.model} on {Bone}", Colours.ToDictionary());
}
