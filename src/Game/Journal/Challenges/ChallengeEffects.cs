using Framework;

namespace Game;

/// <summary>An effect that begins, locks or completes a challenge.</summary>
public sealed class ManageChallenge : LastingEffect
{
    public required Challenge challenge;
    public ChallengeCommand command;

    protected override void ApplyEffect(GameplayEffect gameplayEffect)
    {
        switch (command)
        {
            case ChallengeCommand.Activate: challenge.SetActive(); break;
            case ChallengeCommand.Lock: challenge.SetLocked(); break;
            case ChallengeCommand.Complete: challenge.SetCompleted(); break;
        }
    }

    public enum ChallengeCommand { Activate, Lock, Complete }
}

/// <summary>An effect that describes the challenge into which its carrier leads, and can begin and lock it.</summary>
public sealed class InvestigationEffect : LastingEffect, IStoppableEffect, IDescribable
{
    static readonly LocalizedString investigationGrammar = "Investigation_Effect_Grammar";

    public required Challenge challenge;
    public bool lockOnUnEquip, startOnEquip;

    public string GetDescription(GameplayEffect gameplayEffect)
    {
        if (!GameState.IsSetup || challenge.WasStampCollected) return "";

        return investigationGrammar.GetModifiedProperty(
            new StaticReplacementPair("$ChallengeTitle", challenge.GetTitle()),
            new StaticReplacementPair("$ChallengeCounter", challenge.GetCounterText()));
    }

    public void RemoveEffect(GameplayEffect gameplayEffect)
    {
        if (lockOnUnEquip && challenge.IsActive) challenge.SetLocked();
    }

    protected override void ApplyEffect(GameplayEffect gameplayEffect)
    {
        if (startOnEquip) challenge.SetActive();
    }
}

/// <summary>An effect that does nothing but add the counter of a challenge to the tooltip.</summary>
public sealed class ShowChallengeProgress : Effect, IDescribable
{
    public required Challenge challenge;

    public string GetDescription(GameplayEffect gameplayEffect) =>
        GameState.IsSetup ? challenge.GetCounterText() : "";

    protected override void ApplyEffect(GameplayEffect gameplayEffect) { }
}
