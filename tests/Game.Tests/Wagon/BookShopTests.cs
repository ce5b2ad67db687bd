/*
 * Drives a BookShop and its three doors through opening and closing, and checks the order of what
 * it announces. The constructor puts the shop on a parent object with one child per door, and lets
 * both ScriptableEvents and the static waiting event write to one log. The tests then use doors,
 * let time pass with Play, and compare that log with the shop's Open and the shared toggle.
 */
using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

public sealed class BookShopTests : GameTest
{
    readonly ScriptableToggle isOpen = new();
    readonly List<string> log = [];
    readonly BookShop shop;
    readonly BookShopDoor[] doors;

    public BookShopTests()
    {
        shop = new()
        {
            bookshopOpenToggle = isOpen,
            OnBookshopOpened = CreateEvent("opened"),
            OnBookshopClosed = CreateEvent("closed"),
        };
        BookShop.OnWaitingToBeClosed += () => log.Add("waiting");
        doors = [.. Enumerable.Range(0, 3).Select(static _ => new BookShopDoor(CreateCollider(), CreateCollider()))];
        World.Add(new SceneObject
        {
            Components = [shop],
            Children = [.. doors.Select(static door => new SceneObject { Components = [door] })],
        });
    }

    [Fact]
    public void The_shop_opens_when_every_door_was_used_after_it_was_handed_over()
    {
        foreach (var door in doors) door.Use();
        shop.EnableBookshopInteraction();
        // Doors 0 and 1 are used twice, which makes four uses but only two different doors, so a
        // shop that merely counted uses would open too early here.
        foreach (int index in (int[])[0, 0, 1, 1]) doors[index].Use();
        Assert.Empty(log);

        doors[2].Use();
        Assert.Equal(["opened"], log);
        Assert.True(shop.Open && isOpen.on);
    }

    [Fact]
    public void An_open_shop_waits_before_its_doors_can_be_closed_and_again_before_it_counts_as_closed()
    {
        shop.EnableBookshopInteraction();
        UseAllDoors();

        shop.EnableBookshopInteraction();
        // Together with the 0.2 seconds below, this brackets the first wait between 3.9 and 4.1
        // seconds. Using the doors before it ends must leave the toggle on.
        Play(3.9f);
        UseAllDoors();
        Assert.True(isOpen.on);

        Play(0.2f);
        Assert.True(shop.Open && !isOpen.on);

        UseAllDoors();
        // Open is already false here while "closed" is still missing from the log. That event has
        // to follow between 1.9 and 2.1 seconds after the doors were used.
        Play(1.9f);
        Assert.False(shop.Open);
        Assert.Equal(["opened", "waiting"], log);

        Play(0.2f);
        Assert.Equal("closed", log[^1]);
    }

    static SceneObject CreateCollider() => new() { Active = false };

    void UseAllDoors() => Array.ForEach(doors, static door => door.Use());

    ScriptableEvent CreateEvent(string name)
    {
        var shopEvent = new ScriptableEvent();
        shopEvent.AddListener(() => log.Add(name));
        return shopEvent;
    }
}
