using Engine;
using Framework;
using static Framework.InputActionIds;

namespace Game;

/// <summary>The buttons of the advice screen: to decline or recommend, and after the reply to leave.</summary>
public sealed class AnswerButtons : Row
{
    readonly Tag browsePrompt = new(
        new ButtonPrompt(UIHorizontal),
        new NameText(Text.Key("Advice_Browse"))
        {
            FontSize = 26,
            Components = [ObjectAdjuster.ForMobileUI(new SetEnabled(false))],       // no room beside the large buttons
        })
    {
        Height = 54,
    };

    readonly TextButton declineButton, recommendButton, closeButton;

    public AnswerButtons(Action recommend, Action decline, Action close) : base("Answers")
    {
        Anchor = Anchors.BottomRight;
        Offset = new(-64, 34);
        Spacing = 28;
        Align = Anchors.Right;
        Add(browsePrompt);
        declineButton = Add(new TextButton(Text.Key("Advice_Not_Today"))
        {
            Icon = "close", OnSubmit = decline, Hotkey = new(UICancel),
        });
        recommendButton = Add(new TextButton(Text.Key("Advice_Recommend"))
        {
            Icon = "heart", IsPrimary = true, MinSize = new(AdviceNote.ColumnWidth, 0), OnSubmit = recommend,
            Hotkey = new(UISubmit) { conditional = static () => !IsButtonFocused },
        });
        closeButton = Add(new TextButton(Text.Key("Advice_Close"))
        {
            Icon = "confirm", IsPrimary = true, MinSize = new(AdviceNote.ColumnWidth, 0), OnSubmit = close,
            Hotkey = new(UISubmit),
        });
        Add(new PromptSwitch(this));
    }

    /// <summary>The button that gets the focus from the lowest shelf.</summary>
    public NavigatableElement Navigatable => recommendButton.Navigatable;

    public bool CanRecommend
    {
        get => recommendButton.Interactable;
        set => recommendButton.Interactable = value;
    }

    // Then the submit button belongs to that button.
    static bool IsButtonFocused => NavigatableBase.currentElement.Alive is { Selected: true, Object: Button };

    /// <summary>Offers to decline, and to recommend once a book is selected.</summary>
    public void ShowChoice()
    {
        closeButton.Active = false;
        declineButton.Active = true;
        recommendButton.Active = true;
        CanRecommend = false;
    }

    /// <summary>Offers only to go back to the place.</summary>
    public void ShowClose()
    {
        declineButton.Active = false;
        recommendButton.Active = false;
        closeButton.Active = true;
    }

    /// <summary>Shows how to move along the shelves while the gamepad or the keys lead.</summary>
    sealed class PromptSwitch(AnswerButtons buttons) : Component
    {
        protected override void OnLateUpdate() =>
            buttons.browsePrompt.Active = buttons.declineButton.Active && !ControllerManager.IsUsingPointer;
    }
}
