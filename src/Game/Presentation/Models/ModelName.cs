using Engine;

namespace Game;

/// <summary>
/// The name of a model in <c>content/models</c>. Converting an unknown name throws, which fails the load.
/// </summary>
public readonly record struct ModelName(string Name)
{
    public static implicit operator ModelName(string name)
    {
        var knownNames = ModelLibrary.Recipes.ModelNames;
        if (knownNames.Contains(name)) return new(name);

        throw new FormatException($"there is no model '{name}'{Spelling.Suggest(name, knownNames)}");
    }
}
