using System.ComponentModel.DataAnnotations;
using Engine;
using Framework;

namespace Game;

/// <summary>An asset for something that a book can have and a visitor can want or refuse, such as dragons.</summary>
public sealed class BookAttribute : Asset, ICrossValidatable
{
    /// <summary>
    /// The number of slots in a vector of attribute weights, and so the most attributes there can be.
    /// </summary>
    public const int SlotCount = 64;

    /// <summary>The words that stand for "$Attribute" in a visitor's request.</summary>
    [RequiredInContent] public LocalizedString attributeName = "";

    /// <summary>The attribute's slot in the weight vectors of books and tastes. No two attributes share one.</summary>
    [Range(0, SlotCount - 1)] public int index;

    /// <summary>The picture of a cover that shows this attribute. Only books that have it get that cover.</summary>
    public Picture? cover;

    /// <summary>Whether books with this attribute are marked as being for grown-ups.</summary>
    public bool IsMatureReading => name.Contains("Mature-Reading", StringComparison.OrdinalIgnoreCase);

    /// <summary>Returns the phrase with which a visitor asks for, or refuses, this attribute in a situation.</summary>
    public string FormulateRequest(LocaTagRequest situation) =>
        situation.GetMatch().GetModifiedProperty(new DynamicReplacementPair("$Attribute", attributeName.GetProperty));

    /// <summary>Returns the shortest phrase that asks for this attribute, as a sample for translators.</summary>
    public string GetSampleSentence()
    {
        var wish = new LocaTagRequest().Add(this).Add(LocaLutTags.Request_Pos);
        var strongWish = new LocaTagRequest().Add(wish).Add(LocaLutTags.Severe);
        if (!strongWish.TryGetMatch(out var match) && !wish.TryGetMatch(out match)) return "Empty";

        return match.myKey.GetColonSeparatedStrings().MinBy(static phrase => phrase.Length)!;
    }

    void ICrossValidatable.Validate(IReadOnlyDictionary<string, Asset> assets)
    {
        foreach (var asset in assets.Values)
        {
            if (asset == this) return;
            if (asset is BookAttribute other && other.index == index)
                throw new ContentError($"the index {index} is taken by {other.name}");
        }
    }
}
