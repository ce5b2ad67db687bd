using System.Numerics;
using Engine;
using Framework;

namespace Game;

/// <summary>
/// The body of a sale bubble, with who the visitor is on one corner and the result on the other. It shows one thing at
/// a time: a search, its result, a special step, a question or the bag. It widens while it holds a pile of books.
/// </summary>
public sealed class SaleBubbleCard : TailedBubble
{
    const float NarrowWidth = 108, WideWidth = 188, BodyHeight = 90;
    const float ResizeSeconds = 0.22f, PopSeconds = 0.28f, SquashSeconds = 0.3f;
    const float IconX = NarrowWidth / 2, IconY = 46, SearchIconY = 54, SearchDotsY = 18;
    const float FadedAlpha = 0.35f;
    const int DotCount = 3;

    static readonly Vector2 iconSize = new(54), portraitSize = new(42), markSize = new(28);
    static readonly Vector2 pileFoot = new(134, 13);
    static readonly Picture bag = "icons/sale", question = "icons/question";
    static readonly Picture tick = "icons/confirm", cross = "icons/close";

    readonly Image icon = new() { Anchor = Anchors.BottomLeft, Pivot = new(0.5f), Size = iconSize };
    readonly Image portrait = new() { Size = portraitSize };
    readonly Image mark = new() { Size = markSize };
    readonly Image[] dots = [.. Enumerable.Range(0, DotCount).Select(CreateDot)];
    readonly UIObject dotRow, portraitBadge, resultBadge, soldOutBadge;
    readonly Tween widening;

    public SaleBubbleCard() : base("Card")
    {
        Size = new(NarrowWidth, BodyHeight);
        widening = new(this, ResizeSeconds, progress => Width = float.Lerp(NarrowWidth, WideWidth, progress))
        {
            Ease = Easing.InOutQuad,
            UsesScaledTime = true,
        };

        dotRow = new("Dots") { Anchor = Anchors.BottomLeft, Size = default, Children = dots };
        portraitBadge = CreateRoundel(portrait, Anchors.TopLeft, new(1, -9), diameter: 52);
        resultBadge = CreateRoundel(mark, Anchors.TopRight, new(-5, -5), diameter: 44);
        soldOutBadge = new CountBadge(0) { Anchor = Anchors.TopRight, Pivot = new(0.5f), Offset = new(-6, -6) };
        Add(new UIObject("Content")
        {
            Anchor = Anchors.Fill,
            Children = [icon, dotRow, Pile, portraitBadge, resultBadge, soldOutBadge],
        });
        Pile.OnLanded += () => Squash(icon, strength: 0.22f);
    }

    public BookPile Pile { get; } = new() { Anchor = Anchors.BottomLeft, Offset = pileFoot };

    /// <summary>Whether the bubble shows a search that has not come to its result yet.</summary>
    public bool IsSearching { get; private set; }

    /// <summary>Shows a visitor's icon on the bubble's corner, or nothing.</summary>
    public void SetPortrait(Picture? picture)
    {
        portrait.Picture = picture;
        portraitBadge.Active = picture is not null;
    }

    /// <summary>Empties the bubble and shows three pale dots, for a visitor who has just arrived.</summary>
    public void ShowArrival()
    {
        Pile.Clear();
        widening.Rewind();
        ShowIcon(null);
        ShowDots(filled: 0, IconY);
    }

    /// <summary>Shows the genre that the visitor is looking for, and below it how far the search has come.</summary>
    /// <param name="progress">From 0 (just begun) to 1 (about to be decided).</param>
    public void ShowSearch(Genre genre, float progress)
    {
        if (!IsSearching)
        {
            ShowIcon(GetIcon(genre));
            icon.Offset = new(IconX, SearchIconY);
        }

        IsSearching = true;
        ShowDots(Math.Clamp((int)MathF.Round(progress * DotCount), 1, DotCount), SearchDotsY);
    }

    /// <summary>Shows the icon of a genre and nothing else.</summary>
    public void ShowGenre(Genre genre) => ShowIcon(GetIcon(genre));

    /// <summary>Shows one icon in the middle of the bubble. The icon pops up unless it is there already.</summary>
    public void ShowIcon(Picture? picture)
    {
        bool isNew = picture != icon.Picture || icon.Alpha < 1;
        Tween.FinishAll(icon);
        icon.Picture = picture;
        icon.Alpha = 1;
        icon.Offset = new(IconX, IconY);
        if (isNew) Pop(icon);

        IsSearching = false;
        dotRow.Active = false;
        resultBadge.Active = false;
        soldOutBadge.Active = false;
    }

    /// <summary>Ticks the shown genre off and makes room for the pile of books.</summary>
    public void ShowSuccess()
    {
        ShowMark(tick);
        ShowPile();
    }

    /// <summary>Fades the shown genre and marks it with a cross, or with a 0 if the shelves have none of it.</summary>
    public void ShowFailure(bool isSoldOut)
    {
        if (isSoldOut) Pop(soldOutBadge);
        else ShowMark(cross);

        FadeIcon();
    }

    /// <summary>Lets the shown icon go pale, for something that the visitor has given up on.</summary>
    public void FadeIcon() =>
        Tween.Run(icon, PopSeconds, progress => icon.Alpha = float.Lerp(1, FadedAlpha, progress), usesScaledTime: true);

    /// <summary>Shows a question mark, for which the visitor puts the pile of books aside.</summary>
    public void ShowQuestion()
    {
        ShowIcon(question);
        Pile.FadeTo(0);
        widening.PlayBackwards();
    }

    /// <summary>Shows a bag, packs the pile of books into it, and narrows the bubble again.</summary>
    public void ShowBag()
    {
        ShowIcon(bag);
        ShowPile();
        Pile.Collapse(icon.Offset - pileFoot, onPacked: isLast =>
        {
            Squash(icon, strength: 0.25f);
            if (!isLast) return;

            SaleSounds.Play("sound_Bag", this);
            widening.PlayBackwards();
        });
    }

    protected override void DrawAllStates(UIBatcher batcher)
    {
        base.DrawAllStates(batcher);

        var specialSteps = CMSManager.GetAtomsOfType<SaleTestProvider>()
            .Select(static provider => (provider.saleTest as GenericSaleTestCreator)?.saleTest as SpecialSaleStep);
        var archetypes = CMSManager.AllAssets.OfType<BaseArchetype>();

        DrawEach([bag, question, .. GenreUtility.All.Select(GetIcon)], iconSize);
        DrawEach(specialSteps.Select(static step => step?.sprite), iconSize);
        DrawEach(archetypes.Select(static archetype => archetype.icon), portraitSize);
        DrawEach([tick, cross], markSize);

        void DrawEach(IEnumerable<Picture?> pictures, Vector2 size)
        {
            foreach (var picture in pictures.OfType<Picture>()) batcher.Draw(picture, new(default, size), Colour.White);
        }
    }

    static Picture? GetIcon(Genre genre) => genre is Genre.None or Genre.All ? null : genre.ToSprite();

    static Image CreateDot(int index) => new("kit/dot") { Size = new(14), Offset = new((index - 1) * 20, 0) };

    static Image CreateRoundel(Image content, Anchors corner, Vector2 offset, float diameter) => new("kit/roundel")
    {
        Anchor = corner, Pivot = new(0.5f), Offset = offset, Size = new(diameter), Children = [content],
    };

    static void Pop(UIObject element)
    {
        Tween.FinishAll(element);
        element.Active = true;
        if (UIMotion.IsReduced) return;

        Tween.Run(
            element, PopSeconds, progress => element.LocalScale = new(float.Lerp(0.3f, 1, progress)), Easing.OutBack,
            usesScaledTime: true);
    }

    /// <summary>Makes an element give under a blow from above and spring back.</summary>
    static void Squash(UIObject element, float strength)
    {
        if (UIMotion.IsReduced) return;

        Tween.FinishAll(element);
        Tween.Run(
            element, SquashSeconds, swing => element.LocalScale = new(1 + strength * swing, 1 - strength * swing, 1),
            Easing.Punch(swings: 1), usesScaledTime: true);
    }

    void ShowPile()
    {
        Pile.FadeTo(1);
        widening.Play();
    }

    void ShowMark(Picture picture)
    {
        mark.Picture = picture;
        Pop(resultBadge);
    }

    void ShowDots(int filled, float y)
    {
        dotRow.Active = true;
        dotRow.Offset = new(IconX, y);
        for (int i = 0; i < DotCount; i++) dots[i].Colour = i < filled ? UIColours.Ink : UIColours.Kraft;
        if (filled > 0) Pop(dots[filled - 1]);
    }
}
