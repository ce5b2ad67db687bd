using Engine;

namespace Framework;

/// <summary>
/// Shows one option of a list between a previous and a next arrow. What a step does is up to its owner.
/// </summary>
public class ArrowPicker : UIObject
{
    const float TextMargin = 12;

    readonly NameText optionLabel = new()
    {
        Anchor = Anchors.Fill, Size = new(-2 * TextMargin, 0), Align = Anchors.Centre,
        FontSize = 28, MinFontSize = 24, WordWrap = false,
    };
    readonly RoundButton previousArrow, nextArrow;
    readonly Refusal refusal;

    /// <param name="step">Called with -1 for the previous arrow, and with 1 for the next.</param>
    public ArrowPicker(Action<int> step, string name = "") : base(name)
    {
        Size = new(480, 72);
        refusal = new(optionLabel);
        previousArrow = CreateArrow("previous", () => step(-1));
        nextArrow = CreateArrow("next", () => step(1));
        Add(new Row
        {
            Anchor = Anchors.Fill, Align = Anchors.Left, Spacing = 16,
            Children =
            [
                previousArrow,
                new Panel
                {
                    Kind = PanelKind.Inset, Height = 62, Grow = 1, ClipsChildren = true, Children = [optionLabel],
                },
                nextArrow,
            ],
        });
    }

    /// <summary>The option that is shown.</summary>
    public Text Option { get => optionLabel.Text; set => optionLabel.Text = value; }

    /// <summary>Says to which sides there are further options.</summary>
    public void SetArrows(bool hasPrevious, bool hasNext)
    {
        previousArrow.Interactable = hasPrevious;
        nextArrow.Interactable = hasNext;
    }

    /// <summary>Answers a step beyond the first or last option.</summary>
    public void Refuse() => refusal.Play();

    /// <summary>Creates an arrow. Only a pointer needs it, as keys and sticks step the owner directly.</summary>
    static RoundButton CreateArrow(string icon, Action step) =>
        new RoundButton(icon) { OnSubmit = step }.ForPointerOnly();
}
