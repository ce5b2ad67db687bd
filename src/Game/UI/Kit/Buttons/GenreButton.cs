/*
 * Draws a genre as a book that slides right when pointed at or selected. Changes of state and of
 * IsSelected both lead to Pull, which tweens the shift through Move. Move stores it in way for
 * Draw and gives the content the same offset, so face and content travel together.
 */
using Engine;

namespace Game;

/// <summary>A book seen from its back: the genre, and how many of its kind there are.</summary>
public class GenreButton : PaperButton
{
    const float Pointed = 8, Pulled = 26, Thickness = 8;

    readonly string face;
    readonly Row content;
    readonly NumberText count = new(Text.Number(0)) { FontSize = 28 };
    Tween? motion;
    float way;

    public GenreButton(Genre genre) : base(genre.ToString())
    {
        face = "kit/genre-" + genre.ToString().ToLowerInvariant();
        Size = new(368, 78);
        Add(content = new Row
        {
            Anchor = Anchors.Fill, Align = Anchors.Left, Spacing = 14, Padding = new(44, 0, 20, Thickness),
            Children =
            [
                new Image("kit/roundel") { Size = new(60, 60), Children = [new Image(genre.ToSprite()) { Size = new(42, 42) }] },
                new NameText(Text.Key($"Genre_{genre}")) { Grow = 1, Colour = UIColours.GetTextColourOn(genre.ToColor()) },
                new Tag(count),
            ],
        });
    }

    public int Count
    {
        get;
        set
        {
            field = value;
            count.Text = Text.Number(value);
            count.Colour = value == 0 ? UIColours.Warning : UIColours.Ink;
        }
    }

    /// <summary>Pulled out of the pile.</summary>
    public bool IsSelected { get; set { field = value; Pull(); } }

    protected override void OnStateChanged()
    {
        base.OnStateChanged();
        Pull();
    }

    protected override void Draw(UIBatcher painter)
    {
        var place = Rectangle;
        painter.Draw(IsSelected ? face + "-selected" : face, place with { X = place.X + way }, Colour.White);
    }

    /// <summary>
    /// Has to name the same pictures as Draw; the slide plays no part here.
    /// </summary>
    protected override void DrawAllStates(UIBatcher painter)
    {
        painter.Draw(face, Rectangle, Colour.White);
        painter.Draw(face + "-selected", Rectangle, Colour.White);
    }

    /// <summary>
    /// Selection outranks the state: the goal is 26 if selected, 0 in Normal, and 8 in other
    /// states, Disabled included. Starting from way lets an interrupted slide go on without a jump,
    /// for instance from 12 back to 0.
    /// </summary>
    void Pull()
    {
        float from = way, to = IsSelected ? Pulled : State == ControlState.Normal ? 0 : Pointed;
        motion?.Stop();
        motion = Tween.Run(this, UIMotion.HoverSeconds, share => Move(float.Lerp(from, to, share)));
    }

    void Move(float to)
    {
        way = to;
        content.Offset = new(way, 0);
        RequestRedraw();
    }
}
