using Engine;
using Framework;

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
        text.Text = character.LocalizedCharacterName;
        tooltip.SetTooltipAsset(character);
    }
}

/// <summary>An event's picture beside its name and what is said about it.</summary>
public sealed class EventCalendarDisplay : Row
{
    readonly Image image = new() { Size = new(72, 72), IsHitTarget = false };
    readonly NameText text = new() { LargeFontSize = 35 };
    readonly SmallText tooltip = new();

    public EventCalendarDisplay()
    {
        Spacing = 20;
        Align = Anchors.TopLeft;
        Add(image);
        Add(new Column { Grow = 1, Align = Anchors.StretchTop, Children = [text, tooltip] });
    }

    /// <param name="daysAhead">The number of days until the event, if the player is to be told.</param>
    public void Show(ScheduledEvent scheduledEvent, int daysAhead = 0)
    {
        image.Picture = scheduledEvent.icon;
        image.Active = scheduledEvent.icon is not null;
        text.Text = daysAhead switch
        {
            0 => scheduledEvent.body,
            1 => Text.Key("Calendar_Tomorrow").With("$Event", scheduledEvent.body),
            _ => Text.Key("Calendar_On_Date").With("$Event", scheduledEvent.body)
                .With(new Date(Date.Today.TotalDays + daysAhead).ReplacementPairs),
        };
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
    readonly Image arrow = new() { Anchor = Anchors.Centre, Size = new(34, 34), IsHitTarget = false };
    readonly Image badge = new("kit/roundel")
    {
        Anchor = Anchors.TopRight, Pivot = new(0.5f, 0.5f), Offset = new(-6, -6), Size = new(52, 52),
        IsHitTarget = false, Active = false,
    };

    readonly Image image = new() { Anchor = Anchors.Fill, Size = new(-12, -12) };
    readonly Tooltip tooltip = new();

    public ItemCalendarDisplay(float size)
    {
        Size = new(size, size);
        image.Add(tooltip);
        Add(mount);
        Add(image);
        Add(badge);
        badge.Add(arrow);
    }

    public void Show(EquipableItem item)
    {
        Name = item.name;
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
        mount.Active = badge.Active = false;
        FadeImage(isPale ? UnmarkedAlpha : 1);
    }

    void Mark(Picture mountPicture, Picture arrowPicture)
    {
        mount.Picture = mountPicture;
        arrow.Picture = arrowPicture;
        mount.Active = badge.Active = true;
        FadeImage(1);
    }

    void FadeImage(float alpha)
    {
        Tween.FinishAll(image);
        float start = image.Alpha;
        if (!IsActiveInWorld)
        {
            image.Alpha = alpha;
            return;
        }

        Tween.Run(image, FadeSeconds, progress => image.Alpha = float.Lerp(start, alpha, progress));
    }
}
