using System.Numerics;
using Engine;
using Framework;

namespace Game;

/// <summary>
/// The front cover of a book: one of its genre's designs, with the title on the label. In the large UI two lines stand
/// for the title, as the label has no room for large letters.
/// </summary>
public sealed class BookCover : Image
{
    const int DesignsPerGenre = 3;

    // In the units of the cover pictures, from their top left corner.
    static readonly Vector2 pictureSize = new(360, 484), labelCentre = new(191, 360), labelSize = new(204, 88);

    // Where a blank cover has lines in place of a title: their offsets from the label's centre, and their sizes.
    static readonly (Vector2 Offset, Vector2 Size)[] blankLines =
        [(new(0, 14), new(124, 9)), (new(0, -14), new(82, 9))];

    readonly Label title;
    readonly UIObject blankTitle;
    bool isBlank;

    public BookCover(float height)
    {
        float scale = height / pictureSize.Y;
        Size = pictureSize * scale;
        IsHitTarget = false;
        title = Add(new NameText
        {
            Anchor = Anchors.TopLeft, Pivot = new(0.5f), Offset = labelCentre * new Vector2(scale, -scale),
            Size = labelSize * scale, Align = Anchors.Centre, FontSize = MathF.Round(36 * scale), MinFontSize = 12,
            LineSpacing = -5, Hyphenator = LocalizationManager.HyphenateTitle,
        });
        blankTitle = Add(new UIObject("BlankTitle")
        {
            Anchor = Anchors.TopLeft, Pivot = new(0.5f), Offset = title.Offset, Size = title.Size, Active = false,
            Children =
            [
                .. blankLines.Select(line => new SolidRectangle
                {
                    Offset = line.Offset * scale, Size = line.Size * scale, Colour = UIColours.SoftInk,
                }),
            ],
        });
        Add(ObjectAdjuster.ForMobileUI(new EventOnDo(ShowTitle), new EventOnUndo(ShowTitle)));
    }

    /// <summary>
    /// Shows a book. A title always gets the same design, and none that shows an attribute which the book lacks.
    /// </summary>
    public void Show(BookProfile book, Genre genre)
    {
        var design = GetDesign(genre, Mathg.Modulo(Rng.Hash(book.name.ToHash()), DesignsPerGenre));
        bool isMisleading = CMSManager.GetAtomsOfType<BookAttribute>()
            .Any(attribute => attribute.cover == design && !book.HasAttribute(attribute));
        Picture = genre.Paint(isMisleading ? GetDesign(genre, 0) : design);
        title.Text = Text.Computed(book.GetTitleLocalized);
        isBlank = false;
        ShowTitle();
    }

    /// <summary>Shows a genre's first design with two lines in place of a title.</summary>
    public void ShowBlank(Genre genre)
    {
        Picture = genre.Paint(GetDesign(genre, 0));
        isBlank = true;
        ShowTitle();
    }

    protected override void DrawAllStates(UIBatcher batcher)
    {
        foreach (var genre in GenreUtility.All)
        {
            for (int design = 0; design < DesignsPerGenre; design++)
                batcher.Draw(genre.Paint(GetDesign(genre, design)), Rectangle, Colour.White);
        }
    }

    void ShowTitle()
    {
        blankTitle.Active = isBlank || SettingID.UpscaleUI.GetValue(false);
        title.Active = !blankTitle.Active;
    }

    static Picture GetDesign(Genre genre, int design) =>
        design == 0 ? $"covers/{genre.ToLowerName()}" : $"covers/{genre.ToLowerName()}-{design + 1}";
}
