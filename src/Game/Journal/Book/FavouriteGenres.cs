using Engine;
using Framework;

namespace Game;

/// <summary>A note with the two genres that a character looks for in the shop, each as a book.</summary>
public sealed class FavouriteGenres : Panel
{
    readonly Favourite[] favourites = [new(), new()];

    public FavouriteGenres() : base("Favourites")
    {
        Kind = PanelKind.Inset;
        Add(new NameText(Text.Key("Journal_Looks_For"))
        {
            Anchor = Anchors.TopLeft, Offset = new(24, -16), FontSize = 26, WordWrap = false,
        });
        Add(new Row
        {
            Anchor = Anchors.Bottom, Offset = new(0, 14), Spacing = 36, Children = favourites,
            Components = [ObjectAdjuster.ForMobileUI(new SetLayoutGroupSpacing(12))],
        });
    }

    /// <summary>Shows what a character looks for, or hides the note if the character never visits the shop.</summary>
    public void Show(Character character)
    {
        Active = character.TryGetVisitorTemplate(out var visitor);
        if (visitor is null) return;

        favourites[0].Show(visitor.preference01);
        favourites[1].Show(visitor.preference02);
    }

    /// <summary>A book of a genre above the genre's name.</summary>
    sealed class Favourite : Column
    {
        readonly BookCover cover = new(height: 186);
        readonly SmallText label = new() { Colour = UIColours.Ink, WordWrap = false };

        public Favourite()
        {
            Spacing = 8;
            Align = Anchors.Top;
            Add(cover);
            Add(label);
        }

        public void Show(Genre genre)
        {
            cover.ShowBlank(genre);
            label.Text = Text.Key(genre.ToSpriteKey());
        }
    }
}
