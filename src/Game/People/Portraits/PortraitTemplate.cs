using Engine;

namespace Game;

/// <summary>What content says about the look of a character's portrait.</summary>
public sealed class PortraitTemplate : IValidatable
{
    /// <summary>The figure's recipe in <c>content/models</c>, with its options.</summary>
    public required string figure;

    /// <summary>The colour behind the figure.</summary>
    public Colour background = Colour.White;

    /// <summary>The emotions that the figure can show.</summary>
    public required PortraitEmotions emotions;

    public CharacterPortrait Instantiate(string name) => new(this, name);

    // Throws for an unknown model.
    void IValidatable.Validate() => ModelLibrary.Recipes.GetSlotNames(figure);
}

/// <summary>An asset that lists the emotions that several portraits share. The first is the default.</summary>
public sealed class PortraitEmotions : Asset
{
    public Emotion[] emotions = [];
}
