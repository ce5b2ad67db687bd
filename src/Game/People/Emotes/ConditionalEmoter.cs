using System.Collections;
using Engine;
using Framework;

namespace Game;

/// <summary>A component that plays a scripted sequence each time a condition becomes true.</summary>
public sealed class ConditionalEmoter : Component, IContentComponent
{
    public Conditional conditional = new();

    /// <summary>Whether the sequence is triggered by <see cref="emoteName"/> instead of being held here.</summary>
    public bool stringBased = true;

    [EmoteName] public string emoteName = "";
    public IEmoteMember? emote;

    Coroutine? routine;

    public void PlayEmote()
    {
        if (stringBased)
        {
            EmoteManager.TriggerEmoteInstant(emoteName);
            return;
        }

        routine?.Stop();
        routine = StartCoroutine(Play());
    }

    protected override void OnEnabled() => conditional.Setup(ConditionalEmote);
    protected override void OnDisabled() => conditional.Dispose();

    void ConditionalEmote(bool holds)
    {
        if (holds) PlayEmote();
    }

    IEnumerator Play()
    {
        var context = new EmoteContext(Object, Emote: null);
        try
        {
            yield return EmoteMemberPlayer.StartEmote(emote, context);
        }
        finally
        {
            EmoteMemberPlayer.StopEmote(emote, context);        // also when the component is disabled meanwhile
        }
    }
}
