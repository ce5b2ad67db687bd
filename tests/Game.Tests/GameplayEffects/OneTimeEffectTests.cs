using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>Tests the effects that do a single thing when they start, and whose result is saved with the run.</summary>
public sealed class OneTimeEffectTests : GameTest
{
    readonly GameplayEffect carrier = new();

    readonly Challenge challenge = new()
    {
        name = "challenge_Pears",
        title = "Genre_Drama",
        challengeProgressProvider = new GameStateIntProgress { valueName = "Pears", total = 3 },
    };

    public OneTimeEffectTests()
    {
        DeclaredVariables.InScripts = new Dictionary<string, object> { ["Pears"] = 0 };
        GameState.SetInt("Pears", 1);
    }

    (bool Active, bool Locked, bool Completed) State => (challenge.IsActive, challenge.IsLocked, challenge.IsCompleted);

    [Fact]
    public void An_effect_begins_locks_or_completes_a_challenge()
    {
        Command(ManageChallenge.ChallengeCommand.Activate);
        Assert.Equal((true, false, false), State);
        Command(ManageChallenge.ChallengeCommand.Lock);
        Assert.Equal((false, true, false), State);
        Command(ManageChallenge.ChallengeCommand.Complete);
        Assert.Equal((false, false, true), State);
        Command(ManageChallenge.ChallengeCommand.Activate);
        Assert.Equal((false, false, true), State);

        void Command(ManageChallenge.ChallengeCommand command) =>
            new ManageChallenge { challenge = challenge, command = command }.Start(carrier);
    }

    [Fact]
    public void An_investigation_runs_with_its_carrier_and_is_described_until_its_stamp_is_collected()
    {
        var investigation = new InvestigationEffect { challenge = challenge };
        investigation.Start(carrier);
        Assert.False(challenge.IsActive);

        investigation.startOnEquip = investigation.lockOnUnEquip = true;
        investigation.Start(carrier);
        Assert.True(challenge.IsActive);
        Assert.Equal("Leads on in “Drama” 1 / 3", investigation.GetDescription(carrier));
        Assert.Equal("1 / 3", new ShowChallengeProgress { challenge = challenge }.GetDescription(carrier));

        investigation.Stop(carrier);
        Assert.True(challenge.IsLocked);

        challenge.SetStampCollected();
        Assert.Equal("", investigation.GetDescription(carrier));
    }

    [Fact]
    public void The_most_important_letter_comes_and_loading_the_run_brings_no_other()
    {
        Letter bill = CreateLetter("bill", priority: 1), invitation = CreateLetter("invitation", priority: 2);
        CMSManager.BuildCMSTree([bill, invitation]);
        var post = new ReceiveLetterIfAvailable();

        post.Start(carrier);
        post.Resume(carrier);
        Assert.Equal((false, true), (bill.Received, invitation.Received));

        new ResetOccuredEffect
        {
            occurenceReference = new() { _asset = invitation, occurrenceAction = Letter.OC_RECEIVED },
        }.Start(carrier);
        Assert.False(invitation.Received);

        static Letter CreateLetter(string name, int priority) =>
            new() { name = name, priority = priority, receiveCondition = new() };
    }

    [Fact]
    public void A_fee_is_taken_as_it_stands_and_a_place_is_unlocked()
    {
        var harbour = new LocationTemplate { name = "location_Harbour", scene = "Harbour" };
        Inventory.Instance.money.Set(50);

        new RemoveMoney { amount = -20 }.Start(carrier);
        new UnlockLocation { _locationTemplate = harbour }.Start(carrier);

        Assert.Equal((30, true), (Inventory.Instance.money.Value, harbour.IsUnlocked));
    }
}
