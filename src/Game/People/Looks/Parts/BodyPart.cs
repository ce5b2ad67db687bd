using Engine;

namespace Game;

/// <summary>
/// An asset that is one part of a character, such as a head, a coat or a bag: a model, and components that colour it
/// or make it act.
/// </summary>
[Shorthand]
public sealed class BodyPart : Asset, IValidatable
{
    /// <summary>The part's models, as they would follow "use" in a recipe. Empty for a part without a shape.</summary>
    public string model = "";

    /// <summary>The prototypes of the part's components. They never enter the world themselves.</summary>
    public CharacterPart[] components = [];

    /// <summary>Whether the part only needs colouring once, and so gets no scene object of its own.</summary>
    public bool MayBeBatched => Array.TrueForAll(components, static component => component.MayBeBatched);

    void IValidatable.Validate()
    {
        var known = model == "" ? [] : ModelLibrary.Recipes.GetSlotNames(model);
        var painted = components.OfType<PainterlyCharacterPart>().SelectMany(static component => component.AllSlots);
        if (painted.FirstOrDefault(slot => !known.Contains(slot)) is { } unknown)
            throw new ContentError($"there is no '{unknown}' to paint in '{model}'{Spelling.Suggest(unknown, known)}");
    }
}

/// <summary>
/// Base class of the components of a body part. Each character gets its own copies, which share the arrays and assets
/// of the prototype in content and must not change them.
/// </summary>
public abstract class CharacterPart : Component, IDuplicatable<CharacterPart>
{
    /// <summary>Whether the component has nothing to do once the character's mesh is built.</summary>
    public virtual bool MayBeBatched => false;

    /// <summary>
    /// Binds the component to its character. Called once, when the component is on the part's object.
    /// </summary>
    public abstract void Init(CharacterVisualization visualization, BodyPartInstance part);
}
