using Engine;
using Framework;

namespace Game;

/// <summary>An asset that is the page of the letters.</summary>
public sealed class LettersPageTemplate : JournalPageTemplate
{
    public override JournalPage CreatePage() => new LettersPage(this);
}

/// <summary>
/// The journal's page with all letters that have come: a list on the left, and the letter that has the focus on the
/// right.
/// </summary>
public sealed class LettersPage : JournalPage
{
    const float SheetLeft = -4, SheetTop = 158;
    const float ListHeight = 740;
    const int RowsBesideWren = 6;

    readonly Letter[] letters = [.. CMSManager.GetAtomsOfType<Letter>()];
    readonly LetterRow[] rows;
    readonly PaperList list;
    readonly Image wren = new("wren") { Size = new(180, 180), IsHitTarget = false };
    readonly LetterSheet sheet = new();
    Letter? shownLetter;

    public LettersPage(LettersPageTemplate template) : base(template)
    {
        rows = [.. letters.Select(_ => new LetterRow(Read))];
        PlaceLeft(new PageHeading(Text.Key("Journal_Tab_Letters")), 0, PageHeading.Top);
        PlaceLeft(wren, 455, 810);
        list = new(rows) { Size = new(ColumnWidth + PaperList.ScrollbarSpace, ListHeight) };
        PlaceLeft(list, 0, PageHeading.Bottom);
        PlaceRight(sheet, SheetLeft, SheetTop);
    }

    public override bool IsAvailable => base.IsAvailable && Array.Exists(letters, static letter => letter.Received);

    public override void ApplyContent()
    {
        Letter[] received =
        [
            .. letters.Where(static letter => letter.Received)
                .OrderBy(static letter => letter.DateOfReceival.TotalDays)
                .ThenByDescending(static letter => letter.priority),
        ];
        for (int i = 0; i < rows.Length; i++) rows[i].Show(i < received.Length ? received[i] : null);
        wren.Active = received.Length <= RowsBesideWren;
        if (received.Length == 0) return;

        Show(shownLetter is { Received: true } ? shownLetter : received[^1]);
        list.LayOut();
        list.View.ScrollIntoView(Array.Find(rows, static row => row.IsSelected)!);
    }

    public override NavigatableElement? GetDefaultElement() =>
        Array.FindLast(rows, static row => row.Active)?.Navigatable;

    /// <summary>Unfolds a letter on the right half.</summary>
    void Read(Letter letter)
    {
        if (letter == shownLetter) return;

        Show(letter);
        UISounds.Play("sound_Newspaper");
        sheet.Unfold();
    }

    void Show(Letter letter)
    {
        shownLetter = letter;
        sheet.Show(letter);
        foreach (var row in rows) row.IsSelected = row.Letter == letter;
    }
}
