using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>Tests who comes to the shop and when, and what visitors announce on their way.</summary>
public sealed class VisitorSpawnerTests : VisitorDayTest
{
    public VisitorSpawnerTests() => Arrive("Harbour");

    static VisitorSpawner Spawner => Location.Current!.VisitorSpawnerInstance!;

    [Fact]
    public void A_visitor_announces_each_stage_once_and_in_order()
    {
        List<string> heard = [];
        Visitor.OnVisitorEnteredShop += _ => heard.Add("entered");
        Visitor.OnVisitorLeftShop += _ => heard.Add("left");
        VisitorSpawner.OnVisitorSpawned += visitor =>
        {
            visitor.OnVisitorBeganBrowsing += () => heard.Add("browsing");
            visitor.OnVisitorStoppedBrowsing += () => heard.Add("turned");
            visitor.OnVisitorDestroyed += _ => heard.Add("gone");
        };

        Start(1);
        Step(120);
        Assert.Equal(["entered", "browsing", "turned", "left", "gone"], heard);
    }

    [Fact]
    public void A_visitor_is_heard_on_the_ground_on_the_floor_of_the_wagon_and_on_the_ground_again()
    {
        List<string> floors = [];
        foreach (var floor in World.GetAll<FootStepSource>())
        {
            floor.onFootstep += () =>
            {
                if (floors.LastOrDefault() != floor.Object.Name) floors.Add(floor.Object.Name);
            };
        }

        Start(1);
        Step(120);
        Assert.Equal(["ground floor", "wagon floor", "ground floor"], floors);
    }

    [Fact]
    public void Visitors_keep_to_the_timetable_and_are_numbered_as_they_enter()
    {
        List<(double Time, Visitor Visitor)> arrivals = [];
        double start = Clock.Time;
        VisitorSpawner.OnVisitorSpawned += visitor => arrivals.Add((Clock.Time - start, visitor));

        Start(5);
        Step(150);
        Assert.Equal((5, 5, true), (Location.VisitorsToday, Location.VisitorsSpawnedToday, Spawner.IsFinished));
        Assert.All(arrivals, (arrival, i) =>
        {
            Assert.Equal(Location.Template!.GetTimeOfVisitor(i, 5), arrival.Time, 0.06);
            Assert.Equal(i / 5f, arrival.Visitor.NormalizedVisitorIndex);
        });
    }

    [Fact]
    public void A_day_without_visitors_is_finished_at_once_and_so_is_one_whose_visitors_were_sent_away()
    {
        Assert.False(Spawner.IsFinished);
        Assert.True(Start(0).IsFinished);

        var visitor = Spawner.CreateVisitor(CMSManager.Get<VisitorTemplate>("visitor_Poet"))!;
        int left = 0;
        visitor.OnThisVisitorLeftShop += () => left++;
        Host.Until(() => Location.VisitorsInShopToday == 1).Play(3);
        Assert.False(Spawner.IsFinished);

        Spawner.DespawnAllVisitors();
        Step(30);
        Assert.Equal((true, 0), (Spawner.IsFinished, left));
        Assert.Empty(Errors);
    }

    [Fact]
    public void Five_of_six_characters_come_each_in_a_part_of_the_day_of_their_own()
    {
        AppointEverybody();
        var plan = new SpecialVisitorManager(Location.Template!);

        HashSet<VisitorTemplate> visitors = [];
        foreach (var (from, to) in new[] { (0f, 0f), (4, 31.4f), (35.3f, 64.7f), (68.6f, 96), (100, 100) })
        {
            var (seconds, visitor) = plan.GetNextSpecialVisitor();
            Assert.InRange(seconds, from, to);
            Assert.True(visitors.Add(visitor!));
            plan.RemoveFirst();
        }
        Assert.Equal((-1, null), plan.GetNextSpecialVisitor());
    }

    [Fact]
    public void Whoever_comes_at_once_finds_all_visitors_of_the_day_counted()
    {
        AppointEverybody();
        List<int> counts = [];
        VisitorSpawner.OnVisitorSpawned += _ => counts.Add(Location.VisitorsToday);
        Start(30);
        Assert.Equal([35], counts);
    }

    [Fact]
    public void Ordinary_visitors_wait_until_the_first_character_is_met()
    {
        AppointEverybody();
        var character = Start(30).Object.GetAll<Visitor>().Single().Template.Char!;
        Assert.True(character.HasOccured(Character.OC_While_Walking_As_Visitor));

        Host.Until(() => character.HasOccured(Character.OC_MET));
        Assert.DoesNotContain(Spawner.Object.GetAll<Visitor>(), static visitor => !visitor.Template.IsCharacter);

        Step(5);
        Assert.Contains(Spawner.Object.GetAll<Visitor>(), static visitor => !visitor.Template.IsCharacter);
        Step(70);
        Assert.False(character.HasOccured(Character.OC_While_Walking_As_Visitor));
        Assert.True(character.HasOccured(Character.OC_Despawned_As_Visitor));
    }

    [Fact]
    public void Ordinary_visitors_come_although_the_first_character_was_sent_away_unmet()
    {
        AppointEverybody();
        Start(30).DespawnAllVisitors();
        Step(5);
        Assert.Contains(Spawner.Object.GetAll<Visitor>(), static visitor => !visitor.Template.IsCharacter);
    }

    [Fact]
    public void During_a_recommendation_everybody_in_the_shop_but_the_one_who_asks_is_hidden()
    {
        var template = CMSManager.Get<VisitorTemplate>("visitor_Poet");
        var (asking, other) = (Spawner.CreateVisitor(template)!, Spawner.CreateVisitor(template)!);
        Host.Until(static () => Location.VisitorsInShopToday == 2);
        var passerBy = Spawner.CreateVisitor(template)!;
        World.Add(new SceneObject { Components = [new RecommendationManager { source = asking }] });
        var toggle = RecommendationManager.GetRecommendationStateToggle();

        toggle.SetState(true);
        Assert.Equal((true, false, true), (IsShown(asking), IsShown(other), IsShown(passerBy)));
        toggle.SetState(false);
        Assert.Equal((true, true), (IsShown(asking), IsShown(other)));

        static bool IsShown(Visitor visitor) => visitor.animator.IsRunning;
    }

    static void AppointEverybody()
    {
        var appointments = CMSManager.GetAtomsOfType<Character>()
            .Select(static one => new CharacterAppointment { name = $"at_{one.name}", character = one });
        CMSManager.BuildCMSTree([.. CMSManager.AllAssets, .. appointments]);
    }
}
