using System.Numerics;
using Engine;
using Framework;

namespace Game;

/// <summary>A label for a book that the visitor owns. Its tooltip tells what that book is about.</summary>
public sealed class PreviousFavoriteBookDisplay : Tag
{
    // The text ends before the buttons begin. The longest titles take three lines in the large UI.
    static readonly Vector2 textSize = new(420, 64), largeUITextSize = new(404, 120);

    readonly Tooltip tooltipTarget = new() { tooltipType = TooltipType.Immediate };
    readonly Image imageTarget;
    readonly Label title;

    public PreviousFavoriteBookDisplay() : this(
        new Image { Size = new(42, 42) },
        new NameText
        {
            FontSize = 24, LineSpacing = -5, Align = Anchors.Left,
        })
    { }

    PreviousFavoriteBookDisplay(Image icon, Label title) : base(icon, title)
    {
        Name = "FormerFavourite";
        MinSize = new(0, 76);
        imageTarget = icon;
        this.title = title;
        Add(tooltipTarget);
    }

    /// <summary>
    /// Shows the selected book if the visitor owns it, and otherwise the first one that they own. The label is hidden if
    /// they own none, or none that the language has.
    /// </summary>
    public void UpdateDisplay(RecommendationRequest request, BookProfile? selectedBook)
    {
        var book = request.mentionedBooks
            .Where(static book => book.IsAvailableInLanguage())
            .OrderByDescending(book => book == selectedBook)
            .FirstOrDefault();
        bool isAnother = !Active || book != tooltipTarget.GetTooltip();
        tooltipTarget.SetTooltipAsset(book);
        Active = book is not null;
        if (book is null) return;

        if (isAnother) imageTarget.Picture = Cards.RandomEntry(book.mainGenres).ToSprite();
        title.MaxSize = SettingID.UpscaleUI.GetValue(false) ? largeUITextSize : textSize;
        title.Text = Text.Key("Advice_Owned").With(book.GetTitlePairs());
        if (book == selectedBook) this.Unfold();
    }
}
