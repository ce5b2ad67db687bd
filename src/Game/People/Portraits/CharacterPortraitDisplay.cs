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

    /// <summary>
    /// Creates the portrait ahead, so that it can appear without a long frame. Call it behind a loading screen.
    /// </summary>
    public Task Prepare()
    {
        SpawnPortrait();
        ((UIObject)Object).LayOut();
        return _instance?.Prepare() ?? Task.CompletedTask;
    }

    protected override void OnEnabled()
    {
        SpawnPortrait();
        _instance?.ApplyEmotionStatic(emotionName);
    }

    void SpawnPortrait()
    {
        if (_instance is not null || character is null) return;
        if (CharacterPortraitAtom.Find(character.CharacterName) is not { } atom) return;

        _instance = atom.SpawnPortraitAt((UIObject)Object);
        characterNameText?.Text = Text.Computed(atom.GetName);
    }
}
