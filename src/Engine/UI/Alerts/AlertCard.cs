using System.Numerics;

namespace Engine;

/// <summary>The modal dialog of an alert: a card with a title, a message and buttons over a dimmed screen.</summary>
sealed class AlertCard : SolidRectangle
{
    const float MinCardWidth = 640;     // only long button captions make the card wider
    const float SidePadding = 44;

    static readonly Colour scrimColour = "#2E2A3AB0";
    static readonly Colour cardColour = "#F6EBD6";
    static readonly Colour textColour = "#2E2A3A";
    static readonly Colour edgeColour = "#CDB48A";
    static readonly Colour buttonColour = "#FFF8EA";
    static readonly Colour highlightColour = "#F2B541";

    static readonly Picture roundedRectangle = Picture.Parse("alert", """
        <svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 40 40" data-slice="16 16 16 16">
          <rect width="40" height="40" rx="12" fill="#FFFFFF"/>
        </svg>
        """);

    public AlertCard(Text title, Text text, AlertButton[] buttons, Action<AlertButton> close)
    {
        Anchor = Anchors.Fill;
        Colour = scrimColour;
        IsHitTarget = true;

        Button[] controls =
            [.. buttons.Select(button => new CardButton(button.Label) { OnSubmit = () => close(button) })];
        Add(new Background
        {
            Children =
            [
                new Column
                {
                    MinSize = new(MinCardWidth, 0), Padding = new(SidePadding, 36),
                    Spacing = 18, Align = Anchors.StretchTop,
                    Children =
                    [
                        CreateLabel(title, 34, FontWeight.ExtraBold),
                        CreateLabel(text, 28, FontWeight.Medium),
                        new UIObject { Height = 6 },
                        new Row { Spacing = 16, Align = Anchors.Left, Children = controls },
                    ],
                },
            ],
        });
        Add(new Modal());
        Add(new AlertInput(controls, Array.FindIndex(buttons, static button => button.IsPreselected)));
    }

    static Label CreateLabel(Text text, float size, FontWeight weight) => new(text)
    {
        FontSize = size, Weight = weight, Colour = textColour,
        MaxSize = new(MinCardWidth - 2 * SidePadding, float.PositiveInfinity),
    };

    /// <summary>The rounded background of an alert dialog, with a darker edge below it.</summary>
    sealed class Background : UIObject
    {
        const float Thickness = 8;

        protected internal override void Draw(UIBatcher batcher)
        {
            batcher.Draw(roundedRectangle, Rectangle with { Y = Rectangle.Y - Thickness }, edgeColour);
            batcher.Draw(roundedRectangle, Rectangle, cardColour);
        }
    }

    /// <summary>A button of an alert dialog, highlighted while it is selected or under the pointer.</summary>
    sealed class CardButton : Button
    {
        const float Outline = 3, Border = 7;
        const float Margin = 28;

        public CardButton(Text label) : base(label.Resolve(variant: 0))
        {
            Height = 68;
            MinSize = new(160, 0);
            Add(CreateLabel(label, 28, FontWeight.Bold));
        }

        protected override void OnStateChanged() => RequestRedraw();
        protected override float MeasureWidth() => base.MeasureWidth() + 2 * Margin;

        protected internal override void Draw(UIBatcher batcher)
        {
            bool isHighlighted = State != ControlState.Normal;
            batcher.Draw(roundedRectangle, Rectangle, isHighlighted ? textColour : edgeColour);
            if (isHighlighted) batcher.Draw(roundedRectangle, GetFace(Outline), highlightColour);
            batcher.Draw(roundedRectangle, GetFace(isHighlighted ? Border : Outline), buttonColour);
        }

        Rectangle GetFace(float margin) =>
            new(Rectangle.BottomLeft + new Vector2(margin), Rectangle.Size - new Vector2(2 * margin));
    }
}
