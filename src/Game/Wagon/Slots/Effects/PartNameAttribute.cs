using Engine;

namespace Game;

/// <summary>Says that a text takes the name of a model that is a part of an item.</summary>
public sealed class PartNameAttribute : NameAttribute
{
    public override string Subject => "model";
    public override IEnumerable<string> Defined => ModelLibrary.Recipes.ModelNames;
}
