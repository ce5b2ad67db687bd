using Engine;

namespace Framework;

/// <summary>
/// The row in a screen's upper right corner, from where buttons lead to the other screens. It fades away while
/// something asks for all of the player's attention.
/// </summary>
public sealed class ScreenCorner : Row
{
    static readonly GetNextInGroup sideways = new() { wrapAround = false };

    readonly GetNext4Directions navigation = new()
    {
        left = sideways, right = sideways, down = new GetNextDirection { wrapAround = false },
    };

    public ScreenCorner() : base("Corner")
    {
        Anchor = Anchors.TopRight;
        Offset = new(-72, -46);
        Spacing = 20;
        Align = Anchors.Right;

        Buttons = new()
        {
            Priority = 1, onCancel = new() { Active = false }, moveBehavior = navigation,
            selectBehaviour = new SelectClosestInGroup(),
        };
        Add(Buttons);

        var container = CMSManager.Get<ScriptableConditionContainer>("condition_ShowCorner");
        Add(new ConditionalCanvas(new ScriptableCondition { conditionContainer = container }));
    }

    /// <summary>The focusable buttons. Selecting the group moves the focus to the one nearest to it.</summary>
    public NavigatableGroup Buttons { get; }

    /// <summary>
    /// Whether the gamepad and the keyboard can give a button the focus. Else they have only the buttons' own
    /// shortcuts, so that a stray press opens nothing.
    /// </summary>
    public bool TakesFocus
    {
        init => Buttons.navigatableConditional = value ? null : static () => ControllerManager.IsUsingPointer;
    }

    /// <summary>Picks what gets the focus below the corner. By default it is the nearest element.</summary>
    public NavigationBehavior Below { init => navigation.down = value; }
}
