using Engine;

namespace Game;

/// <summary>A character's picture with the name below it.</summary>
public sealed class CharacterCalendarDisplay : Column
{
    readonly Image image;
    readonly SmallText text = new() { WordWrap = false };
    readonly Tooltip tooltip = new();

    public CharacterCalendarDisplay()
    {
        Align = Anchors.Centre;
        image = Add(new Image { Size = new(72, 72), Components = [tooltip] });
        Add(text);
    }

    public void Show(Character character)
    {
        image.Active = character.TryGetIcon(out var icon);
        image.Picture = icon;
        text.Text = Engine.Text.Plain(character.CharacterName);
        tooltip.SetTooltipAsset(character);
    }
}

/// <summary>An event's picture beside its name and what is said about it.</summary>
public sealed class EventCalendarDisplay : Row
{
    readonly Image image = new() { Size = new(72, 72), IsHitTarget = false };
    readonly NameText text = new();
    readonly SmallText tooltip = new();

    public EventCalendarDisplay()
    {
        Spacing = 20;
        Align = Anchors.TopLeft;
        Add(image);
        Add(new Column { Grow = 1, Align = Anchors.StretchTop, Children = [text, tooltip] });
    }

    public void Show(ScheduledEvent scheduledEvent)
    {
        image.Picture = scheduledEvent.icon;
        image.Active = scheduledEvent.icon is not null;
        text.Text = scheduledEvent.body;
        tooltip.Text = scheduledEvent.tooltip;
        tooltip.Active = !scheduledEvent.tooltip.IsKeyNullOrEmpty;
    }
}

/// <summary>An item's picture, which can be marked as raising or lowering a property of the shop.</summary>
public sealed class ItemCalendarDisplay : UIObject
{
    const float UnmarkedAlpha = 0.5f, FadeSeconds = 0.12f;
    static readonly Picture raises = "kit/mount-up", lowers = "kit/mount-down";
    static readonly Picture boost = "icons/boost", drop = "icons/drop";

    readonly Image mount = new() { Anchor = Anchors.Fill, IsHitTarget = false, Active = false };
    readonly Image arrow = new() { Anchor = Anchors.TopRight, Size = new(44, 44), IsHitTarget = false, Active = false };
    readonly Image image = new() { Anchor = Anchors.Fill, Size = new(-12, -12) };
    readonly Tooltip tooltip = new();

    public ItemCalendarDisplay(float size)
    {
        Size = new(size, size);
        image.Add(tooltip);
        Add(mount);
        Add(image);
        Add(arrow);
    }

    public void Show(EquipableItem item)
    {
        image.Picture = item.GetSprite();
        image.Active = image.Picture is not null;
        tooltip.SetTooltipAsset(item);
    }

    /// <summary>Marks the item as one that raises the chosen property.</summary>
    public void Highlight() => Mark(raises, boost);

    /// <summary>Marks the item as one that lowers the chosen property.</summary>
    public void NegativeHighlight() => Mark(lowers, drop);

    /// <summary>Shows that the item does nothing for the chosen property, or that none is chosen.</summary>
    /// <param name="isPale">Whether another property is chosen, so that the item steps back.</param>
    public void UnHighlight(bool isPale = false)
    {
        mount.Active = arrow.Active = false;
        FadeImage(isPale ? UnmarkedAlpha : 1);
    }

    void Mark(Picture mountPicture, Picture arrowPicture)
    {
        mount.Picture = mountPicture;
        arrow.Picture = arrowPicture;
        mount.Active = arrow.Active = true;
        FadeImage(1);
    }

    void FadeImage(float alpha)
    {
        Tween.FinishAll(image);
        if (!IsActiveInWorld)
        {
            image.Alpha = alpha;
            return;
        }

        float start = image.Alpha;
        Tween.Run(image, FadeSeconds, progress => image.Alpha = float.Lerp(start, alpha, progress));
    }
}
