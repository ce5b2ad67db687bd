/*
 * Builds the dialogue box once, in the constructor, and leaves its running to the DialogViewMain
 * created there. Portrait, name, bubbles and answers are placed in one frame, which the view's
 * show and hide events switch on and off. A submit on the bubbles goes back to the view, which
 * finishes the line or moves on.
 */
using System.Numerics;
using Engine;

namespace Game;

/// <summary>
/// The dialogue box along the bottom of every screen: the portrait and name of the speaker, the line, the answers, and
/// the shop that a character may open.
/// </summary>
public sealed class DialogBox : UIObject
{
    const int MaxAnswers = 4;

    static readonly Vector2 frameSize = new(1920, 1080);

    readonly UIObject frame = new("Frame") { Anchor = Anchors.Bottom, Size = frameSize, Active = false };

    public DialogBox() : base("Dialogue")
    {
        Anchor = Anchors.Fill;
        var portraitRoot = new UIObject("Portrait") { Size = new(340, 402) };
        var nameText = new Title { Name = "Speaker" };
        var portraitBubble = CreateBubble("Line", "kit/bubble-line");
        var nonPortraitBubble = CreateBubble("Narration", "kit/panel-card");
        var bubbles = new UIObject("Bubbles") { Size = new(808, 230), Children = [portraitBubble, nonPortraitBubble] };
        var bubbleElement = new NavigatableElement { showOutline = false, cancelBehavior = null };
        bubbles.Add(bubbleElement);

        Place(portraitRoot, 72, 632);
        Place(bubbles, 460, 800);
        Place(nameText, 436, 764);
        // The list at index n holds n + 1 answers, so each count up to MaxAnswers has its own
        // bubbles and layout.
        OptionListBubbles[] lists = [.. Enumerable.Range(1, MaxAnswers).Select(CreateAnswers)];
        Add(frame);

        View = new()
        {
            portraitRoot = portraitRoot,
            characterNameText = nameText,
            mainBubbleNavigatable = bubbleElement,
            portraitBubble = portraitBubble,
            nonPortraitBubble = nonPortraitBubble,
            optionLists = lists,
        };
        // Set only now, because the view needs the element to be built and the element needs the
        // view's method.
        bubbleElement.onSubmit = new(View.ContinueLine);
        View.startedShowingDialog += () => frame.Active = true;
        View.finishedShowingDialog += () => frame.Active = false;
        // The view and the lists stay outside the frame, so switching it off does not deactivate
        // them.
        Add(View);
        foreach (var list in lists) Add(list);
        Add(new DialogShopManager([]));
    }

    public DialogViewMain View { get; }

    static MainDialogBubble CreateBubble(string name, Picture background) => new(
        name,
        new Image(background) { Anchor = Anchors.Fill },
        new BodyText { Anchor = Anchors.Fill, Size = new(-80, -60), FontSize = 34, MinFontSize = 28 },
        new Image("kit/dot") { Anchor = Anchors.BottomRight, Size = new(24, 24), Offset = new(-30, 24) })
    {
        Anchor = Anchors.Fill,
    };

    OptionListBubbles CreateAnswers(int count)
    {
        var answers = new DialogResponseBubble[count];
        for (int i = 0; i < count; i++)
        {
            answers[i] = new($"Answer {i + 1} of {count}") { Size = new(510, 84) };
            // The last answer stays at 946 and the others stack upwards, 102 apart: three answers
            // lie at 742, 844 and 946.
            Place(answers[i], 1316, 946 - 102 * (count - 1 - i));
        }
        return new(answers);
    }

    void Place(UIObject element, float left, float top)
    {
        element.Anchor = Anchors.TopLeft;
        // The top is measured downwards from the frame's upper edge, but offsets count upwards,
        // hence the minus.
        element.Offset = new(left, -top);
        frame.Add(element);
    }
}
