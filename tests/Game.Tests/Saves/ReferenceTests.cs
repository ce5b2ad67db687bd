/*
 * Saved objects refer to assets by name, and reading turns the names back into the same asset
 * instances through `SaveJson.FindAsset`. The test writes one object with a list, a single
 * reference and a dictionary, compares the exact text, and reads it back with one asset missing.
 */
using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

public class ReferenceTests : GameTest
{
    class Shop
    {
        public LoadableList<ScriptableToggle> open = new();
        public LoadableElement<ScriptableEvent> last = new();
        /// <summary>
        /// The dictionary is written as two parallel lists under these names, so a key and its
        /// value belong together by position.
        /// </summary>
        [SavedAs("keyPaths", "valuePaths")] public Dictionary<ScriptableToggle, ScriptableEvent> places = [];
    }

    readonly ScriptableToggle door = new() { name = "toggle_Door" };
    readonly ScriptableToggle stove = new() { name = "toggle_Stove" };
    readonly ScriptableEvent sold = new() { name = "event_Sold" };

    [Fact]
    public void Assets_are_saved_as_names_and_found_again()
    {
        var shop = new Shop { last = sold, places = { [door] = sold } };
        // The stove is added twice but expected once in the text, at its first place.
        shop.open.AddRange([stove, door, stove]);
        string saved = SaveJson.Write(shop);
        const string Expected = """{"open":{"paths":["toggle_Stove","toggle_Door"]},"last":{"path":"event_Sold"},"""
            + """
              "places":{"keyPaths":["toggle_Door"],"valuePaths":["event_Sold"]}}
              """;
        Assert.Equal(Expected, saved);

        // Read before the content is loaded, a save would lose all its references.
        Assert.ThrowsAny<InvalidOperationException>(() => SaveJson.Read<Shop>(saved));

        // The stove is left out on purpose. Its name must be logged and dropped from the list,
        // without taking the door or the other fields with it.
        SaveJson.FindAsset = name => new Asset[] { door, sold }.FirstOrDefault(asset => asset.name == name);
        Shop? read = null;
        Assert.Contains("toggle_Stove", CaptureLog(() => read = SaveJson.Read<Shop>(saved)));
        Assert.Equal([door], read!.open.Items);
        // `Contains` is checked besides `Items` so that a list that was read also answers lookups.
        Assert.True(read.open.Contains(door));
        Assert.Same(sold, read.last.loadedElement);
        Assert.Same(sold, read.places[door]);
        // An empty reference is written as an empty path, not as null or as a missing field.
        Assert.Equal("""{"path":""}""", SaveJson.Write(new LoadableElement<ScriptableEvent>()));
    }
}
