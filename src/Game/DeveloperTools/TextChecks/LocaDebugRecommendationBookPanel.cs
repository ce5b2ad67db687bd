/*
 * Applies the chosen book to the display in the world, and lists which attributes that book has.
 * The two halves meet only through the display's static event: Apply does not write the tag list,
 * which changes when the event calls UpdateTagText. That subscription lasts from Setup to Dispose,
 * while the books are collected at each showing and, as long as the panel is shown, at each change
 * of language.
 */
using Engine;
using Framework;

namespace Game;

/// <summary>
/// The window that shows any book on the note of the screen for advice. Beside it, all attributes of books are listed
/// with a sample sentence each, those of the shown book first.
/// </summary>
public sealed class LocaDebugRecommendationBookPanel : LocaDebugAssetPanel<BookProfile>
{
    const float TagListHeight = 560;

    readonly BookAttribute[] _attributes = [.. CMSManager.AllAssets.OfType<BookAttribute>()];
    readonly SmallText tagText = new() { FontSize = 21 };
    readonly ScrollView tagTextParent;

    public LocaDebugRecommendationBookPanel() : base("Books", "Book")
    {
        Window.Anchor = Anchors.TopLeft;
        AddButtons(("Show or hide tags", ToggleTags));
        tagTextParent = Rows.Add(new ScrollView("Tags") { Height = TagListHeight, Content = tagText });
        UpdateTagText(null);
    }

    public void ToggleTags() => tagTextParent.Active = !tagTextParent.Active;

    protected override void Setup() => BookProfileSelectionDisplay.onApplyingBookProfile += UpdateTagText;
    protected override void Dispose() => BookProfileSelectionDisplay.onApplyingBookProfile -= UpdateTagText;

    protected override void OnShown()
    {
        CollectBookProfiles();
        LocalizationManager.onLanguageChanged += CollectBookProfiles;
    }

    protected override void OnHidden() => LocalizationManager.onLanguageChanged -= CollectBookProfiles;

    protected override void Apply(BookProfile book)
    {
        // A book without main genres is shown as Crime. One with several gets a random one of
        // them, so choosing it again may show another genre.
        var genre = book.mainGenres.Length > 0 ? Cards.RandomEntry(book.mainGenres) : Genre.Crime;
        World.Get<BookProfileSelectionDisplay>()?.Apply(book, genre);
    }

    /// <summary>Returns the attributes with their sample sentences: first the book's own, then all others.</summary>
    public static string DescribeTags(IEnumerable<BookAttribute> attributes, BookProfile? book)
    {
        List<string> included = ["<b><u><size=120%>Included Tags</size></u></b>"];
        List<string> excluded = ["<b><u><size=120%>Not Included Tags</size></u></b>"];
        foreach (var attribute in attributes)
        {
            string name = attribute.attributeName.GetPropertyClean();
            // With no book the comparison is false, so all attributes land in the second list, as
            // they do when the constructor passes null.
            var list = book?.HasAttribute(attribute) == true ? included : excluded;
            string sample = attribute.GetSampleSentence().AdjustCapitalization(uppercase: true);
            list.Add($"<u><b>{name}</b></u>: {sample}");
        }

        return string.Join(" \n", included) + "\n" + string.Join("\n", excluded);
    }

    void CollectBookProfiles()
    {
        // A book that several maps offer is listed once. The titles, and with them the order,
        // depend on the language, so a change of language needs a new list.
        var books = CMSManager.GetAtomsOfType<BookProfileMap>().SelectMany(static map => map.GetAvailableBooks());
        SetEntries(books.Distinct(), static book => book.GetTitleLocalized());
    }

    void UpdateTagText(BookProfile? book) => tagText.Text = Text.Computed(() => DescribeTags(_attributes, book));
}
