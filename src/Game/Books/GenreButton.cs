using Engine;
using Framework;

namespace Game;

/// <summary>A button shaped like a book spine that shows a genre's icon and name and a count of its books.</summary>
public class GenreButton : PaperButton
{
    const float HoverShift = 8, SelectedShift = 26;         // to the right
    const float Thickness = 8;                              // of the lower edge in the picture

    readonly Genre genre;
    readonly Picture picture, selectedPicture;
    readonly Row content;
    readonly NumberText countLabel = new(Text.Number(0)) { FontSize = 28 };
    Tween? shiftTween;
    float shift;

    public GenreButton(Genre genre) : base(genre.ToString())
    {
        this.genre = genre;
        picture = $"kit/genre-{genre.ToLowerName()}";
        selectedPicture = $"{picture}-selected";
        Size = new(424, 78);

        Caption = new(Text.Key(genre.ToSpriteKey()))
        {
            Grow = 1, Align = Anchors.Left, MinFontSize = 24, WordWrap = false,
        };
        content = Add(new Row
        {
            Anchor = Anchors.Fill, Align = Anchors.Left, Spacing = 6, Padding = new(40, 0, 10, Thickness),
            Children =
            [
                new Image("kit/roundel") { Size = new(60, 60), Children = [new GenreIcon(genre, size: 42)] },
                Caption,
                new Tag(countLabel),
            ],
        });
        Add(new GenreColourListener(ShowColour) { genre = genre });
    }

    /// <summary>The number of books shown on the genre button. Zero is shown in the warning colour.</summary>
    public int Count
    {
        get;
        set
        {
            field = value;
            countLabel.Text = Text.Number(value);
            countLabel.Colour = value == 0 ? UIColours.Warning : UIColours.Ink;
        }
    }

    /// <summary>Whether the genre button is drawn as selected, pulled sideways out of its pile.</summary>
    public bool IsSelected
    {
        get;
        set
        {
            field = value;
            AnimateShift();
        }
    }

    /// <summary>The genre's name on the button.</summary>
    protected NameText Caption { get; }

    float TargetShift
    {
        get
        {
            if (IsSelected) return SelectedShift;
            return State == ControlState.Normal ? 0 : HoverShift;
        }
    }

    protected override void OnStateChanged()
    {
        base.OnStateChanged();
        AnimateShift();
    }

    protected override void Draw(UIBatcher batcher)
    {
        var bounds = Rectangle;
        var face = genre.Paint(IsSelected ? selectedPicture : picture);
        batcher.Draw(face, bounds with { X = bounds.X + shift }, Colour.White);
    }

    protected override void DrawAllStates(UIBatcher batcher)
    {
        batcher.Draw(genre.Paint(picture), Rectangle, Colour.White);
        batcher.Draw(genre.Paint(selectedPicture), Rectangle, Colour.White);
    }

    void ShowColour()
    {
        Caption.Colour = UIColours.GetTextColourOn(genre.ToColor());
        RequestRedraw();
    }

    void AnimateShift()
    {
        float from = shift;
        float to = TargetShift;
        shiftTween?.Stop();
        shiftTween = Tween.Run(this, UIMotion.HoverSeconds, progress => SetShift(float.Lerp(from, to, progress)));
    }

    void SetShift(float value)
    {
        shift = value;
        content.Offset = new(shift, 0);
        RequestRedraw();
    }
}
