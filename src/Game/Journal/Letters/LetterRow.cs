using Engine;
using Framework;

namespace Game;

/// <summary>The row of a letter in the journal's list: its stamp, its title and when it came.</summary>
sealed class LetterRow : ListRow
{
    readonly Image stamp;
    readonly NameText title;
    readonly SmallText date;

    /// <param name="focused">Called when the row of a letter gets the focus.</param>
    public LetterRow(Action<Letter> focused)
        : this(new Image { Size = new(76, 76), IsHitTarget = false }, new NameText(), new SmallText())
    {
        this.Navigatable.onSelected += ReportFocus;

        void ReportFocus()
        {
            if (Letter is not null) focused(Letter);
        }
    }

    LetterRow(Image stamp, NameText title, SmallText date)
        : base(stamp, new Column { Align = Anchors.Left, Spacing = -4, Children = [title, date] })
    {
        (this.stamp, this.title, this.date) = (stamp, title, date);
        Height = 92;
        Active = false;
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
