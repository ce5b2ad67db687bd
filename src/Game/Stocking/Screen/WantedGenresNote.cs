using Engine;
using Framework;

namespace Game;

/// <summary>
/// The note that names the genres which the visitors of the chosen place want most, and warns when storage has run out
/// of the selected genre.
/// </summary>
sealed class WantedGenresNote : PinnedNote
{
    const int RowCount = 3;
    const float MostShare = 0.45f, ManyShare = 0.3f;        // of the visitors

    readonly NameText heading = new() { FontSize = 27 };
    readonly GenreRow[] rows = [.. Enumerable.Range(0, RowCount).Select(static _ => new GenreRow())];
    readonly SmallText warning = new() { FontSize = 24, Colour = UIColours.Warning, Active = false };

    public WantedGenresNote() : base("Wanted")
    {
        Lines.Add(heading);
        foreach (var row in rows) Lines.Add(row);
        Lines.Add(warning);
        Add(LongRow.Adjust(new SetRectWidth(LongRow.NoteWidth)));
    }

    /// <summary>Shows the wishes of a place's visitors, or hides the note if there is no place.</summary>
    public void Show(LocationTemplate? location)
    {
        Active = location is not null;
        if (location is null) return;

        heading.Text = Text.Key($"{location.name}_Wants");
        foreach (var row in rows) row.Active = false;
        foreach (var (row, (genre, share)) in rows.Zip(LocationDemand.GetWantedGenres(location)))
            row.Show(genre, share);
    }

    /// <summary>Warns that storage has no book of a genre. <c>None</c> takes the warning away.</summary>
    public void ShowOutOfStock(Genre genre)
    {
        warning.Active = genre is not Genre.None;
        if (!warning.Active) return;

        warning.Text = Text.Key("Stocking_Out_Of_Stock").With("$Genre", Text.Key(genre.ToSpriteKey()));
    }

    /// <summary>A genre's icon and name, and below the name how many visitors want it.</summary>
    sealed class GenreRow : Row
    {
        readonly Image icon = new() { Size = new(48, 48) };
        readonly NameText genreName = new() { FontSize = 26, WordWrap = false };
        readonly SmallText amount = new()
        {
            FontSize = 24, WordWrap = false, Components = [LongRow.Adjust(new SetEnabled(false))],
        };

        public GenreRow()
        {
            Height = 68;
            Spacing = 14;
            Align = Anchors.Left;
            Add(icon);
            Add(new Column { Spacing = -4, Children = [genreName, amount] });
            Add(new SolidRectangle
            {
                Anchor = Anchors.StretchTop, Height = 2, Colour = UIColours.Kraft, IgnoresLayout = true,
            });
            Add(LongRow.Adjust(new SetRectHeight(52)));
        }

        public void Show(Genre genre, float share)
        {
            Active = true;
            icon.Picture = genre.ToSprite();
            genreName.Text = Text.Key(genre.ToSpriteKey());
            amount.Text = Text.Key(share switch
            {
                >= MostShare => "Stocking_Wanted_Most",
                >= ManyShare => "Stocking_Wanted_Many",
                _ => "Stocking_Wanted_Some",
            });
        }
    }
}
