using Engine;
using Framework;

namespace Game;

/// <summary>The note about the selected book: its cover, title, author, blurb, genre and price.</summary>
public sealed class BookProfileSelectionDisplay : AdviceNote
{
    const float LargeUICoverScale = 0.64f, MinCoverScale = 0.3f;
    const float NudgeDegrees = 3;

    readonly ScriptableToggle isCurrentBookFake = CMSManager.Get<ScriptableToggle>("toggle_IsCurrentBookFake");

    readonly BookCover cover = new(CoverHeight);
    readonly UIObject coverSpace;
    readonly Label metadataTarget = new SmallText { FontSize = 24, LineSpacing = -2 };
    readonly Label descriptionTarget = new BodyText
    {
        Height = 0, Grow = 1, MinFontSize = 24, LargeFontSize = 36, LineSpacing = -2,
    };

    readonly Image iconTarget = new() { Size = new(42, 42) };
    readonly Label genreName = new NameText { FontSize = 26, WordWrap = false, Grow = 1 };
    readonly SolidRectangle colorTarget = new() { Height = 4 };
    readonly Label price = new NumberText { WordWrap = false };

    readonly Label titleTarget = new NumberText
    {
        Height = 112, FontSize = 34, MinFontSize = 26, LineSpacing = -5, Align = Anchors.Left,
        Hyphenator = static title => title,             // any word fits on a line
        Components = [ObjectAdjuster.ForMobileUI(new SetRectHeight(Auto), new SetMinMaxFontSize(35, 35))],
    };

    readonly Tag matureReadingIndicator = new(Text.Key("Mature_Reading"))
    {
        Anchor = Anchors.Top, Offset = new(0, -16), LocalAngles = new(0, 0, 4),
    };

    readonly Tag ownedIndicator = new(
        new NameText(Text.Key("Advice_Owns_This")) { FontSize = 24, Colour = UIColours.Stamp })
    {
        Name = "Owned", Anchor = Anchors.Centre, LocalAngles = new(0, 0, -4),
    };

    public BookProfileSelectionDisplay() : base("SelectedBook")
    {
        Height = MaxHeight;
        Active = false;
        coverSpace = Lines.Add(new UIObject
        {
            Height = CoverHeight - 12, Children = [cover, matureReadingIndicator, ownedIndicator],
        });
        Lines.Add(titleTarget);
        Lines.Add(metadataTarget);
        Lines.Add(descriptionTarget);
        Lines.Add(colorTarget);
        Lines.Add(new Row
        {
            Spacing = 7, Align = Anchors.Left,
            Children = [iconTarget, genreName, new Image("icons/money") { Size = new(42, 42) }, price],

            // On the last line, because the texts above have to change their sizes first.
            Components = [ObjectAdjuster.ForMobileUI(new EventOnDo(FitCover), new EventOnUndo(FitCover))],
        });
    }

    /// <summary>Raised with the book that the note is about to show, or with null before it hides.</summary>
    public static event Action<BookProfile?>? onApplyingBookProfile;

    /// <summary>Shows a book as it stands under a genre, or hides the note for null.</summary>
    /// <param name="isOwned">Whether the visitor owns the book, and so will not take it.</param>
    public void Apply(BookProfile? book, Genre genre, bool isOwned = false)
    {
        onApplyingBookProfile.InvokeSafely(book, this);
        isCurrentBookFake.SetState(book is { isFake: true });
        if (book is null)
        {
            if (Active && !IsLeavingSelf) this.Fold();
            return;
        }

        cover.Show(book, genre);
        titleTarget.Text = Text.Computed(book.GetTitleAndSubtitle);
        descriptionTarget.Text = book.description;
        metadataTarget.Text = Text.Key(book.pages > 0 ? "Advice_Metadata" : "Advice_Metadata_No_Pages")
            .With([.. book.GetReplacementPairs()]);
        matureReadingIndicator.Active = book.IsMatureReading;
        ownedIndicator.Active = isOwned;
        iconTarget.Picture = genre.ToSprite();
        genreName.Text = Text.Key(genre.ToSpriteKey());
        colorTarget.Colour = genre.ToColor();
        price.Text = Text.Number((int)Inventory.MoneyPerBook.GetValue());
        FitCover();

        if (Active && !IsLeavingSelf) Nudge();
        else this.Unfold();
    }

    /// <summary>Fills the hidden note with a text whose letters are to be rasterized ahead of time.</summary>
    public void ShowSample(Text sample)
    {
        metadataTarget.Text = sample;
        descriptionTarget.Text = sample;
    }

    /// <summary>Makes the cover smaller in the large UI, and smaller still if the blurb needs the room.</summary>
    void FitCover()
    {
        float scale = SettingID.UpscaleUI.GetValue(false) ? LargeUICoverScale : 1;
        SetCoverScale(scale);
        while (descriptionTarget.IsOverflowing && scale > MinCoverScale) SetCoverScale(scale -= 0.04f);
    }

    void SetCoverScale(float scale)
    {
        cover.LocalScale = new(scale);
        coverSpace.Height = CoverHeight * scale - 12;
        LayOut();
    }

    /// <summary>Tips the cover, so that a change of book is seen from the corner of the eye.</summary>
    void Nudge()
    {
        if (UIMotion.IsReduced) return;

        Tween.StopAll(cover);
        Tween.Run(cover, UIMotion.UnfoldSeconds, Straighten, Easing.OutBack);

        void Straighten(float progress) => cover.LocalAngles = new(0, 0, NudgeDegrees * (1 - progress));
    }
}
