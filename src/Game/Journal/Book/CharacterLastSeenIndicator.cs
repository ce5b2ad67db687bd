using Engine;
using Framework;

namespace Game;

/// <summary>Says where the player has last talked to a character, if that was in the last ten days.</summary>
public sealed class CharacterLastSeenIndicator : Row
{
    const int MaxDays = 10;

    readonly Character character;
    readonly Image icon = new() { Size = new(48, 48), IsHitTarget = false };
    readonly BodyText text = new() { LargeFontSize = 34, WordWrap = false };

    public CharacterLastSeenIndicator(Character character) : base("Last seen")
    {
        this.character = character;
        Spacing = 16;
        Align = Anchors.Centre;
        Add(icon);
        Add(text);
    }

    /// <summary>The text, with the token "$Location" for the place.</summary>
    public LocalizedString format { get; init; } = "Visitor_Last_Seen_Format";

    /// <summary>What stands for the place if the player has not talked to the character lately.</summary>
    public LocalizedString unknownLocation { get; init; } = "Visitor_Unknown_Location";

    /// <summary>Looks the place up again.</summary>
    public void Refresh()
    {
        var place = StatisticsData.Instance.GetPastDays(MaxDays).FirstOrDefault(WasSeenOn)?.GetLocationVisited();
        icon.Active = place is not null;
        icon.Picture = place?.GetSprite();
        text.Text = format.With("$Location", place is null ? unknownLocation : Text.Key($"{place.name}_At"));
    }

    bool WasSeenOn(DayData day) =>
        day.vistorNamesTalkedTo.Contains(character.CharacterName, StringComparer.OrdinalIgnoreCase);
}
