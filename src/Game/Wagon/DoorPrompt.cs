using System.Numerics;
using Engine;
using Framework;

namespace Game;

/// <summary>
/// The button over a door that waits: a hand on a roundel, which beckons, with a verb below it. It follows its door,
/// and stays at the edge of the screen when the door is out of view.
/// </summary>
sealed class DoorPrompt : PaperButton
{
    const float Diameter = 112;
    const float SideMargin = 270, Margin = 150;     // the sides of the screen belong to counters and icons
    const float BeckonSeconds = 1.4f, BeckonSwell = 0.07f, HoverSwell = 0.14f;

    readonly SceneObject door;
    readonly UIObject roundel;
    readonly ButtonPrompt submitPrompt = new(InputActionIds.UISubmit) { Active = false };

    /// <param name="door">The object in the middle of the door. The button takes its name.</param>
    public DoorPrompt(SceneObject door, Text verb) : base(door.Name)
    {
        this.door = door;
        Size = new(Diameter);
        Active = false;
        this.Navigatable.selectOnEnable = true;     // or the focus would stay with a visitor who is walking away

        roundel = Add(new Image("kit/roundel")
        {
            Anchor = Anchors.Fill, IsHitTarget = false,
            Children = [new Image("icons/hand") { Size = new(68, 68), Offset = new(0, 3), IsHitTarget = false }],
        });
        Add(new Tag(new NameText(verb) { FontSize = 26 }, submitPrompt)
        {
            Anchor = Anchors.Bottom, Pivot = new(0.5f, 1), Offset = new(0, -22), Height = 60,
        });
        Add(new Follower(this));
    }

    /// <summary>Whether the pointer is over the door itself, which highlights the button as well.</summary>
    public bool IsDoorHovered { get; set; }

    public void Show()
    {
        IsDoorHovered = false;
        this.FadeIn(UIMotion.UnfoldSeconds);
        UISounds.Play("sound_BubblePop");
    }

    public void Hide()
    {
        if (Active) this.FadeOut(UIMotion.FoldSeconds);
    }

    void Follow()
    {
        bool isHighlighted = IsDoorHovered || State is ControlState.Hover;
        float beckon = UIMotion.IsReduced ? 0 : (float)Math.Sin(Clock.UnscaledTime * Math.Tau / BeckonSeconds);
        roundel.LocalScale = new(1 + (isHighlighted ? HoverSwell : BeckonSwell * beckon));
        submitPrompt.Active = State is ControlState.Hover && !ControllerManager.IsUsingPointer;

        if (MainCamera.camera is not { } camera) return;

        var position = Canvas!.ScreenToCanvas(camera.ToViewport(door.Position).AsVector2() * Screen.Size);
        var limit = new Vector2(Canvas.Width, Canvas.Height) / 2 - new Vector2(SideMargin, Margin);
        Offset = Vector2.Clamp(position, -limit, limit);
    }

    /// <summary>Moves and animates a door's button in every frame, after the cameras have moved.</summary>
    sealed class Follower(DoorPrompt prompt) : Component
    {
        protected override void OnEnabled() => Frame.OnCamerasMoved += prompt.Follow;
        protected override void OnDisabled() => Frame.OnCamerasMoved -= prompt.Follow;
    }
}
