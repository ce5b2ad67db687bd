using Engine;
using Framework;

namespace Game;

/// <summary>
/// An asset that lets the player tap a piece of a place, or of a prop that comes and goes there: the snowman in the
/// park, or the barrel organ of a feast.
/// </summary>
public sealed class PlaceInteraction : Asset, IContentAtom, ICrossValidatable, ITappable
{
    public required SceneName sceneName;

    /// <summary>
    /// The name of the piece in the recipe of the place or the prop. Where the season leaves it out, nothing can be
    /// tapped.
    /// </summary>
    public required ModelName piece;

    public required Interaction interaction;
    public Conditional conditional = new();

    public bool IsAvailable => conditional.Evaluate();

    string ITappable.TappableName => piece.Name;

    void ICrossValidatable.Validate(IReadOnlyDictionary<string, Asset> assets)
    {
        // The name of the scene reports by itself that it is unknown.
        if (!ModelLibrary.Recipes.ModelNames.Contains(sceneName.Address)) return;

        var props = assets.Values.OfType<SceneObjectContentAtom>().Where(prop => prop.sceneName.Is(sceneName.Address));
        var models = props.Select(static prop => prop.model.Name).Prepend(sceneName.Address);
        var lines = models.SelectMany(static model => ModelLibrary.Recipes.GetLines(model, "piece"));
        string[] pieces = [.. lines.Select(static line => line.Words[0])];
        if (pieces.Contains(piece.Name)) return;

        throw new ContentError(
            $"'{sceneName.Address}' has no piece '{piece.Name}'{Spelling.SuggestOrList(piece.Name, pieces)}");
    }
}
