using Engine;

namespace Game;

/// <summary>Says where the player has last talked to a character, if that was in the last ten days.</summary>
public sealed class CharacterLastSeenIndicator : Row
{
    const int MaxDays = 10;

    readonly Character character;
    readonly Image icon = new() { Size = new(48, 48), IsHitTarget = false };
    readonly BodyText text = new() { FontSize = 28, WordWrap = false };

    public CharacterLastSeenIndicator(Character character) : base("Last seen")
    {
        this.character = character;
        Spacing = 16;
        Align = Anchors.Centre;
        Add(icon);
        Add(text);
    }

    /// <summary>Looks the place up again.</summary>
    public void Refresh()
    {
        var place = StatisticsData.Instance.GetPastDays(MaxDays).FirstOrDefault(WasSeenOn)?.GetLocationVisited();
        icon.Active = place is not null;
        icon.Picture = place?.GetSprite();
        text.Text = Text.Key("Journal_Last_Seen")
            .With("$Place", Text.Key(place is null ? "Journal_Unknown_Place" : $"{place.name}_At"));
    }

    bool WasSeenOn(DayData day) =>
        day.vistorNamesTalkedTo.Contains(character.CharacterName, StringComparer.OrdinalIgnoreCase);
}
