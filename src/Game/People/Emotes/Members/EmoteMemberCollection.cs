namespace Game;

/// <summary>Whether a group of waits ends with the last of them or with the first.</summary>
public enum CompletionCombination { All, Any }

/// <summary>A piece of a scripted sequence that plays several other pieces at the same time.</summary>
public sealed class EmoteMemberCollection : IEmoteAction, ICompletionYielder, IEmoteCompleted, IValidatableEmote
{
    public IEmoteMember[] _emoteMembers = [];
    public CompletionCombination combination;

    readonly List<ICompletionYielder> uncompleted = [];
    int _totalYielders;

    public bool IsComplete
    {
        get
        {
            for (int i = uncompleted.Count - 1; i >= 0; i--)
            {
                if (!uncompleted[i].IsComplete) continue;
                uncompleted[i].Dispose();
                uncompleted.RemoveAt(i);
            }

            return combination is CompletionCombination.All
                ? uncompleted.Count == 0
                : uncompleted.Count < _totalYielders;
        }
    }

    public void Setup(EmoteContext context)
    {
        foreach (var yielder in _emoteMembers.OfType<ICompletionYielder>().Where(static member => member.WantsToYield))
        {
            yielder.Setup(context);
            uncompleted.Add(yielder);
        }
        _totalYielders = uncompleted.Count;
    }

    public void Emote(EmoteContext context)
    {
        foreach (var action in _emoteMembers.OfType<IEmoteAction>()) action.Emote(context);
    }

    public void StopEmote(EmoteContext context)
    {
        foreach (var action in _emoteMembers.OfType<IEmoteAction>()) action.StopEmote(context);
    }

    public void OnCompleted()
    {
        foreach (var hook in _emoteMembers.OfType<IEmoteCompleted>()) hook.OnCompleted();
    }

    public void Validate(EmoteContext context)
    {
        foreach (var member in _emoteMembers.OfType<IValidatableEmote>()) member.Validate(context);
    }

    public void Dispose()
    {
        foreach (var yielder in uncompleted) yielder.Dispose();
        uncompleted.Clear();
    }
}
