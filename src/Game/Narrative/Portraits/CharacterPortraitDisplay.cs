using Engine;

namespace Game;

/// <summary>Shows the portrait of one character with one emotion, on a screen outside of the dialogues.</summary>
public sealed class CharacterPortraitDisplay : Component
{
    public Character? character;
    public string emotionName = "Neutral";

    /// <summary>The label for the character's name, or null if it is not shown.</summary>
    public Label? characterNameText;

    CharacterPortrait? _instance;

    protected override void OnEnabled()
    {
        if (character is null) return;

        if (_instance is null && CharacterPortraitAtom.Find(character.CharacterName) is { } atom)
        {
            _instance = atom.SpawnPortraitAt((UIObject)Object);
            characterNameText?.Text = Text.Computed(atom.GetName);
        }
        _instance?.ApplyEmotionStatic(emotionName);
    }
}
