using Engine;
using Framework;

namespace Game;

/// <summary>An asset that lets the player tap a piece of a place's model, such as the snowman in the park.</summary>
public sealed class PlaceInteraction : Asset, IContentAtom, IValidatable, ITappable
{
    public required SceneName sceneName;

    /// <summary>
    /// The name of the piece in the recipe of the place. Where the season leaves it out, nothing can be tapped.
    /// </summary>
    public required ModelName piece;

    public required Interaction interaction;
    public Conditional conditional = new();

    public bool IsAvailable => conditional.Evaluate();

    string ITappable.TappableName => piece.Name;

    void IValidatable.Validate()
    {
        var pieces = ModelLibrary.Recipes.GetLines(sceneName.Address, "piece").Select(static line => line.Words[0]);
        if (pieces.Contains(piece.Name)) return;

        throw new ContentError($"'{sceneName.Address}' has no piece '{piece.Name}'");
    }
}
