using Engine;
using Framework;

namespace Game;

/// <summary>An asset that is the page of a person.</summary>
public sealed class CharacterPageTemplate : JournalPageTemplate
{
    /// <summary>Whom the page is about. Its text is the best one that the character has for a screen.</summary>
    public required Character spreadCharacter;

    /// <summary>A fixed dialogue whose node is the page's text instead, or null.</summary>
    public DialogSnippet? _snippetBase;

    public override bool ShowsChallenges => true;

    public override JournalPage CreatePage() => new CharacterPage(this);
}

/// <summary>
/// The journal's page about a person: a live figure, where the player last met them, their story so far, what they
/// read, and what they do for the shop.
/// </summary>
public sealed class CharacterPage : JournalPage
{
    const float TextTop = 256, TextBottom = 630;
    const float PaperTop = 112;                 // hats may rise above the arch, but not out of the book

    readonly Character character;
    readonly DialogSnippet? fixedText;
    readonly CharacterPortraitDisplay portrait;
    readonly Ribbon name = new(Text.None, isTeal: true);
    readonly NameText summary = new() { LargeFontSize = 36 };
    readonly BodyText story = new() { Height = 0, Grow = 1, FontSize = 30, MinFontSize = 26, LargeFontSize = 38 };
    readonly CharacterLastSeenIndicator lastSeen;
    readonly FavouriteGenres favouriteGenres;
    readonly ShopEffectNote shopEffect = new() { Size = new(316, 320) };
    readonly PageChallenges challenges;

    public CharacterPage(CharacterPageTemplate template) : base(template)
    {
        character = template.spreadCharacter;
        fixedText = template._snippetBase;
        lastSeen = new(character) { Width = ColumnWidth };
        favouriteGenres = new() { Size = new(372, 320) };
        challenges = new(Name, room: 1);
        portrait = new() { character = character };

        PlaceLeft(CreatePortrait(), 0, PaperTop);
        PlaceLeft(name, 38, 764);
        PlaceLeft(lastSeen, 0, 912);

        PlaceRight(new PageHeading(Text.Key("Journal_So_Far")), 0, PageHeading.Top);
        PlaceRight(new Column
        {
            Size = new(ColumnWidth, TextBottom - TextTop), Spacing = 16, Align = Anchors.StretchTop,
            Children = [summary, story],
        }, 0, TextTop);
        PlaceRight(favouriteGenres, 0, 648);
        PlaceRight(shopEffect, 388, 648);
        PlaceRight(challenges, 0, 694);
        ShowTextOn(new NewspaperArticleDialogView { h1 = name.Title, h2 = summary, body = story });
    }

    public override JournalPageType PageType => JournalPageType.Character;

    public override void ApplyContent()
    {
        PrintText(fixedText ?? character.GetDialogSnippet(DialogContext.CreateUIContext()));
        lastSeen.Refresh();
        challenges.ScrollToNew();

        // A challenge takes the place of the notes.
        favouriteGenres.Active = shopEffect.Active = !challenges.HasAny;
        if (challenges.HasAny) return;

        favouriteGenres.Show(character);
        shopEffect.Show(character);
    }

    public override Task Prepare() => Task.WhenAll(base.Prepare(), portrait.Prepare());

    public override NavigatableElement? GetDefaultElement() => challenges.GetDefaultElement();
    public override int CountNew() => challenges.CountNew();

    UIObject CreatePortrait() => new("Portrait")
    {
        Size = new(ColumnWidth, 800), ClipsChildren = true,
        Children =
        [
            new UIObject
            {
                Anchor = Anchors.TopLeft, Offset = new(62, PaperTop - 180), Size = new(580, 686),
                Components = [portrait],
            },
        ],
    };
}
