using Engine;

namespace Game;

/// <summary>Says that a text takes the name of a way in the recipe of a place or of the wagon.</summary>
public sealed class PathNameAttribute : NameAttribute
{
    public override string Subject => "path";

    public override IEnumerable<string> Defined => ModelLibrary.Recipes.ModelNames
        .SelectMany(static model => ModelLibrary.Recipes.GetLines(model, "path"))
        .Select(static line => line.Words[^1]);
}
