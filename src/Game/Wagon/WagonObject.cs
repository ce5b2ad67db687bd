using Engine;
using Framework;

namespace Game;

/// <summary>
/// An asset that is something on the wagon which takes no slot, such as the dog by the steps. It is there while its
/// condition holds, wherever the wagon is.
/// </summary>
public sealed class WagonObject : Asset, IContentAtom, IValidatable, ITappable
{
    public required ModelName model;

    /// <summary>The marker in the recipe of the wagon or of a door at which the object stands.</summary>
    public required string marker;

    public float scale = 1;
    public Conditional conditional = new();

    /// <summary>What the object does when the player taps it on a shop day, or null for nothing.</summary>
    public Interaction? interaction;

    public bool IsAvailable => conditional.Evaluate();

    string? ITappable.TappableName => interaction is null ? null : name;

    void IValidatable.Validate()
    {
        string[] markers = [.. FurnishedWagon.Models.SelectMany(ModelLibrary.Recipes.GetMarkerNames).Distinct()];
        if (markers.Contains(marker)) return;

        throw new ContentError($"the wagon has no marker '{marker}'{Spelling.SuggestOrList(marker, markers)}");
    }
}
