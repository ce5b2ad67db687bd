using Engine;
using Framework;

namespace Game;

/// <summary>An asset that is the page of a person, the one whom its text is about.</summary>
public sealed class CharacterPageTemplate : JournalPageTemplate
{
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
    const float TextSize = 30, MinTextSize = 26;

    readonly Character character;
    readonly CharacterPortraitDisplay portrait;
    readonly Ribbon name = new(Text.None, isTeal: true);
    readonly NameText summary = new() { FontSize = TextSize };
    readonly BodyText story = new() { FontSize = TextSize };
    readonly Column text;
    readonly CharacterLastSeenIndicator lastSeen;
    readonly FavouriteGenres favouriteGenres;
    readonly ShopEffectNote shopEffect = new() { Size = new(316, 320) };
    readonly PageChallenges challenges;

    public CharacterPage(CharacterPageTemplate template) : base(template)
    {
        character = template.spreadCharacter!;
        lastSeen = new(character) { Width = 580 };
        favouriteGenres = new() { Size = new(372, 320) };
        text = new() { Width = ColumnWidth, Spacing = 16, Align = Anchors.StretchTop, Children = [summary, story] };
        challenges = new(Name);
        portrait = new() { character = character };

        PlaceLeft(CreatePortrait(), 0, PaperTop);
        PlaceLeft(name, 38, 764);
        PlaceLeft(lastSeen, 62, 912);

        PlaceRight(new PageHeading(Text.Key("Journal_So_Far")), 0, PageHeading.Top);
        PlaceRight(text, 0, TextTop);
        PlaceRight(favouriteGenres, 0, 648);
        PlaceRight(shopEffect, 388, 648);
        PlaceRight(challenges, 0, 694);
        ShowTextOn(new NewspaperArticleDialogView { h1 = name.Title, h2 = summary, body = story });
    }

    public override JournalPageType PageType => JournalPageType.Character;

    public override void ApplyContent()
    {
        base.ApplyContent();
        FitText();
        lastSeen.Refresh();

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

    /// <summary>Sets the text in the largest type in which it ends above the notes.</summary>
    void FitText()
    {
        for (float size = TextSize; size >= MinTextSize; size--)
        {
            story.FontSize = size;
            text.LayOut();
            if (text.Height <= TextBottom - TextTop) return;
        }
    }
}
