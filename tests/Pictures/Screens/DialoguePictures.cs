namespace Game.Tests;

/// <summary>Takes screenshots of dialogues over a shop day.</summary>
static class DialoguePictures
{
    public static void Render(Album album)
    {
        var game = album.Game.Click("Slot_1").UntilIn(SceneLoader.MAP_SCENE).FastForwardTo(album.Place).Play(1);
        var view = UIManager.DialogViewMain;
        DialogManager.Instance!.dialogueRunner.StartDialogue("Tobias_Eighty");
        album.Take("Dialogue-Writing", after: 0.5f);
        GoOnTo("48c596b5");
        album.Take("Dialogue-Narrator", after: 4);
        GoOnTo("660c034e");
        album.Take("Dialogue-Talking", after: 0.7f);
        album.Take("Dialogue-Answers", after: 4);

        void GoOnTo(string line)
        {
            while (view.CurrentLocalizedLine?.Id != $"line:{line}")
            {
                view.ContinueLine();
                game.Play(0.1f);
            }
        }
    }
}
