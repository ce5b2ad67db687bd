using Engine;
using Framework;
using Xunit;
using static Framework.LocaLutTags;

namespace Game.Tests;

/// <summary>Tests choosing texts by situation tags, and overriding text keys.</summary>
public class SituationTests : GameTest
{
    static LocaTags Table(string name, int priority, params (string Key, string[] Tags)[] texts) => new()
    {
        name = name,
        priority = priority,
        locaTagLuts = texts.ToDictionary(
            text => Text.Key(text.Key),
            text => Array.ConvertAll(text.Tags, tag => (LocaTag)tag)),
    };

    [Fact]
    public void The_entry_with_the_most_matching_tags_wins()
    {
        var situation = new LocaTagRequest().Add(Recomm_Prompt).Add("archetype_Sailor").Add(Genre.Travel);
        var few = Table("few", 999, ("Monday", ["archetype_Sailor"]), ("Tuesday", ["Travel", "archetype_Parent"]));
        var many = Table("many", 1,
            ("Wednesday", ["archetype_Sailor", "Travel"]),
            ("Nobody_Wrote_This", ["archetype_Sailor", "Travel", "Recomm_Prompt"]));
        CMSManager.BuildCMSTree([few, many]);
        Assert.Equal("Wednesday", situation.GetMatch().key);

        few.priority = 1001;
        Assert.Equal("Monday", situation.GetMatch().key);

        few.conditional = (Condition)false;
        many.baseLocaTags = ["archetype_Parent"];
        Assert.Equal("Empty", situation.GetMatch().key);
    }

    [Fact]
    public async Task The_shipped_tag_tables_choose_texts_by_visitor_wish_and_outcome()
    {
        await CMSManager.BuildCMSTree();
        var sailor = new LocaTagRequest().Add(Recomm_Prompt).Add("archetype_Sailor");
        var juggler = new LocaTagRequest().Add(Recomm_Prompt).Add("archetype_Juggler");
        Assert.Equal("Recomm_Prompt_Sailor", sailor.GetMatch().key);
        Assert.Equal("Recomm_Prompt", juggler.GetMatch().key);

        var both = new LocaTagRequest().Add("attribute_Sea").Add(Request_Pos).Add("attribute_Food");
        Assert.True(both.TryGetMatch(out var match) && match.Contains(both));
        Assert.Equal("^something with soup in a swell", match.myKey.GetProperty());

        // Every attribute has a text for each occasion.
        var wish = new LocaTagRequest().Add("attribute_Food").Add(Request_Pos);
        Assert.Equal("Request_Also_Food", wish.GetMatch().key);
        Assert.Equal("Request_First_Food", wish.Add(Severe).GetMatch().key);
        var thanks = new LocaTagRequest().Add(Recomm_Response).Add(Recomm_Success).Add("attribute_Food").Add("Excited");
        Assert.Equal("Recomm_Success_Food", thanks.GetMatch().key);

        var reply = new LocaTagRequest().Add(Recomm_Response).Add(Recomm_Fail).Add(Recomm_Fail_Same_Book).Add("Angry");
        Assert.Equal("Recomm_Fail_Same_Book", reply.GetMatch().key);
    }

    [Fact]
    public void Key_overrides_apply_while_their_condition_holds_and_refuse_cycles()
    {
        var feast = new ScriptableToggle { name = "toggle_Feast" };
        var label = new Label(Text.Key("Monday"));
        var overrides = new LocalizedKeyOverrides
        {
            condition = new() { condition = feast, updateImmediately = true },
            overrides =
            {
                ["Monday"] = "Tuesday", ["Tuesday"] = "Sunday", ["Sunday"] = "Monday", ["Friday"] = "Nobody_Wrote_This",
                [""] = "Winter", ["Winter"] = "",
            },
            fireLocaUpdateOnChange = true,
        };
        Assert.Equal("", CaptureLog(overrides.Setup));
        Assert.Equal("Monday", label.ShownText);

        Assert.Contains("overriding 'Sunday' with 'Monday' would form a cycle", CaptureLog(() => feast.SetState(true)));
        Assert.Equal(("Sunday", "Friday"), (label.ShownText, "Friday".Localize()));
        Assert.Equal("<color=red><></color> Winter", $"{"".Localize()} {"Winter".Localize()}");

        feast.SetState(false);
        Assert.Equal("Monday", label.ShownText);
    }
}
