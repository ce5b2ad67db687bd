using Engine;

namespace Game;

/// <summary>A model from <c>content/models</c>, as content names it: "stall".</summary>
public readonly record struct ModelName(string Name)
{
    public static implicit operator ModelName(string name) => ModelLibrary.Recipes.ModelNames.Contains(name) ? new(name)
        : throw new FormatException($"there is no model '{name}'{Spelling.Suggest(name, ModelLibrary.Recipes.ModelNames)}");
}
