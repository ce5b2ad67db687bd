namespace Game;

/// <summary>An asset that is the page of a person.</summary>
public sealed class CharacterPageTemplate : JournalPageTemplate
{
    public override JournalPage CreatePage() => new CharacterPage(this);
}

/// <summary>The journal's page about a person.</summary>
public sealed class CharacterPage : JournalPage
{
    public CharacterPage(CharacterPageTemplate template) : base(template)
    {
    }

    public override JournalPageType PageType => JournalPageType.Character;
}
