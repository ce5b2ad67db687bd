using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>Checks that the texts of every offer in the content fit on its coupon, in every language.</summary>
public sealed class CouponTests : GameTest
{
    [Theory]
    [InlineData("en")]
    [InlineData("de")]
    public async Task Every_wording_of_every_offer_fits_on_its_coupon(string language)
    {
        await CMSManager.BuildCMSTree();
        SetLanguage(language);
        var coupon = new Coupon();
        var texts = (UIObject)coupon.Find("Texts")!;
        List<string> faults = [];
        int count = 0;

        foreach (var offer in CMSManager.GetAtomsOfType<PurchasableObjectTemplate>())
        {
            var instance = new PurchasableObjectInstance { template = offer, dateOfInsertion = new(Date.Today) };
            foreach (string title in offer.title.GetColonSeparatedStrings())
            {
                foreach (string description in offer.description.GetColonSeparatedStrings())
                {
                    coupon.Show(instance, offer.Get(0) with { title = title, description = description });
                    coupon.LayOut();
                    count++;
                    bool isCut = texts.GetAll<Label>().Exists(static label => label.IsOverflowing);
                    if (isCut || texts.Height > Coupon.TextHeight)
                        faults.Add($"{texts.Height}: {offer.name}: {title} / {description}");
                }
            }
        }

        Assert.True(count > 100);
        Assert.True(faults.Count == 0, string.Join('\n', faults.OrderDescending()));
    }
}
