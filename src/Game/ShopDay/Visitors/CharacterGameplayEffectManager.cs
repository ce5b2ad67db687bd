using Engine;
using Framework;

namespace Game;

/// <summary>
/// The component of a shop day that runs the gameplay effects of the story characters who are in the shop, one for
/// each character.
/// </summary>
public sealed class CharacterGameplayEffectManager : Component
{
    readonly Dictionary<Character, CharacterGameplayEffectAtom> running = [];

    /// <summary>The manager of the current shop day, or null in other scenes.</summary>
    public static CharacterGameplayEffectManager? Instance { get; private set; }

    /// <summary>
    /// Replaces the running gameplay effect of a character by another one or, for null, ends it. Does nothing unless
    /// the character is in the shop and has brought one.
    /// </summary>
    public void TryReplaceCharacterEffect(Character character, CharacterGameplayEffectAtom? replacement)
    {
        if (!running.TryGetValue(character, out var current) || current == replacement) return;

        End(character);
        if (replacement is not null) Begin(character, replacement);
    }

    protected override void OnEnabled()
    {
        Instance = this;
        Visitor.OnVisitorEnteredShop += OnVisitorEnteredShop;
        Visitor.OnVisitorLeftShop += OnVisitorLeftShop;
    }

    protected override void OnDisabled()
    {
        Visitor.OnVisitorEnteredShop -= OnVisitorEnteredShop;
        Visitor.OnVisitorLeftShop -= OnVisitorLeftShop;
        foreach (var character in running.Keys.ToArray()) End(character);
        if (Instance == this) Instance = null;
    }

    void OnVisitorEnteredShop(VisitorTemplate visitor)
    {
        if (visitor.Char is not { } character || running.ContainsKey(character)) return;
        if (CMSManager.TryGetHighestPriorityAvailableAtom<CharacterGameplayEffectAtom>(out var best, character))
            Begin(character, best);
    }

    void OnVisitorLeftShop(VisitorTemplate visitor)
    {
        if (visitor.Char is { } character) End(character);
    }

    void Begin(Character character, CharacterGameplayEffectAtom atom)
    {
        running.Add(character, atom);
        atom.Start();
    }

    void End(Character character)
    {
        if (running.Remove(character, out var atom)) atom.Dispose();
    }
}
