using System.Numerics;
using Engine;
using Framework;

namespace Game;

/// <summary>An asset that is the page of a case.</summary>
public sealed class CluesPageTemplate : JournalPageTemplate
{
    public required LocalizedString title;

    /// <summary>The questions of the case from top to bottom, of which the page has room for three.</summary>
    public CaseQuestion[] questions = [];

    public override JournalPage CreatePage() => new CluesPage(this);
}

/// <summary>A question of a case, and the clues that answer it. There is room for two.</summary>
public sealed class CaseQuestion
{
    public required LocalizedString question;
    public Clue[] clues = [];
}

/// <summary>
/// The journal's page about a case: its questions with what was found on the left, and the clue that has the focus on
/// the right.
/// </summary>
public sealed class CluesPage : JournalPage
{
    const float RowHeight = 244, FirstPlace = 190, PlaceDistance = 262, PlaceTop = 33;
    const float QuestionWidth = 185;
    const float PictureTop = 162, PictureAngle = -1.5f;
    const float DropHeight = 40, DropSeconds = 0.2f;

    readonly Clue[] clues;
    readonly CluePlace[] places;
    readonly NameText count = new() { FontSize = 27, Colour = UIColours.SoftInk };

    readonly Image picture = new()
    {
        Anchor = Anchors.Fill, IsHitTarget = false, LocalAngles = new(0, 0, PictureAngle),
    };

    readonly BodyText description = new() { FontSize = 32, LargeFontSize = 38 };
    readonly SmallText date = new() { FontSize = 27 };
    Clue? shownClue;

    public CluesPage(CluesPageTemplate template) : base(template)
    {
        PlaceLeft(new PageHeading(template.title, note: count), 0, PageHeading.Top);

        clues = [.. template.questions.SelectMany(static question => question.clues)];
        places = [.. clues.Select(clue => new CluePlace(clue, Inspect))];
        int place = 0;
        for (int row = 0; row < template.questions.Length; row++)
        {
            var question = template.questions[row];
            float top = PageHeading.Bottom + row * RowHeight;
            bool isLast = row == template.questions.Length - 1;
            PlaceLeft(CreateQuestion(question.question, hasRule: !isLast), 0, top);
            for (int i = 0; i < question.clues.Length; i++, place++)
                PlaceLeft(places[place], FirstPlace + i * PlaceDistance, top + PlaceTop);
        }

        PlaceRight(new UIObject { Size = LargePicture, Children = [picture] }, -4, PictureTop);
        PlaceRight(CreateTexts(), 20, 720);
    }

    /// <summary>The size of the picture of the clue that the player looks at.</summary>
    public static Vector2 LargePicture => new(712, 534);

    public override bool IsAvailable => base.IsAvailable && Array.Exists(clues, static clue => clue.Found);

    public override void ApplyContent()
    {
        foreach (var place in places) place.Refresh();
        count.Text = Text.Key("Fill_Out_Of_Total")
            .With("$Fill", clues.Count(static clue => clue.Found)).With("$Total", clues.Length);

        var clue = shownClue is { Found: true } ? shownClue : FindNewest()?.Clue;
        if (clue is not null) Show(clue);
    }

    public override NavigatableElement? GetDefaultElement() => FindNewest()?.Navigatable;

    static UIObject CreateQuestion(Text question, bool hasRule)
    {
        var row = new UIObject { Size = new(ColumnWidth, RowHeight) };
        row.Add(new NameText(question) { Anchor = Anchors.StretchLeft, Width = QuestionWidth, Align = Anchors.Left });
        if (hasRule) row.Add(PageHeading.CreateRule());
        return row;
    }

    /// <summary>Returns the place of the clue that was found last, or null before the first one.</summary>
    CluePlace? FindNewest() => places.Where(static place => place.Clue.Found)
        .MaxBy(static place => place.Clue.DateOfReceival.TotalDays);

    Column CreateTexts() => new()
    {
        Width = ColumnWidth - 40, Spacing = 14, Align = Anchors.StretchTop,
        Children =
        [
            description,
            new Row
            {
                Spacing = 14, Align = Anchors.Left,
                Children = [new Image("icons/calendar") { Size = new(38, 38), IsHitTarget = false }, date],
            },
        ],
    };

    /// <summary>Lets the picture of a clue drop onto the right half.</summary>
    void Inspect(Clue clue)
    {
        if (clue == shownClue) return;

        Show(clue);
        UISounds.Play("sound_Popup");
        Tween.FinishAll(picture);
        Tween.Run(picture, DropSeconds, Drop, Easing.OutBack);
    }

    void Drop(float progress)
    {
        picture.Alpha = MathF.Min(progress, 1);
        if (!UIMotion.IsReduced) picture.Offset = new(0, DropHeight * (1 - progress));
    }

    void Show(Clue clue)
    {
        shownClue = clue;
        picture.Picture = clue.GetSprite();
        description.Text = clue.description;
        date.Text = Text.Date(clue.DateOfReceival);
    }
}
