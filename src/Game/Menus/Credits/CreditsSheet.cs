using Engine;
using Framework;

namespace Game;

/// <summary>The long sheet of paper on which the credits are printed.</summary>
sealed class CreditsSheet : Panel
{
    const float SheetWidth = 980, TextWidth = 760, Margin = 120;
    const float ArcRadius = 260, WrenSize = 250, PersonSize = 112;

    public CreditsSheet(Credits credits) : base("CreditsSheet")
    {
        Anchor = Anchors.Top;
        Width = SheetWidth;
        Add(ObjectAdjuster.ForMobileUI(new SetAnchoredPositionX(180)));        // clear of the large button on the left
        Add(new Column
        {
            Anchor = Anchors.Fill, Align = Anchors.Top, Spacing = 90, Padding = new(0, Margin),
            Children =
            [
                new Title(Text.Plain(GameDefinition.Current.Name), 80),
                CreatePeople(credits.people),
                .. credits.chapters.Select(CreateChapter),
                CreateColumn(CreateText(new BodyText(credits.farewell)), CreateText(new BuildVersion())),
            ],
        });
    }

    /// <summary>Creates the picture of the wren with the people of the story around it.</summary>
    static UIObject CreatePeople(Picture[] people) => new()
    {
        Size = new(2 * ArcRadius, ArcRadius + PersonSize),
        Children =
        [
            new Image("wren") { Size = new(WrenSize), Anchor = Anchors.Bottom },
            new CircularLayoutGroup
            {
                Anchor = Anchors.Bottom, Pivot = new(0.5f), Offset = new(0, WrenSize / 2),
                radius = ArcRadius, endAngleLimit = 180, manualSpacing = 120,
                Children = [.. people.Select(static person => new Image(person) { Size = new(PersonSize) })],
            },
        ],
    };

    static Column CreateChapter(CreditsChapter chapter) => CreateColumn(
    [
        new Image(chapter.icon) { Size = chapter.iconSize },
        CreateText(new Title(chapter.heading)),
        CreateText(new BodyText(chapter.text)),
        .. chapter.works.Select(CreateWork),
    ]);

    static Column CreateWork(CreditedWork work) => new()
    {
        Align = Anchors.Top, Padding = new(0, 12, 0, 0),
        Children =
        [
            CreateText(new NameText(Text.Plain(string.Join("<br>", work.names)))),
            CreateText(new SmallText(Text.Plain($"{work.author}, {work.licence}"))),
        ],
    };

    static Column CreateColumn(params UIObject[] lines) =>
        new() { Align = Anchors.Top, Spacing = 12, Children = lines };

    /// <summary>Centres a text, and lets it wrap at the width of the printed part.</summary>
    static Label CreateText(Label text)
    {
        text.Align = Anchors.Top;
        text.MaxSize = new(TextWidth, float.PositiveInfinity);
        return text;
    }
}
