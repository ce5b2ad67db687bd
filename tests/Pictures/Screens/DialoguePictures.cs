using Engine;
using Framework;

namespace Game.Tests;

/// <summary>Takes screenshots of dialogues over a shop day, and of all portraits with all emotions.</summary>
static class DialoguePictures
{
    public static void Render(Album album)
    {
        var game = album.Game.Click("Slot_1").UntilIn(SceneLoader.MAP_SCENE).FastForwardTo(album.Place).Play(1);
        var view = UIManager.GetScreen<DialogBox>().View;
        DialogManager.Instance!.dialogueRunner.StartDialogue("Tobias_Eighty");
        album.Take("Dialogue-Writing", after: 0.5f);
        GoOnTo("7b5a041c");
        album.Take("Dialogue-Narrator", after: 4);
        GoOnTo("660c034e");
        album.Take("Dialogue-Talking", after: 0.7f);
        album.Take("Dialogue-Answers", after: 4);
        game.Press(album.Gamepad, GamepadElement.DPadDown);
        album.Take("Dialogue-Gamepad", after: 0.5f);
        game.Press(album.Gamepad, GamepadElement.South);
        album.Take("Dialogue-Answered", after: 0.5f);
        DialogManager.Instance.dialogueRunner.Stop();
        DialogManager.Instance.dialogueRunner.StartDialogue("Snowman_Lend");
        album.Take("Dialogue-NarratorAnswers", after: 4);
        DialogManager.Instance.dialogueRunner.Stop();
        RenderShop(album);
        RenderPortraits(album);

        void GoOnTo(string line) => game.Until(() =>
        {
            if (view.CurrentLocalizedLine?.Id == $"line:{line}") return true;

            view.ContinueLine();
            return false;
        });
    }

    static void RenderShop(Album album)
    {
        var runner = DialogManager.Instance!.dialogueRunner;
        runner.StartDialogue("Isolde_Handover");
        album.Game.Play(1);
        DialogShopManager.dialogShopManager!.SetupShop(CMSManager.Get<Character>("char_Newspaper"));
        DialogShopManager.dialogShopManager.IsOpen = true;
        album.Take("Dialogue-Shop", after: 4);
        DialogShopManager.dialogShopManager.IsOpen = false;
        runner.Stop();
    }

    /// <summary>Shows a row for each character, with a portrait for each pose of every emotion.</summary>
    static void RenderPortraits(Album album)
    {
        var emotions = CMSManager.Get<PortraitEmotions>("emotions_Cast").emotions;
        var sheet = World.Add(new Canvas { Order = 1000, Components = [new Modal()] });
        sheet.Add(new SolidRectangle { Anchor = Anchors.Fill, Colour = UIColours.Night });
        int poses = emotions.Sum(static emotion => emotion.poses.Length);
        var grid = sheet.Add(new Grid { Columns = poses, CellSize = new(106, 126), Spacing = 8 });
        foreach (var atom in CMSManager.GetAtomsOfType<CharacterPortraitAtom>())
        {
            for (int i = 0; i < poses; i++) grid.Add(new UIObject(atom.name));
        }

        sheet.LayOut();
        var cells = new Queue<UIObject>(grid.Children.Cast<UIObject>());
        foreach (var atom in CMSManager.GetAtomsOfType<CharacterPortraitAtom>())
        {
            foreach (var emotion in emotions)
            {
                var all = emotion.poses;
                foreach (var pose in all)
                {
                    emotion.poses = [pose];
                    atom.SpawnPortraitAt(cells.Dequeue())!.ApplyEmotionStatic(emotion.name);
                }
                emotion.poses = all;
            }
        }
        album.Take("Portraits", after: 0.6f);
        sheet.Destroy();
    }
}
