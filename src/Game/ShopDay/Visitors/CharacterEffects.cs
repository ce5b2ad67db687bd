using Framework;

namespace Game;

/// <summary>An effect that replaces the gameplay effect which a character in the shop has brought.</summary>
public sealed class ReplaceActiveCharacterEffectEffect : Effect
{
    public required Character character;

    /// <summary>The new gameplay effect. Null takes the character's best one that is available now.</summary>
    public CharacterGameplayEffectAtom? characterGameplayEffectAtom;

    protected override void ApplyEffect(GameplayEffect gameplayEffect)
    {
        var atom = characterGameplayEffectAtom;
        if (atom is null) CMSManager.TryGetHighestPriorityAvailableAtom(out atom, character);
        CharacterGameplayEffectManager.Instance?.TryReplaceCharacterEffect(character, atom);
    }
}
