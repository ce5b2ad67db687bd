using Engine;
using Framework;

namespace Game;

/// <summary>The row of a letter in the journal's list: its stamp, its title and when it came.</summary>
sealed class LetterRow : ListRow
{
    readonly Image stamp = new() { Size = new(76, 76), IsHitTarget = false };
    readonly NameText title = new() { MinFontSize = 26, LargeFontSize = 34, WordWrap = false };
    readonly SmallText date = new();

    /// <param name="focused">Called when the row of a letter gets the focus.</param>
    public LetterRow(Action<Letter> focused)
    {
        Height = 92;
        Active = false;
        Content.Add(stamp);
        Content.Add(new Column { Grow = 1, Align = Anchors.StretchTop, Spacing = -4, Children = [title, date] });
        this.Navigatable.onSelected += ReportFocus;

        void ReportFocus()
        {
            if (Letter is not null) focused(Letter);
        }
    }

    /// <summary>The letter that the row stands for, or null while it is not used.</summary>
    public Letter? Letter { get; private set; }

    /// <summary>Fills the row with a letter, or hides it.</summary>
    public void Show(Letter? letter)
    {
        Letter = letter;
        Active = letter is not null;
        if (letter is null) return;

        stamp.Picture = letter.GetSprite();
        title.Text = letter.title;
        date.Text = Text.Date(letter.DateOfReceival);
    }
}
