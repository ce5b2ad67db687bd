using Engine;
using Framework;

namespace Game;

/// <summary>
/// An asset that lets the player tap a piece or an empty spot of a place, or of a prop that comes and goes there: the
/// snowman in the park, or the barrel organ of a feast.
/// </summary>
public sealed class PlaceInteraction : Asset, IContentAtom, ICrossValidatable, ITappable
{
    public required SceneName sceneName;

    /// <summary>
    /// The name of the piece or spot in the recipe of the place or the prop. Where the season leaves it out, nothing
    /// can be tapped.
    /// </summary>
    public required string piece;

    public required Interaction interaction;
    public Conditional conditional = new();

    /// <summary>The commands of model recipes that say where something can be tapped.</summary>
    internal static IEnumerable<string> Verbs => ["piece", "spot"];

    public bool IsAvailable => conditional.Evaluate();

    string ITappable.TappableName => piece;

    void ICrossValidatable.Validate(IReadOnlyDictionary<string, Asset> assets)
    {
        // The name of the scene reports by itself that it is unknown.
        if (!ModelLibrary.Recipes.ModelNames.Contains(sceneName.Address)) return;

        var props = assets.Values.OfType<SceneObjectContentAtom>().Where(prop => prop.IsIn(sceneName.Address));
        var models = props.Select(static prop => prop.model.Name).Prepend(sceneName.Address);
        var lines = models.SelectMany(
            static model => Verbs.SelectMany(verb => ModelLibrary.Recipes.GetLines(model, verb)));
        string[] pieces = [.. lines.Select(static line => line.Words[0])];
        if (pieces.Contains(piece)) return;

        throw new ContentError(
            $"'{sceneName.Address}' has no piece or spot '{piece}'{Spelling.SuggestOrList(piece, pieces)}");
    }
}
