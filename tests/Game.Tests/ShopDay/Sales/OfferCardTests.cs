using System.Numerics;
using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

public sealed class OfferCardTests : SalePointTest
{
    [Theory]
    [InlineData("button", "words", true)]
    [InlineData("words", "button", true)]
    [InlineData("button", "corner", false)]
    public void A_press_accepts_the_offer_if_it_ends_anywhere_on_the_card(string from, string to, bool isAccepted)
    {
        AllowOffers(true);
        UseRolls();
        Browse();
        Game.Until(static () => Player.Offer is { IsLarge: true }).Play(1);

        SimulatedInput.MoveMouseTo(GetPoint(from));
        Game.Play(0.05f);
        SimulatedInput.Press(PointerButton.Left);
        Game.Play(0.05f);
        SimulatedInput.MoveMouseTo(GetPoint(to));
        SimulatedInput.Release(PointerButton.Left);
        Game.Play(0.05f);

        Assert.Equal(isAccepted, RecommendationManager.Instance!.IsAwaitingAnswer);
    }

    Vector2 GetPoint(string part) => part switch
    {
        "button" => Game.WaitForRestingCentre(Player.Offer!.LargeCard.GetAll<TextButton>()[0]),
        "words" => Game.WaitForRestingCentre(Player.Offer!.LargeCard.GetAll<Label>()[0]),
        _ => Vector2.One,
    };
}
