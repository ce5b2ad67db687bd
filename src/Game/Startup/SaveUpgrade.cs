using System.Text.Json.Nodes;
using Framework;

namespace Game;

/// <summary>Brings the documents of saves from earlier versions of the game up to date before they are read.</summary>
static class SaveUpgrade
{
    /// <summary>
    /// Gives a run from before there were shelves the books, bookcases and places of a new game, without which it
    /// could not be played. It keeps its money and everything else.
    /// </summary>
    public static void AddShopIfMissing(GameSave save)
    {
        string inventoryName = SaveableTypes.GetName(typeof(Inventory));
        string slotsName = SaveableTypes.GetName(typeof(Slots));
        var texts = save._saveStringDict;

        if (texts.ContainsKey(slotsName) || !texts.TryGetValue(inventoryName, out string? text)) return;
        if (JsonNode.Parse(text) is not JsonObject saved || saved.ContainsKey(nameof(Inventory.shelfManager))) return;
        if (!CMSManager.TryGetFirstByPath<TemplateSave>(TemplateSave.NewGameName, out var template)) return;

        var newGame = template.Init()._saveStringDict;
        foreach (var (member, value) in JsonNode.Parse(newGame[inventoryName])!.AsObject())
            saved.TryAdd(member, value?.DeepClone());

        texts[inventoryName] = saved.ToJsonString();
        texts[slotsName] = newGame[slotsName];
    }
}
