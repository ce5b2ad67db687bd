using Engine;
using Framework;

namespace Game;

/// <summary>
/// Checks whether every place has all that its scene, the map, the journal and the main menu will look for. Otherwise
/// that would show only when the player gets there, or when the main menu takes the place as its backdrop.
/// </summary>
public static class PlaceCheck
{
    static ModelRecipes Recipes => ModelLibrary.Recipes;

    /// <summary>Returns an error for each thing that a place lacks, which says what to add and where.</summary>
    public static IEnumerable<ContentError> FindMistakes() =>
        LocationTemplate.All.SelectMany(FindMistakes).DistinctBy(static error => error.Message);

    static IEnumerable<ContentError> FindMistakes(LocationTemplate place)
    {
        string location = $"{place.DefinedIn}: {place.name}";
        if (!Recipes.ModelNames.Contains(place.scene))
        {
            string hint = Spelling.Suggest(place.scene, Recipes.ModelNames);
            return [new($"there is no model '{place.scene}' for this place{hint}", location)];
        }

        var missingLines =
            from need in GetNeededLines(place)
            where !Recipes.HasLine(need.Model, need.Line)
            group $"'{need.Line}' ({need.Purpose})" by need.Model into needs
            select Recipes.CreateError(needs.Key, $"this model needs {string.Join(", ", needs)}");
        return [.. missingLines, .. FindMissingAssets(place).Select(problem => new ContentError(problem, location))];
    }

    /// <summary>Lists the lines that the models of a place and of the map must have, each by its first words.</summary>
    static IEnumerable<(string Model, string Line, string Purpose)> GetNeededLines(LocationTemplate place)
    {
        yield return (MapScene.Model, $"marker {place.scene}", "for the button of that place");
        yield return (MapScene.Model, $"marker {place.scene}-wagon", "for the wagon in that place");
        yield return (place.scene, "shot place", "for the shop day");

        // When a condition decides, the place may look different by the time that it is a backdrop.
        bool? isBackdrop = (place.mainMenuConditional.condition as ConstantValue)?.Evaluate(Date.StartDate);
        var sets = CMSManager.GetAtomsOfType<PlaceSet>().Where(set => set.sceneName.Is(place.scene));
        foreach (string model in sets.Select(static set => set.model.Name).Prepend(place.scene).Distinct())
        {
            yield return (model, "page", "for the ground");
            yield return (model, "marker wagon", "for the shop");
            yield return (model, "path in", "for those who come");
            yield return (model, "path out", "for those who leave");
            yield return (model, "shot photo", "for the journal");
            if (isBackdrop ?? model == place.scene) yield return (model, "shot menu", "for the main menu");
        }
    }

    static IEnumerable<string> FindMissingAssets(LocationTemplate place)
    {
        var footsteps = Recipes.GetLines(place.scene, "footsteps").Select(static line => line.Words[0]);
        foreach (string sound in footsteps.Prepend($"ambience_{place.scene}").Prepend($"music_{place.scene}"))
        {
            if (!CMSManager.TryGetFirstByPath<AudioEffect>(sound, out _))
                yield return $"this place needs an AudioEffect '{sound}'";
        }

        if (!CMSManager.GetAtomsOfType<LocationVisitorProfile>(place).Any())
            yield return "this place needs a LocationVisitorProfile that lists it, or nobody comes";
    }
}
